using Fernhollow.Foundation.Languages;

namespace Fernhollow.Foundation.Localization;

/// <summary>Data that brings its own translations, apart from the translation sheet.</summary>
public abstract class LanguageAsset;

/// <summary>One value for each of some languages, and a default for all others.</summary>
public abstract class LanguageAsset<T>(T @default, params IReadOnlyList<LanguageAsset<T>.Override> overrides) : LanguageAsset
{
    public T Default => @default;

    /// <summary>The languages that have an override; the default adds none.</summary>
    public IEnumerable<SystemLanguage> SupportedLanguages => overrides.Select(each => each.Language);

    public T Get(SystemLanguage language) =>
        overrides.FirstOrDefault(each => each.Language == language) is { } match ? match.Value : Default;

    /// <summary>The value for one language.</summary>
    public sealed record Override(SystemLanguage Language, T Value);
}
