using System.Text;
using System.Text.RegularExpressions;

namespace Fernhollow.Model.Core;

/// <summary>What a player's name, and a search for one, may look like.</summary>
public static partial class PlayerNames
{
    public const int MinLength = 3;
    public const int MaxLength = 15;

    private const string InvalidCharacters = "invalid_characters";

    // The scripts whose letters look alike, each with its later blocks. Latin comes with the letters of phonetics and old books.
    private const string Latin = @"A-Z\u00C0-\u02AF\u1D00-\u1DBF\u1E00-\u1EFF\u2C60-\u2C7F\uA720-\uA7FF\uAB30-\uAB6F";
    private const string Greek = @"\u0370-\u03FF\u1F00-\u1FFF", Cyrillic = @"\u0400-\u052F\u1C80-\u1C8F\uA640-\uA69F";

    // Armenian, Cherokee, Canadian syllabics, Coptic, Tifinagh and Lisu.
    private const string Others = @"\u0530-\u058F\u13A0-\u13FF\uAB70-\uABBF\u1400-\u167F\u2C80-\u2CFF\u2D30-\u2D7F\uA4D0-\uA4FF";

    private const string LatinInUse = "A-ZÆŒØŁĐÐÞŊĦŦßẞıƏƁƊƘƳƆƐ";

    // An accented letter comes apart into a plain one and these.
    private const string Accents = @"\u0300-\u036F", Common = "0-9_" + Accents;

    // Capitals and marks that look like those beside them, or whose small letters do.
    private static readonly Dictionary<char, char> s_doubles = new (string Letters, string Latin)[]
    {
        ("-01LıŁØÐĐĦŦƁƊƘƳ", "_OIIIIODDHTBDKY"),
        ("ΑΒΓΕΖΗΙΚΜΝΟΡΣΤΥΧΩ", "ABYEZHIKMNOPCTYXW"),
        ("АВГЕЄКҚМНОПРСТУХІЈЅӀԚԜѠҺЬ", "ABREEKKMHONPCTYXIJSIQWWHB"),
        ("ԱԶԼՀՅՈՌՍՏՑՕ", "WQIHJNNUSGO"),
        ("ⲀⲂⲈⲌⲎⲒⲔⲘⲚⲞⲢⲤⲦⲨⲬⲰ", "ABEZHIKMNOPCTYXW"),
        ("ᎪᏴᏟᎠᎬᏀᎻᎥᎫᏦᏞᎷᏢᏒᏚᎢᏙᎳᎩᏃ", "ABCDEGHIJKIMPRSTVWYZ"),
        ("ᗩᗷᑕᗪᗴᖴᕼᒍᒪᗰᑎᑭᖇᔕᑌᐯᗯ", "ABCDEFHJIMNPRSUVW"),
        ("ꓮꓐꓚꓓꓰꓝꓖꓧꓲꓙꓗꓡꓟꓠꓳꓑꓣꓢꓔꓴꓦꓪꓫꓬꓜ", "ABCDEFGHIJKIMNOPRSTUVWXYZ"),
    }.SelectMany(row => row.Letters.Zip(row.Latin)).ToDictionary(pair => pair.First, pair => pair.Second);

    // Alone or with such words beside them, these would pass for whoever runs the game.
    private static readonly string s_offices = Words("Fernhollow", "Admin", "Moderator", "GameMaster", "Support", "System");

    private static readonly Regex s_official = new(
        $"^({Words("The", "Game", "Team", "Post", "Help", "Desk", "Staff")})*({s_offices})"
        + $"({Words("istrator", "s", "Game", "Team", "Post", "Help", "Desk", "Staff")}|{s_offices})*$");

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
        if (!Phrase.IsMatch(name))
        {
            return key;
        }

        var letters = Accent.Replace(key.Normalize(NormalizationForm.FormD), "");
        return string.Concat(letters.Select(letter => s_doubles.GetValueOrDefault(letter, letter))).Normalize(NormalizationForm.FormC);
    }

    /// <summary>Whether two names differ by no more than what stands between their letters.</summary>
    public static bool AreAlike(string one, string other) => Letters(one) == Letters(other);

    /// <summary>Whether a player of this name would pass for whoever runs the game.</summary>
    public static bool IsOfficial(string name) => s_official.IsMatch(Letters(name.Trim([.. "_0123456789"])));

    public static bool HasOnlyNameCharacters(string text) => Name.IsMatch(text);

    /// <summary>Whether the text has only the characters of names, and mixes none that are easily mistaken.</summary>
    public static bool IsHonest(string text) =>
        Name.IsMatch(text) && Key(text).Normalize(NormalizationForm.FormD) is var letters
        && !OddLetter.IsMatch(letters) && OneScript.IsMatch(letters);

    [GeneratedRegex(@"^[\p{L}_0-9]+\z")]
    private static partial Regex Name { get; }

    [GeneratedRegex(@"^[\p{L}_0-9-]+\z")]
    private static partial Regex Phrase { get; }

    [GeneratedRegex($"[{Accents}]")]
    private static partial Regex Accent { get; }

    // The Hangul fillers, which cannot be seen, and a letter that looks like a hyphen.
    [GeneratedRegex(@"[\u115F\u1160\u3164\uFFA0\u1428]")]
    private static partial Regex OddLetter { get; }

    [GeneratedRegex($"^([^{Latin}{Greek}{Cyrillic}{Others}]+"
        + $"|[{LatinInUse}{Common}]+|[{Greek}{Common}]+|[{Cyrillic}{Common}]+|[{Others}{Common}]+)\\z")]
    private static partial Regex OneScript { get; }

    private static string Letters(string name) => Likeness(name).Replace("_", "");

    private static string Words(params string[] words) => string.Join('|', words.Select(Likeness));

    private static string? Check(string text, bool hasGoodCharacters) =>
        text.Length is < MinLength or > MaxLength ? "invalid_length" : hasGoodCharacters ? null : InvalidCharacters;
}
