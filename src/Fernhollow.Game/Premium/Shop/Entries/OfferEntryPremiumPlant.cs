/*
 * Fills the card of a premium plant according to what stands between the player and its licence.
 * Fill finds the premium product with the same name as the offer and shows it locked. ShowTerms
 * then takes the first case that fits: no unlock data, licence owned, level too low, quest, or for
 * sale. Since Fill is replaced as a whole, the inventory, waiting time and discount of the base
 * card play no part.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>Sells the licence of a premium plant, or says why the plant is still locked.</summary>
public sealed class OfferEntryPremiumPlant : OfferEntryPremiumOffer
{
    private readonly Button_PremiumPlant _plant = new Button_PremiumPlant().Fill();
    private readonly Icon _boughtIcon = new Icon(IconSize.Small, KitArt.Done).At(Anchor.BottomRight);

    public OfferEntryPremiumPlant() : base(Ui.Kit.Plate.CardPremium, completeRow: true) => Picture.With(_plant, _boughtIcon);

    private static FernConfigData Config => ConfigManager.Config;

    protected override void Fill()
    {
        var plant = Config.Products.Values.FirstOrDefault(product => product.IsPremium && product.ProductName == PremiumOffer.Name);
        // Cleared first because a card can be filled again. Without a matching plant, the offer's
        // own picture from SetEntry remains.
        _plant.Active = _boughtIcon.Active = false;
        if (plant is not null)
        {
            Picture.Sprite = null;
            _plant.SetEntry(plant, buttonAction: null);
            // The starting state; ShowTerms lifts it for a plant that is owned or for sale.
            _plant.SetLocked();
        }

        ShowDescription($"PremiumOffer_Description_{PremiumOffer.Name}".Translate());
        ShowTerms(plant);
    }

    private void ShowTerms(DataProduct? plant)
    {
        // The order matters: an owned licence wins over level and quest, and the level is named
        // before the quest. Null covers both a missing plant and one without unlock data.
        switch (plant?.ProductUnlock)
        {
            case null:
                ShowAction("Product_Locked".Translate(), ButtonStyle.Grey, null);
                break;
            case var unlock when GameManager.User.PlantLicense.Contains(unlock.Product):
                // Does nothing when no store is shown.
                ShowAction(
                    "Store_ProductTab".Translate(), ButtonStyle.Blue, () => UIStore.Shown?.TabSystem.SelectTabEntry(UIStore.ProductTab));
                _plant.SetUnlocked();
                _boughtIcon.Active = true;
                break;
            // A player exactly at the level is still locked, hence the + 1 in the text: a row with
            // Level 9 shows 10.
            case { Level: { } level } when GameManager.User.Level <= level:
                ShowAction($"{"Level".Translate()} {Config.Levels[level].Level + 1}", ButtonStyle.Blue, null);
                break;
            // The last part always matches and only names the row, so an unlock with a quest ends
            // here and doesn't reach the sale.
            case { Quest: { } questId } when Config.Quests[questId] is var quest:
                ShowAction($"{quest.QuestLineName}<br>{quest.QuestName}", ButtonStyle.Grey, () => OpenQuest(quest.Id, quest.QuestLine));
                break;
            default:
                // The plant looks unlocked although it isn't owned yet; only the checkmark, still
                // hidden here, tells the two apart.
                Sale.Label(BuyButton, OnBuyButtonClick, ButtonStyle.Blue);
                _plant.SetUnlocked();
                break;
        }
    }

    private static void OpenQuest(int questId, int lineId) =>
        GameManager.OpenPopup<UIQuestDetail>(new QuestDetailPopupData { QuestId = questId, QuestLineId = lineId });
}
