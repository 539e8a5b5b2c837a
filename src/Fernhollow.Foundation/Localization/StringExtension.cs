namespace Fernhollow.Foundation.Localization;

/// <summary>The short way to a text: <c>"Shop_Header".Translate()</c>.</summary>
public static class StringExtension
{
    public static string Translate(this string? key) => LocaUtilities.GetTranslation(key);

    /// <summary>Translates the key and fills in the text's numbered placeholders.</summary>
    public static string TranslateFormatted(this string? key, params ReadOnlySpan<object?> args) =>
        LocaUtilities.GetTranslationFormated(key, args);

    /// <summary>Lets rich text break its line after each hyphen.</summary>
    public static string ToLineBreakHyphen(this string text) => text.Replace("-", "-<size=0> </size>");
}
