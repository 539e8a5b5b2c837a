namespace Fernhollow.Game.Ui.Flying;

/// <summary>A line of text, perhaps behind a picture, that rises, fades and is gone.</summary>
public sealed class FlyingText : Row
{
    private const float Rise = 200, Widest = 1000, IconShare = 1.3f;

    internal FlyingText(string text, int size, Sprite? sprite, string? materialName)
    {
        Spacing = Gap.Small;
        BlocksHits = false;
        Add(new Image(sprite) { Active = sprite is not null }.Sized(IconShare * size));
        Label = Add(new Label(TextStyle.Number with { Size = Math.Max(size, TextStyle.SmallestSize) }));
        Label.Text = string.IsNullOrEmpty(materialName) ? text : $"<material=\"{materialName}\">{text}";
        this.AtMost(Widest);
    }

    public Label Label { get; }

    /// <summary>Pops up, rises, rests to be read and is gone in a moment.</summary>
    internal void Float(Vector2 from, float seconds) => Fly(from, seconds, t =>
    {
        Scale = new Vector2(Ease.OutBack(Ease.Between(t, 0, 0.1f)));
        Shift = new Vector2(0, Rise * Ease.OutQuad(Ease.Between(t, 0, 0.5f)));
        Alpha = 1 - Ease.Between(t, 0.88f, 1);
    });

    /// <summary>Rises and fades evenly.</summary>
    internal void Drift(Vector2 from, float seconds) => Fly(from, seconds, t => (Shift, Alpha) = (new Vector2(0, Rise * t), 1 - t));

    /// <summary>Pops up, rises by a step in every interval and is gone after two.</summary>
    internal void Climb(Vector2 from, float interval, float step)
    {
        var rise = 2 * step;
        Fly(from, 2 * interval, t =>
        {
            Scale = new Vector2(Ease.OutBack(Ease.Between(t, 0, 0.15f)));
            Shift = new Vector2(0, rise * t);
            Alpha = 1 - Ease.Between(t, 0.8f, 1);
        }, rise);
    }

    private void Fly(Vector2 from, float seconds, Action<float> pose, float rise = Rise)
    {
        RebuildLayout();
        var window = Viewport.Current.Bounds.Inflated(-Gap.Small);
        WorldPosition = Vector2.Clamp(from, window.Min + Size / 2, window.Max - Size / 2 - new Vector2(0, rise));
        pose(0);
        this.Tween(seconds, pose, Ease.Linear).Then(Destroy);
    }
}
