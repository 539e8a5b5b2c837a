using Newtonsoft.Json;

namespace Fernhollow.Server.Community.People;

/// <summary>Takes in what players type for others to read.</summary>
public static class TypedText
{
    /// <summary>Undoes the second round of escaping that the client gives some texts.</summary>
    public static string Unescape(string text)
    {
        try
        {
            return Wire.Read<string>($"\"{text}\"");
        }
        catch (JsonException)
        {
            throw new Refusal(Errors.InvalidRequest);
        }
    }

    /// <summary>The text as one line, refusing an empty one and one that is too long.</summary>
    public static string Line(string text, int mostCharacters) => Checked(text, mostCharacters, char.IsControl);

    /// <summary>The text with its line breaks, refusing an empty one and one that is too long.</summary>
    public static string Paragraphs(string text, int mostCharacters) =>
        Checked(text, mostCharacters, character => character != '\n' && char.IsControl(character));

    private static string Checked(string text, int mostCharacters, Func<char, bool> isBlanked)
    {
        Refuse.If(text.Length > mostCharacters, "message_too_long");
        var kept = string.Concat(text.Select(character => isBlanked(character) ? ' ' : character)).Trim();
        Refuse.If(kept.Length == 0, "message_empty");
        return kept;
    }
}
