using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>Sells the next garden of a biome or of a special kind, after asking which if the caller has not said.</summary>
/// <remarks>The price buttons check the balance when they are clicked, so a change of it needs no redrawing.</remarks>
public sealed partial class UIBuyGarden : Screen<BuyGardenPopupData>
{
    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        GameManager.SubModuleGarden.OnGardenBuy += (_, _, _) => OnClickClose();
        GameManager.SubModuleGarden.OnGardenBuyFail += _ => Prices.Interactable = true;
    }

    protected override void OnOpened()
    {
        Prices.Interactable = true;
        if (Data.IsShowAll)
        {
            ShowChoices();
        }
        else
        {
            ShowPrices(Data.GardenType == GardenType.Normal
                ? GardenKind.Of(ConfigManager.Config.Biomes[Data.BiomeId])
                : GardenKind.Of(Data.GardenType));
        }
    }

    private void ShowChoices()
    {
        var kinds = GardenKind.Known().FindAll(kind => kind.Offer() is not null);
        _choices.DestroyChildren();
        kinds.ForEach(kind => _choices.Add(ChoiceCard(kind)).Clicked.Add(() => ShowPrices(kind)));
        _description.Text = "Description_BuyGarden_ShowAll".Translate();
        (_choices.Active, _nothing.Active, _priceView.Active) = (true, kinds.Count == 0, false);
    }

    private void ShowPrices(GardenKind kind)
    {
        var offer = kind.Offer() ?? throw new InvalidOperationException($"No garden of {kind.Key} is for sale.");
        (_picture.Sprite, _name.Text, _description.Text) = (PictureOf(kind), kind.Key.Translate(), "Description_BuyGarden".Translate());
        Prices.Show(offer, (currency, amount) => BuyGarden(kind.Type, offer.GardenId, currency, amount));
        (_choices.Active, _nothing.Active, _priceView.Active) = (false, false, true);
    }

    private void BuyGarden(GardenType type, int gardenId, int currency, int amount)
    {
        if (type != GardenType.Normal)
        {
            // TODO(monster plants): MonsterGardenBuy and BeeGardenBuy, whose answers close the screen or free its buttons.
            // TODO(attractions): SnailProductionGardenBuy. TODO(dwarves): the healer's BuyGarden.
            GameManager.ShowNotOpenYet();
            return;
        }

        Prices.Interactable = false;
        GameManager.SubModuleGarden.BuyGarden(gardenId, currency, amount);
    }
}
