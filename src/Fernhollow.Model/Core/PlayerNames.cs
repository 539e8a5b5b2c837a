using System.Text;
using System.Text.RegularExpressions;

namespace Fernhollow.Model.Core;

/// <summary>What a player's name, and a search for one, may look like.</summary>
public static partial class PlayerNames
{
    public const int MinLength = 3;
    public const int MaxLength = 15;

    private const string InvalidCharacters = "invalid_characters";

    /// <summary>The error key for a name that cannot be taken, or null.</summary>
    public static string? CheckName(string name) => Check(name, Name) ?? (Deceives(Key(name)) ? InvalidCharacters : null);

    /// <summary>The error key for a phrase that cannot be searched for, or null; the empty phrase can.</summary>
    public static string? CheckSearch(string phrase) => phrase.Length == 0 ? null : Check(phrase, Phrase);

    /// <summary>The form in which names are compared: without case, and with wide, raised and joined letters made plain.</summary>
    public static string Key(string name) => (Phrase.IsMatch(name) ? name.Normalize(NormalizationForm.FormKC) : name).ToUpperInvariant();

    public static bool HasOnlyNameCharacters(string text) => Name.IsMatch(text);

    [GeneratedRegex(@"^[\p{L}_0-9]+\z")]
    private static partial Regex Name { get; }

    [GeneratedRegex(@"^[\p{L}_0-9-]+\z")]
    private static partial Regex Phrase { get; }

    // The Hangul fillers, which count as letters.
    [GeneratedRegex(@"[\u115F\u1160\u3164\uFFA0]")]
    private static partial Regex Invisible { get; }

    [GeneratedRegex(@"[A-Z\u00C0-\u02AF\u1E00-\u1EFF]")]
    private static partial Regex Latin { get; }

    // Greek, Cyrillic and Armenian, Cherokee and Canadian syllabics, Coptic, Tifinagh and Lisu, each with its later blocks.
    [GeneratedRegex(@"[\u0370-\u058F\u1C80-\u1C8F\u1F00-\u1FFF\uA640-\uA69F"
        + @"\u13A0-\u167F\uAB70-\uABBF\u2C80-\u2CFF\u2D30-\u2D7F\uA4D0-\uA4FF]")]
    private static partial Regex LatinLookAlike { get; }

    private static string? Check(string text, Regex pattern) =>
        text.Length is < MinLength or > MaxLength ? "invalid_length" : pattern.IsMatch(text) ? null : InvalidCharacters;

    private static bool Deceives(string key) => Invisible.IsMatch(key) || (Latin.IsMatch(key) && LatinLookAlike.IsMatch(key));
}
