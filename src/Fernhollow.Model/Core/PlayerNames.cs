using System.Text;
using System.Text.RegularExpressions;

namespace Fernhollow.Model.Core;

/// <summary>What a player's name, and a search for one, may look like.</summary>
public static partial class PlayerNames
{
    public const int MinLength = 3;
    public const int MaxLength = 15;

    private const string InvalidCharacters = "invalid_characters";

    // Greek, Cyrillic and Armenian, Cherokee and Canadian syllabics, Coptic, Tifinagh and Lisu, each with its later blocks.
    private const string LatinLookAlikes = @"\u0370-\u058F\u1C80-\u1C8F\u1F00-\u1FFF\uA640-\uA69F"
        + @"\u13A0-\u167F\uAB70-\uABBF\u2C80-\u2CFF\u2D30-\u2D7F\uA4D0-\uA4FF";

    // An accented letter comes apart into a plain one and these.
    private const string Accents = @"\u0300-\u036F";

    // In each pair, capitals that look like the Latin letters below them, or whose small letters do.
    private static readonly Dictionary<char, char> s_doubles = new (string Letters, string Latin)[]
    {
        ("01LıŁØÐĐĦŦƁƊƘƳ", "OIIIIODDHTBDKY"),
        ("ΑΒΕΖΗΙΚΜΝΟΡΤΥΧ", "ABEZHIKMNOPTYX"),
        ("АВЕКМНОРСТУХІЈЅӀԚԜҺЬ", "ABEKMHOPCTYXIJSIQWHB"),
        ("ᎪᏴᏟᎠᎬᏀᎻᎥᎫᏦᏞᎷᏢᏒᏚᎢᏙᎳᎩᏃ", "ABCDEGHIJKIMPRSTVWYZ"),
        ("ꓮꓐꓚꓓꓰꓝꓖꓧꓲꓙꓗꓡꓟꓠꓳꓑꓣꓢꓔꓴꓦꓪꓫꓬꓜ", "ABCDEFGHIJKIMNOPRSTUVWXYZ"),
    }.SelectMany(row => row.Letters.Zip(row.Latin)).ToDictionary(pair => pair.First, pair => pair.Second);

    /// <summary>The error key for a name that cannot be taken, or null.</summary>
    public static string? CheckName(string name) => Check(name, IsHonest(name));

    /// <summary>The error key for a phrase that cannot be searched for, or null; the empty phrase can.</summary>
    public static string? CheckSearch(string phrase) => phrase.Length == 0 ? null : Check(phrase, Phrase.IsMatch(phrase));

    /// <summary>The form in which the names of accounts are compared: without case, and with wide, raised and joined letters made plain.</summary>
    public static string Key(string name) => (Phrase.IsMatch(name) ? name.Normalize(NormalizationForm.FormKC) : name).ToUpperInvariant();

    /// <summary>The form in which shown names are compared: as <see cref="Key"/>, and the same for two that are easily mistaken.</summary>
    public static string Likeness(string name)
    {
        var key = Key(name);
        return Phrase.IsMatch(name)
            ? string.Concat(Accent.Replace(key.Normalize(NormalizationForm.FormD), "").Select(letter => s_doubles.GetValueOrDefault(letter, letter)))
                .Normalize(NormalizationForm.FormC)
            : key;
    }

    public static bool HasOnlyNameCharacters(string text) => Name.IsMatch(text);

    /// <summary>Whether the text has only the characters of names, and no strange ones among those of an alphabet.</summary>
    public static bool IsHonest(string text)
    {
        if (!Name.IsMatch(text))
        {
            return false;
        }

        var letters = Key(text).Normalize(NormalizationForm.FormD);
        return !Invisible.IsMatch(letters)
            && (!Latin.IsMatch(letters) || OnlyLatin.IsMatch(letters))
            && (!LatinLookAlike.IsMatch(letters) || OnlyLatinLookAlikes.IsMatch(letters));
    }

    [GeneratedRegex(@"^[\p{L}_0-9]+\z")]
    private static partial Regex Name { get; }

    [GeneratedRegex(@"^[\p{L}_0-9-]+\z")]
    private static partial Regex Phrase { get; }

    [GeneratedRegex($"[{Accents}]")]
    private static partial Regex Accent { get; }

    // The Hangul fillers, which count as letters.
    [GeneratedRegex(@"[\u115F\u1160\u3164\uFFA0]")]
    private static partial Regex Invisible { get; }

    // With the letters of phonetic and ancient scripts, which no alphabet in use has.
    [GeneratedRegex(@"[A-Z\u00C0-\u02AF\u1D00-\u1DBF\u1E00-\u1EFF\u2C60-\u2C7F\uA720-\uA7FF\uAB30-\uAB6F]")]
    private static partial Regex Latin { get; }

    [GeneratedRegex($"^[A-Z0-9_ÆŒØŁĐÐÞŊĦŦßẞıƏƁƊƘƳƆƐ{Accents}]+\\z")]
    private static partial Regex OnlyLatin { get; }

    [GeneratedRegex($"[{LatinLookAlikes}]")]
    private static partial Regex LatinLookAlike { get; }

    [GeneratedRegex($"^[{LatinLookAlikes}0-9_{Accents}]+\\z")]
    private static partial Regex OnlyLatinLookAlikes { get; }

    private static string? Check(string text, bool hasGoodCharacters) =>
        text.Length is < MinLength or > MaxLength ? "invalid_length" : hasGoodCharacters ? null : InvalidCharacters;
}
