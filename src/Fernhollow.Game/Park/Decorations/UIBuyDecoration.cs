/*
 * Sells copies of one decoration in the amount the chooser holds. OnOpened fills the facts and
 * resets the chooser, whose callback ShowPrice puts the price and the purchase on the button. At
 * the buy limit the button is then bound to UIIncreaseBuyLimit instead, and EventIncrease runs
 * OnOpened again once the limit is raised.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Park.Decorations;

/// <summary>Sells pieces of one decoration. At its buy limit it leads to raising that instead.</summary>
public sealed class UIBuyDecoration : Screen<ParkPiece>
{
    private const float CloseSeconds = 1;

    private readonly CurrencyInfoPart _balances = new();
    private readonly PieceFacts _facts = new();
    private readonly PinFacts _pins = new();

    public UIBuyDecoration() => Chooser = new AmountChooser(ShowPrice);

    public AmountChooser Chooser { get; }

    public CurrencyButton BuyButton { get; } = new();

    /// <summary>
    /// Widened before the product: 999 pieces at 3,000,000 each cost 2,997,000,000, which an int
    /// cannot hold.
    /// </summary>
    private long Price => (long)Chooser.Amount * Data.Data.Amount;

    protected override Node Build() => new Dialog("Header_BuyDecoration")
    {
        _balances,
        _facts.With(new Row { _pins }, Chooser),
        new ButtonRow { BuyButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddShopCurrencies();
        SubModule_Park.Instance.EventBuyDecoration += OnBuy;
        SubModule_Park.Instance.EventBuyDecorationFail += _ => StopAwaiting();
        SubModule_Park.Instance.EventIncrease += OnOpened;
    }

    protected override void OnOpened()
    {
        var (bought, limit) = (Data.Item.AmountBought, Data.MaxAmount);
        _facts.Show(Data, limit > 0 ? $"{bought} / {limit}" : "decoration_amount_infinite".Translate());
        _pins.Show(Data);
        // With a limit of 10 and 7 bought, up to 3 can be chosen. At the limit the difference is 0
        // and Math.Max keeps it at 1. Null leaves the field's own bound.
        Chooser.Reset(limit > 0 ? Math.Max(1, limit - bought) : null);
        Chooser.Interactable = !Data.IsAtLimit;
        BuyButton.Enabled = !Data.MaximumReached;
        // Has to come after Chooser.Reset, because its callback binds the button to the purchase
        // and would undo this.
        if (Data.IsAtLimit)
        {
            BuyButton.SetButton(ButtonStyle.Gold, () => GameManager.OpenPopup<UIIncreaseBuyLimit>(Data));
            BuyButton.Icon.Active = false;
            BuyButton.Text = (Data.MaximumReached ? "DecorationBuy_MaxReached" : "Header_BuyLimit").Translate();
        }
    }

    private void ShowPrice() => BuyButton.SetButton(Buy, Data.Data.Currency, Price);

    // The button tells of a shortage of rainbow coins but goes on, and the server's refusal would tell of it again.
    private void Buy()
    {
        if (GameManager.User.HasCurrency(Data.Data.Currency, Price))
        {
            // The wait begins before the request goes out, so that OnBuy finds IsAwaiting set.
            AwaitAnswer(showOverlay: false);
            SubModule_Park.Instance.BuyDecoration(Data, Chooser.Amount);
        }
    }

    private void OnBuy()
    {
        // The event belongs to the shared park module. Only while this screen waits for an answer
        // does it celebrate and close.
        if (IsAwaiting)
        {
            FlyingTextService.Instance.SpawnFlyingText(
                $"+ {CurrencyHelper.GetAmountFormated(Chooser.Amount)}", this, sprite: Data.Data.DecorationIcon);
            After(CloseSeconds, CloseOnAnswer);
        }
    }
}
