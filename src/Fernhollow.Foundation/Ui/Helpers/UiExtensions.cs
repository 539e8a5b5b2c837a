using System.Runtime.CompilerServices;

namespace Fernhollow.Foundation.Ui.Helpers;

/// <summary>Fills lists of rows from data, reusing the rows of the last fill, and scales nodes in and out.</summary>
public static class UiExtensions
{
    private static readonly ConditionalWeakTable<Node, Routine> s_scalings = [];

    /// <summary>Gives every item a row. Surplus rows are destroyed or, if they are cached, hidden.</summary>
    public static void UpdateUiList<TRow, TData>(
        Func<TRow> template, Node parent, IEnumerable<TData> data, List<TRow> renderers, Action<TRow, TData, int> init,
        Action<TRow>? onCreated = null, bool cacheRenderers = false, bool activateCachedRenderers = false) where TRow : Node =>
        UpdateUiList(template, parent, data, renderers, 0, init, onCreated, cacheRenderers, activateCachedRenderers).MoveNext();

    public static void UpdateUiList<TRow, TData>(
        Func<TRow> template, Node parent, IEnumerable<TData> data, List<TRow> renderers, Action<TRow, TData> init,
        Action<TRow>? onCreated = null, bool cacheRenderers = false, bool activateCachedRenderers = false) where TRow : Node =>
        UpdateUiList(template, parent, data, renderers, 0, init, onCreated, cacheRenderers, activateCachedRenderers).MoveNext();

    /// <summary>The same as a routine that makes so many rows a frame; with 0 it never pauses.</summary>
    public static IEnumerator<Wait> UpdateUiList<TRow, TData>(
        Func<TRow> template, Node parent, IEnumerable<TData> data, List<TRow> renderers, int renderersPerFrame,
        Action<TRow, TData, int> init, Action<TRow>? onCreated = null, bool cacheRenderers = false, bool activateCachedRenderers = false)
        where TRow : Node
    {
        var count = 0;
        foreach (var item in data)
        {
            AddToList(template, item, parent, renderers, count++, init, onCreated, activateCachedRenderers);
            if (renderersPerFrame != 0 && count % renderersPerFrame == 0)
            {
                yield return Wait.EndOfFrame;
            }
        }

        ClearList(renderers, cacheRenderers, count);
    }

    public static IEnumerator<Wait> UpdateUiList<TRow, TData>(
        Func<TRow> template, Node parent, IEnumerable<TData> data, List<TRow> renderers, int renderersPerFrame,
        Action<TRow, TData> init, Action<TRow>? onCreated = null, bool cacheRenderers = false, bool activateCachedRenderers = false)
        where TRow : Node => UpdateUiList(
        template, parent, data, renderers, renderersPerFrame, (row, item, _) => init(row, item), onCreated, cacheRenderers,
        activateCachedRenderers);

    public static void AddToList<TRow, TData>(
        Func<TRow> template, TData data, Node parent, List<TRow> renderers, int index, Action<TRow, TData, int> init,
        Action<TRow>? onCreated = null, bool activateCachedRenderers = true) where TRow : Node =>
        init(GetRenderer(template, parent, renderers, index, activateCachedRenderers, onCreated), data, index);

    public static void AddToList<TRow, TData>(
        Func<TRow> template, TData data, Node parent, List<TRow> renderers, int index, Action<TRow, TData> init,
        Action<TRow>? onCreated = null, bool activateCachedRenderers = true) where TRow : Node =>
        init(GetRenderer(template, parent, renderers, index, activateCachedRenderers, onCreated), data);

    /// <summary>The row at an index, or a new one at the end of the list.</summary>
    public static TRow GetRenderer<TRow>(
        Func<TRow> template, Node parent, List<TRow> renderers, int index, bool activateCachedRenderers, Action<TRow>? onCreated)
        where TRow : Node
    {
        if (index < renderers.Count)
        {
            renderers[index].Active |= activateCachedRenderers;
            return renderers[index];
        }

        var row = parent.Add(template());
        renderers.Add(row);
        onCreated?.Invoke(row);
        return row;
    }

    public static void ClearList<TRow>(List<TRow> renderers, bool cacheRenderers, int activeRenderers) where TRow : Node
    {
        for (var i = renderers.Count - 1; i >= activeRenderers; i--)
        {
            if (cacheRenderers)
            {
                renderers[i].Active = false;
            }
            else
            {
                renderers[i].Destroy();
                renderers.RemoveAt(i);
            }
        }
    }

    /// <summary>Scales and fades a node, in place of whatever an earlier call is still doing to it.</summary>
    public static void FadeScaling(this Node node, float targetScale, float duration, Action? onEnd = null, float? targetAlpha = null)
    {
        if (s_scalings.TryGetValue(node, out var running))
        {
            running.Stop();
        }

        // The action may start the next scaling at once, and that one must stay on record.
        var routine = node.StartRoutine(ScalingRoutine(node, targetScale, duration, onEnd, targetAlpha));
        if (routine.IsRunning)
        {
            s_scalings.AddOrUpdate(node, routine);
        }
    }

    public static IEnumerator<Wait> ScalingRoutine(Node node, float targetScale, float duration, Action? onEnd, float? targetAlpha = null)
    {
        var (startScale, startAlpha) = ((node.Scale.X + node.Scale.Y) / 2, node.Alpha);
        EasingCurve curve = targetScale < startScale ? new EaseInSine() : new EaseOutCubic();
        for (var timer = duration; timer > 0; timer -= Time.Delta)
        {
            Show(curve.Evaluate(1 - timer / duration));
            yield return Wait.Frame;
        }

        Show(1);
        onEnd?.Invoke();

        void Show(float t)
        {
            node.Scale = new Vector2(float.Lerp(startScale, targetScale, t));
            node.Alpha = targetAlpha is { } alpha ? float.Lerp(startAlpha, alpha, t) : node.Alpha;
        }
    }
}
