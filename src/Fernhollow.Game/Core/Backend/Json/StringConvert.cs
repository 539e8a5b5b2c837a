namespace Fernhollow.Game.Core.Backend.Json;

/// <summary>Escapes a text that the player typed, as if for a JSON string, before it goes into a request record.</summary>
public static class StringConvert
{
    public static string EscapeString(string src) =>
        string.Concat(src.Select((character, i) => NeedEscape(src, i) ? Escape(character) : $"{character}"));

    public static bool NeedEscape(string src, int i) => src[i] switch
    {
        < ' ' or '"' or '\\' or '\u2028' or '\u2029' => true,
        '/' => i > 0 && src[i - 1] == '<',
        var low when char.IsLowSurrogate(low) => i == 0 || !char.IsHighSurrogate(src[i - 1]),
        var high when char.IsHighSurrogate(high) => !char.IsSurrogatePair(src, i),
        _ => false,
    };

    private static string Escape(char character) => character switch
    {
        '\b' => @"\b",
        '\t' => @"\t",
        '\n' => @"\n",
        '\f' => @"\f",
        '\r' => @"\r",
        '"' or '/' or '\\' => $@"\{character}",
        _ => $@"\u{(int)character:x4}",
    };
}
