using System.Text.RegularExpressions;

namespace Fernhollow.Testing;

/// <summary>
/// Finds what no picture may show: text that is cut off, lacks room, was never filled in or is said twice, cards that touch, and controls
/// outside the window.
/// </summary>
internal static partial class PictureCheck
{
    private const float Tolerance = 2;

    public static List<string> Faults(Node root, Node[] except) =>
        [.. root.FindAll<Node>().Where(node => IsVisible(node) && !except.Any(node.IsWithin)).Select(Fault).OfType<string>()];

    public static bool IsVisible(Node node) => Opacity(node) > 0 && node.LocalToWorld.GetDeterminant() != 0;

    private static float Opacity(Node node) => node.Alpha * (node.Parent is null || node.IgnoreParentGroups ? 1 : Opacity(node.Parent));

    private static string? Fault(Node node)
    {
        var window = Viewport.Current.Bounds;
        var shown = Unclipped(node);
        var sticksOut = shown is { Width: > 0, Height: > 0 } && !window.Inflated(Tolerance).Contains(shown);
        return node switch
        {
            TextNode { IsCutOff: true } text => $"\"{text.PlainText}\" does not fit its {text.Width:0} × {text.Height:0} in {text}.",
            TextNode { Text.Length: > 0 } text when sticksOut && window.Overlaps(shown) =>
                $"\"{text.PlainText}\" leaves the window in {text}.",
            TextNode { Text.Length: > 0 } text when GroupTooSmallFor(text) is { } group =>
                $"\"{text.PlainText}\" sticks out of {group}, which has no room for it.",
            TextNode text when IsColumn(text) => $"\"{text.PlainText}\" breaks after nearly every word in {text}.",
            TextNode text when NeverFilledIn().IsMatch(text.PlainText) => $"\"{text.PlainText}\" was never filled in in {text}.",
            TextNode { Text: "", Parent: Image } when !IsBehindDialog(node) => $"{node} is a badge that says nothing.",
            Control when sticksOut => $"{node} is outside the window.",
            Button card when Repetition(card) is { } phrase => $"{card} says \"{phrase}\" twice.",
            Button card when TouchedBy(card) is { } other => $"{card} touches {other}.",
            _ => null,
        };
    }

    /// <summary>A gap in a text, no number, or the date before all others.</summary>
    [GeneratedRegex(@"\{\d|NaN|\b0001\b")]
    private static partial Regex NeverFilledIn();

    [GeneratedRegex(@"\S+")]
    private static partial Regex Word();

    /// <summary>Whether a sentence has so little room that it became a column, in which only the shortest words share a line.</summary>
    private static bool IsColumn(TextNode text)
    {
        const int WordsOfASentence = 4;
        var words = Word().Matches(text.Text);
        var lines = words.Select(word => text.CharacterRect(word.Index).Center.Y).Distinct().Count();
        return words.Count >= WordsOfASentence && 3 * words.Count < 4 * lines;
    }

    private static bool IsBehindDialog(Node node) => Scene.HitFirst(node.WorldCenter) is { } front && !node.IsWithin(front);

    /// <summary>Several words that another text of the same card repeats. Single ones may be names.</summary>
    private static string? Repetition(Button card)
    {
        var texts = card.FindAll<TextNode>().Where(IsVisible).Select(text => text.PlainText).ToList();
        return texts.Find(phrase => phrase.Trim().Contains(' ') && texts.Count(text => text.Contains(phrase)) > 1);
    }

    private static Node? TouchedBy(Button card) => card.Parent is not LayoutGroup column ? null
        : column.Children.OfType<Button>().FirstOrDefault(
            other => other != card && other.ActiveInScene && Math.Abs(other.WorldBounds.Max.Y - card.WorldBounds.Min.Y) < 1
                && other.WorldBounds.Min.X < card.WorldBounds.Max.X && other.WorldBounds.Max.X > card.WorldBounds.Min.X);

    private static LayoutGroup? GroupTooSmallFor(TextNode text)
    {
        // What a stack holds may hang over its edge on purpose, as a badge does.
        for (Node node = text; node is { SortingOrder: null, IgnoresLayout: false } && node.AnchorMin == node.AnchorMax; node = node.Parent)
        {
            if (node.Parent is not LayoutGroup { ClipsChildren: false } group || group is Stack)
            {
                return null;
            }

            if (!group.WorldBounds.Inflated(Tolerance).Contains(text.WorldBounds))
            {
                return group;
            }
        }

        return null;
    }

    /// <summary>The node's bounds less what lists and masks cut away on purpose.</summary>
    private static Rect Unclipped(Node node)
    {
        var bounds = node.WorldBounds;
        for (; node is { SortingOrder: null, Parent: { } parent }; node = parent)
        {
            bounds = parent.ClipsChildren ? bounds.Intersect(parent.WorldBounds) : bounds;
        }

        return bounds;
    }
}
