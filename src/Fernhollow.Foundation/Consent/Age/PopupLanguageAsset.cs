using Fernhollow.Foundation.Localization;

namespace Fernhollow.Foundation.Consent.Age;

/// <summary>The text keys of the age view.</summary>
public sealed record AgeLanguageEntry(string COPPAAgeLabel, string COPPAEnterAge, string COPPAResponse, string LabelInfo, string ButtonOk);

/// <summary>The age view's texts by language; the game is offered in these languages only.</summary>
public sealed class PopupLanguageAsset(AgeLanguageEntry @default, params IReadOnlyList<LanguageAsset<AgeLanguageEntry>.Override> overrides)
    : LanguageAsset<AgeLanguageEntry>(@default, overrides);
