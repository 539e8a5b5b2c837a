/*
 * Leads the player from a choice of garden groups to the prices of one, and from there to the
 * purchase. OnOpened starts at either step, depending on the popup data, and a click on a choice
 * moves on to ShowPrices. A price click runs BuyGarden, which notes the garden in _wanted and
 * sends the request through its kind. The kind's OnBuy event then leads to HandleBuy, which ends
 * the wait and may offer to visit the garden.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>Sells the next garden of a biome or of a special kind, after asking which if the caller has not said.</summary>
/// <remarks>The price buttons check the balance when they are clicked, so a change of it needs no redrawing.</remarks>
public sealed partial class UIBuyGarden : Screen<BuyGardenPopupData>
{
    private (GardenKind Kind, int GardenId)? _wanted;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        // The garden can be of any kind, so the screen listens to them all; the event's argument
        // is ignored and _wanted tells what was bought.
        foreach (var kind in GardenManager.Instance.Kinds)
        {
            kind.OnBuy += _ => HandleBuy();
            kind.OnBuyFail += _ => StopAwaiting();
        }
    }

    protected override void OnOpened()
    {
        if (Data.IsShowAll)
        {
            ShowChoices();
        }
        else
        {
            ShowPrices(Data.GardenType == GardenType.Normal
                ? GardenGroup.Of(ConfigManager.Config.Biomes[Data.BiomeId])
                : GardenGroup.Of(Data.GardenType));
        }
    }

    private void ShowChoices()
    {
        // Groups with nothing to sell are left out, because ShowPrices throws for them.
        var groups = GardenGroup.Known().FindAll(group => group.Offer() is not null);
        _choices.DestroyChildren();
        groups.ForEach(group => _choices.Add(ChoiceCard(group)).Clicked.Add(() => ShowPrices(group)));
        _description.Text = "Description_BuyGarden_ShowAll".Translate();
        _choices.Active = true;
        _nothing.Active = groups.Count == 0;
        _priceView.Active = false;
    }

    private void ShowPrices(GardenGroup group)
    {
        var offer = group.Offer() ?? throw new InvalidOperationException($"No garden of {group.Key} is for sale.");
        _picture.Sprite = PictureOf(group);
        _name.Text = group.Key.Translate();
        _description.Text = "Description_BuyGarden".Translate();
        Prices.Show(offer, (currency, amount) => BuyGarden(group.Kind, offer.GardenId, currency, amount));
        _choices.Active = false;
        _nothing.Active = false;
        _priceView.Active = true;
    }

    // The garden list shows the way itself. Elsewhere nothing would tell that there is a new garden.
    private void HandleBuy()
    {
        CloseOnAnswer();
        // The pattern fails on null, so with no garden noted in _wanted no prompt comes up. It
        // also copies the pair into locals, which AcceptAction still holds after _wanted is
        // cleared below.
        if (_wanted is var (kind, gardenId) && !GameManager.PopUpModule.IsPopupActive<UIGardenSelection>())
        {
            GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
            {
                HeaderTranslationTag = "Reward_NewGarden",
                DescriptionTranslationTag = "BuyGarden_Thanks",
                AcceptTranslationTag = "BuyGarden_GoThere",
                AcceptAction = () => kind.GoTo(gardenId),
                CloseOnAccept = true,
                DeclineTranslationTag = "BuyGarden_Later",
                CloseOnDecline = true,
            });
        }

        _wanted = null;
    }

    private void BuyGarden(GardenKind kind, int gardenId, int currency, int amount)
    {
        // Stored before Buy is called, so that HandleBuy finds it even if the answer comes at
        // once.
        _wanted = (kind, gardenId);
        AwaitAnswer(showOverlay: false);
        kind.Buy(gardenId, currency, amount);
    }
}
