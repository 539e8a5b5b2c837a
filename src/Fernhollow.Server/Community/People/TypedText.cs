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
    public static string Line(string text, int mostCharacters)
    {
        Refuse.If(text.Length > mostCharacters, "message_too_long");
        var line = string.Concat(text.Select(character => char.IsControl(character) ? ' ' : character)).Trim();
        Refuse.If(line.Length == 0, "message_empty");
        return line;
    }
}
