using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>Sells the licence of a premium plant, or says why the plant is still locked.</summary>
public sealed class OfferEntryPremiumPlant : OfferEntryPremiumOffer
{
    private readonly Icon _mark = new Icon(IconSize.Small).At(Anchor.BottomRight);

    public OfferEntryPremiumPlant() : base(Ui.Kit.Plate.CardPremium, completeRow: false) => Picture.Add(_mark);

    private static FernConfigData Config => ConfigManager.Config;

    protected override void Fill()
    {
        var plant = Config.Products.Values.FirstOrDefault(product => product.IsPremium && product.ProductName == PremiumOffer.Name);
        Picture.Sprite = plant?.ProductIcon ?? Picture.Sprite;
        _mark.Sprite = KitArt.Lock;
        switch (plant?.ProductUnlock)
        {
            case null:
                ShowAction("Product_Locked".Translate(), ButtonStyle.Grey, null);
                break;
            case var unlock when GameManager.User.PlantLicense.Contains(unlock.Product):
                // TODO(store): the open UIStore selects its tab 0.
                ShowAction("Store_ProductTab".Translate(), ButtonStyle.Blue, GameManager.ShowNotOpenYet);
                _mark.Sprite = KitArt.Done;
                break;
            case { Level: { } level } when GameManager.User.Level <= level:
                ShowAction($"{"Level".Translate()} {Config.Levels[level].Level + 1}", ButtonStyle.Blue, null);
                break;
            case { Quest: { } questId } when Config.Quests[questId] is var quest:
                ShowAction($"{quest.QuestLineName}<br>{quest.QuestName}", ButtonStyle.Grey, () => OpenQuest(quest.Id, quest.QuestLine));
                break;
            default:
                var price = PremiumOffer.PriceOf(Data.AmountKey);
                BuyButton.SetButton(OnBuyButtonClick, price.Currency, price.Due);
                _mark.Sprite = null;
                break;
        }
    }

    private static void OpenQuest(int questId, int lineId) =>
        GameManager.OpenPopup<UIQuestDetail>(new QuestDetailPopupData { QuestId = questId, QuestLineId = lineId });
}
