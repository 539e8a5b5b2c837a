using Fernhollow.Foundation.Localization;
using static Fernhollow.Foundation.Consent.Age.SDKLanguageHelper;

namespace Fernhollow.Foundation.Consent.Age;

/// <summary>The age view's texts by language; the game is offered in these languages only.</summary>
public sealed class PopupLanguageAsset(LanguageEntry @default, params IReadOnlyList<LanguageAsset<LanguageEntry>.Override> overrides)
    : LanguageAsset<LanguageEntry>(@default, overrides);

/// <summary>Keeps the age view's record apart from the other libraries' records of the same name.</summary>
public static class SDKLanguageHelper
{
    /// <summary>The text keys of the age view.</summary>
    public sealed record LanguageEntry(string COPPAAgeLabel, string COPPAEnterAge, string COPPAResponse, string LabelInfo, string ButtonOk);
}
