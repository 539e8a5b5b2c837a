/*
 * Stands between a prepared ad and its start: the ad starts at once if the saved answer is yes,
 * and otherwise waits while a pop-up asks the player. Accepting stores the answer and starts the
 * waiting ad; declining cancels it. Throughout the question the ad stays the service's CurrentAd,
 * so RequestVideoAd turns down further requests.
 */
using Fernhollow.Foundation.Adverts.Ads;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Localization;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Ui.Popups;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Adverts;

// The question before the first advert ever, and the saved answer.
public sealed partial class VideoAdService : IGameSerializer, ILanguageConstraint
{
    private const int ConsentPopupLayer = 1001;

    private Savegame _savegame = new(ViewedAdPopup: false);

    public PopupTemplate? ConsentPopupPrefab { get; init; }

    public LanguageEntryLanguageAsset LanguageAsset
    {
        get => field ?? throw new InvalidOperationException("The permission pop-up has no texts.");
        init;
    }

    public bool IsShowingConsentPopup { get; private set; }

    public bool Serialized { get; set; }

    public bool DeSerialized { get; set; }

    public void GetValidLanguages(Action<IReadOnlyCollection<SystemLanguage>> onCompletion) =>
        onCompletion([.. LanguageAsset.SupportedLanguages]);

    public string Serialize() => JsonConvert.SerializeObject(_savegame);

    public void Deserialize(string json)
    {
        this.LogInfo(json);
        // JSON that reads as null keeps the present answer, which is "not yet accepted" at first.
        _savegame = JsonConvert.DeserializeObject<Savegame>(json) ?? _savegame;
    }

    public string ConvertOldJson(string oldJson, int gameVersion, int patchVersion) => oldJson;

    public void OnAllDeserialized() => Serialized = true;

    private void StartIfPermitted(Ad ad)
    {
        if (Check(_savegame.ViewedAdPopup, "Ad popup has not been accepted"))
        {
            ad.Start();
            return;
        }

        var texts = LanguageAsset.GetForCurrentLanguage();
        // Both answers capture this ad, so the reply reaches the one that was waiting.
        var question = new VideoAdConsentPopupData(texts.Activate.Translate(), () => Accept(ad), () => Decline(ad))
        {
            Header = texts.Notification.Translate(),
            Description = texts.Hint.Translate(),
        };
        ServiceManager.GetService<PopupService>().ShowPopup<VideoAdConsentPopup>(ConsentPopupPrefab, question, ConsentPopupLayer);
        IsShowingConsentPopup = true;
    }

    private void Accept(Ad ad)
    {
        _savegame = new Savegame(ViewedAdPopup: true);
        // The answer has just changed, so the state saved before is out of date.
        Serialized = false;
        IsShowingConsentPopup = false;
        ad.Start();
    }

    /// <summary>
    /// Stores nothing, so the next ad asks again; cancelling ends the ad, which makes Release clear
    /// CurrentAd.
    /// </summary>
    private void Decline(Ad ad)
    {
        IsShowingConsentPopup = false;
        ad.InvokeCanceled();
    }

    private sealed record Savegame(bool ViewedAdPopup);
}
