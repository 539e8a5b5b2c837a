using System.Text.RegularExpressions;

namespace Fernhollow.Testing;

/// <summary>
/// What a picture shows, in words. Texts are quoted, pictures have their names, and a slash leads to what stands below. Controls are in
/// brackets, with a star if they are on and a dash if they can't be used.
/// </summary>
public static partial class Outline
{
    private const int LineLength = 110;
    private const float PlainHue = 0.35f;

    /// <param name="without">Left out with all that it holds.</param>
    public static List<string> Of(Node node, Node? without = null)
    {
        if (node == without || !node.Active || !PictureCheck.IsVisible(node))
        {
            return [];
        }

        var parts = Counted([.. Word(node), .. node.Children.SelectMany(child => Of(child, without))]);
        return node is Control control ? [$"{Mark(control)}[{string.Join(' ', parts)}]"]
            : Filled(parts, node is LinearGroup { Direction: Axis.Vertical } or Grid ? " / " : " ");
    }

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();

    private static IEnumerable<string> Word(Node node) => node switch
    {
        TextNode { PlainText.Length: > 0 } text => [$"\"{Blanks().Replace(text.PlainText, " ").Trim()}\"{Hue(text.Color)}"],
        Image { Sprite: { } sprite } image => [sprite.Name + Hue(image.Color)],
        _ => [],
    };

    /// <summary>A colour that says something, as red does under a price. Ink, white and greys say nothing.</summary>
    private static string Hue(Color color) =>
        MathF.Max(color.R, MathF.Max(color.G, color.B)) - MathF.Min(color.R, MathF.Min(color.G, color.B)) > PlainHue ? color.ToHtml() : "";

    private static string Mark(Control control) => (control.IsUsable ? "" : "-") + (control is Toggle { IsOn: true } ? "*" : "");

    private static IEnumerable<string> Counted(List<string> words)
    {
        for (int i = 0, next; i < words.Count; i = next)
        {
            next = words.FindIndex(i, word => word != words[i]);
            next = next < 0 ? words.Count : next;
            yield return next - i > 1 ? $"{next - i} x {words[i]}" : words[i];
        }
    }

    private static List<string> Filled(IEnumerable<string> parts, string separator)
    {
        List<string> lines = [];
        foreach (var part in parts)
        {
            if (lines is [.., var last] && last.Length + part.Length < LineLength)
            {
                lines[^1] = last + separator + part;
            }
            else
            {
                lines.Add(part);
            }
        }

        return lines;
    }
}
