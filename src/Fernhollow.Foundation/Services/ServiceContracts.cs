using Fernhollow.Foundation.Languages;

namespace Fernhollow.Foundation.Services;

/// <summary>A service that works in some languages only; the game speaks one that all of them support.</summary>
public interface ILanguageConstraint : IService
{
    /// <summary>Hands the supported languages to the callback, possibly on a later frame.</summary>
    void GetValidLanguages(Action<IReadOnlyCollection<SystemLanguage>> onCompletion);
}

/// <summary>Marks a service that brings its own translated texts.</summary>
public interface ITranslatedTextService : IService;
