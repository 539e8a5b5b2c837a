using System.Text.RegularExpressions;

namespace Fernhollow.Model.Core;

/// <summary>What a player's name, and a search for one, may look like.</summary>
public static partial class PlayerNames
{
    public const int MinLength = 3;
    public const int MaxLength = 15;

    /// <summary>The error key for a name that cannot be taken, or null.</summary>
    public static string? CheckName(string name) => Check(name, Name);

    /// <summary>The error key for a phrase that cannot be searched for, or null; the empty phrase can.</summary>
    public static string? CheckSearch(string phrase) => phrase.Length == 0 ? null : Check(phrase, Phrase);

    public static bool HasOnlyNameCharacters(string text) => Name.IsMatch(text);

    [GeneratedRegex(@"^[\p{L}_0-9]+\z")]
    private static partial Regex Name { get; }

    [GeneratedRegex(@"^[\p{L}_0-9-]+\z")]
    private static partial Regex Phrase { get; }

    private static string? Check(string text, Regex pattern) =>
        text.Length is < MinLength or > MaxLength ? "invalid_length" : pattern.IsMatch(text) ? null : "invalid_characters";
}
