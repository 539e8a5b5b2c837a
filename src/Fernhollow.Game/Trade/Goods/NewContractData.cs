using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Goods;

/// <summary>The form on which an offer or a contract is drawn up: goods, amount and price, and what comes of them.</summary>
public sealed class NewContractData : Section
{
    private const float PictureWidth = 640, PictureHeight = 380;

    private readonly StoreTile _tile = new(GameSettings.Current.Landscape ? 240 : 140);
    private readonly Label _name = new Label(TextStyle.Heading).Left().OneLine(), _stock = new Label(TextStyle.Body).Left().OneLine();
    private readonly CoinAmount _total = new(), _fee = new(), _profit = new();
    private readonly Func<long, int> _calculateFee;
    private readonly string _sendKey;

    /// <param name="picture">What stands above the form, where there is room.</param>
    /// <param name="receiver">What stands below the goods.</param>
    public NewContractData(
        Sprite? picture, ProductSelectionType picker, string feeKey, string sendKey, Func<long, int> calculateFee, Node? receiver = null)
    {
        (_calculateFee, _sendKey) = (calculateFee, sendKey);
        ProductButton.With(_tile, new Section { Spacing = 0, Children = [_name, _stock] }, new Icon(IconSize.Tiny, KitArt.Down));
        var sums = new Card { new FactRow("TotalPrice", _total), new FactRow(feeKey, _fee), new FactRow("Profit", _profit) };
        var goods = new Section { Spacing = Gap.Small, Children = receiver is null ? [ProductButton] : [ProductButton, receiver] };
        var terms = new Section { Spacing = Gap.Small, Children = [Amount, Price] };
        var landscape = GameSettings.Current.Landscape;
        (landscape ? goods : terms).Add(sums);
        Add(new Row { Active = landscape, Children = [new Image(picture).Sized(PictureWidth, PictureHeight)] });
        Add(new Split { goods, terms });

        ProductButton.Sounds(SoundName.ButtonSquare).Clicked.Add(() => GameManager.OpenPopup<UIProductSelection>(
            new ProductSelectionPopupData { SelectionType = picker, ContentType = ContentType.OneLine }));
        Amount.Changed += Reckon;
        Price.Changed += Reckon;
    }

    /// <summary>Amount or price have changed, and with them the fee.</summary>
    public event Action? Changed;

    public CardButton ProductButton { get; } = new(Axis.Horizontal);

    public NumberChoice Amount { get; } = new("Amount");

    public NumberChoice Price { get; } = new("Price");

    /// <summary>The screen places it, so that it stays in view while the form scrolls.</summary>
    public TextButton Send { get; } = new();

    public bool LacksFee { get; private set; }

    /// <summary>Starts over with an item, at its lowest price.</summary>
    public void Show(MarketItem item, int amount)
    {
        var free = item.Held.Amount;
        var prices = item.Prices(ConfigManager.Config);
        _tile.Show(item);
        _name.Text = item.TranslatedName;
        _stock.Text = $"{"Storage".Translate()}: {free}";
        Send.Interactable = free > 0;
        Send.Text = (free > 0 ? _sendKey : "Market_NewOffer_NotEnoughProducts").Translate();
        Price.Offer(prices.Min, free > 0 ? prices.Max : prices.Min, prices.Min);
        Amount.Offer(1, free, amount);
    }

    private void Reckon()
    {
        var total = (long)Price.Value * Amount.Value;
        var fee = _calculateFee(total);
        LacksFee = GameManager.User.Money.GetValueOrDefault(CurrencyIds.Money) < fee;
        _total.Show(total);
        _fee.Show(fee, LacksFee);
        _profit.Show(total - fee);
        Changed?.Invoke();
    }
}
