/*
 * Decides when a configured trigger may hold out its offer, and opens the popup that suits it. A
 * timed check after loading, a level-up and a completed quest each pick their triggers and pass
 * them to TryToShowOffer, which queues an announcement. That announcement carries Passes as its
 * condition and OpenPopUp as its action, so both work with the state at the time they are called.
 * The quest progress that TryToShowOffer compares against is kept in the save data.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Gifts;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.Triggers;

/// <summary>Holds out offers after the start, a level-up or a quest, each at most once a day.</summary>
public sealed class PremiumOfferTriggerManager : SaveLoadManager<PremiumOfferTriggerManager>
{
    private const string BlobKey = "PremiumOfferTriggerSaveData";
    private const int StartSeconds = 5, NoQuest = -1;

    /// <summary>One more than the id of the quest completed last.</summary>
    private int _questId;

    private static BackendCoreModule Backend => GameManager.SaveModule;
    private static PremiumShopManager Shop => PremiumShopManager.Instance;
    /// <summary>
    /// Builds a new list from the configuration on each access.
    /// </summary>
    private static List<DataPremiumOfferTrigger> Triggers => [.. ConfigManager.Config.PremiumOfferTrigger.Values];

    public override void Initialize()
    {
        PlayerManager.Instance.OnLevelUp += CheckLevelTrigger;
        SubModule_Quest.Instance.OnQuestComplete += CheckQuestTrigger;
    }

    public override void Load()
    {
        Initialize();
        // Without saved data the progress is -1, which stands for no quest completed yet.
        _questId = Backend.GetSavedData<PremiumOfferTriggerSaveData>(BlobKey)?.QuestId ?? NoQuest;
        Backend.AddTimeCheck(CheckAppStartTrigger, StartSeconds, repeat: false);
    }

    public override void Save() => Backend.SetSaveData(BlobKey, new PremiumOfferTriggerSaveData(_questId));

    /// <summary>
    /// The negated comparisons let a null bound pass, since comparing with null gives false. The
    /// level bounds are inclusive: with 5 to 10, both 5 and 10 pass. An offer id takes precedence,
    /// so a trigger that also names a currency exchange is judged by its offer alone.
    /// </summary>
    private static bool Passes(DataPremiumOfferTrigger trigger) => !(trigger.EndDate <= FernDateTime.UtcNow) && trigger switch
    {
        { OfferId: { Length: > 0 } id } =>
            SubModule_Premium.Instance.GetOffer(id) is { } offer && offer.SecondsToWait(FernDateTime.UtcNow) == 0 && Shop.CanShow(offer),
        { CurrencyExchangeId: { } id } => ConfigManager.Config.CurrencyExchange.TryGetValue(id, out var row)
            && !(GameManager.User.Level < row.MinLevel || GameManager.User.Level > row.MaxLevel) && Shop.BankOfferEnd(id) is not null,
        _ => false,
    };

    private void CheckAppStartTrigger() => Triggers.FindAll(trigger => trigger.AppStartTrigger).ForEach(TryToShowOffer);

    private void CheckLevelTrigger() => Triggers.FindAll(trigger => trigger.LevelUpTrigger).ForEach(TryToShowOffer);

    private void CheckQuestTrigger(int questId)
    {
        // Completing quest 7 stores 8, and a trigger is compared with that 8.
        _questId = questId + 1;
        var lines = SubModule_Quest.Instance.ActualQuestLines.Values;
        if (Triggers.Find(trigger => lines.Any(line => line.QuestId == trigger.QuestIdTrigger)) is { } first)
        {
            TryToShowOffer(first);
        }
    }

    // An offer's time begins to run when it is first looked at, so that waits for the moment as well.
    private void TryToShowOffer(DataPremiumOfferTrigger trigger)
    {
        // A trigger without a quest id falls back to the current value and so passes at any
        // progress. With a progress of 8, a trigger for 8 passes and one for 9 is dropped.
        if ((trigger.QuestIdTrigger ?? _questId) == _questId)
        {
            Announcements.Instance.Add(Occasion.Offer, $"Offer {trigger.Id}", () => Passes(trigger), () => OpenPopUp(trigger));
        }
    }

    private static void OpenPopUp(DataPremiumOfferTrigger trigger)
    {
        // A trigger for a bank exchange finds no offer here and takes the second branch.
        if (SubModule_Premium.Instance.GetOffer(trigger.OfferId) is { } offer && offer.IsIn(ShopCategory.FriendOffers))
        {
            GameManager.OpenPopup<UIGuildMemberCurrencyPopup>(new UiGuildMemberCurrencyPopupData(offer));
        }
        else
        {
            GameManager.OpenPopup<UIPremiumOfferTrigger>(new PremiumOfferTriggerPopupData(trigger));
        }
    }

    private sealed record PremiumOfferTriggerSaveData(int QuestId);
}
