/*
 * Offers the next step of a decoration's buy limit for a currency chosen in Prices. Opening fills
 * in the figures and ties the choice to a backend request; its success event closes the screen,
 * and its failure event only ends the wait.
 */
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Park.Decorations;

/// <summary>Sells the next step of one decoration's buy limit.</summary>
public sealed class UIIncreaseBuyLimit : Screen<ParkPiece>
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly PieceFacts _facts = new();
    private readonly Label _description = new(TextStyle.Body);

    public PriceChoice Prices { get; } = new();

    protected override Node Build() =>
        new Dialog("Header_BuyLimit") { _balances, _facts.With(_description), Prices }.WithRibbon(Palette.Gold);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCoinsAndGems();
        SubModule_Park.Instance.EventIncrease += CloseOnAnswer;
        SubModule_Park.Instance.EventIncreaseFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        // A piece without a next step makes this throw before anything is filled in, so open the
        // screen only where one is left.
        var step = Data.NextLimitStep ?? throw new InvalidOperationException($"The limit of {Data.Data.Name} cannot be raised.");
        _facts.Show(Data, $"{Data.Item.AmountBought}/{Data.MaxAmount}");
        _description.Text = "Description_BuyLimit".Translate().Replace("%%AMOUNT%%", $"{step.IncreaseAmount}", StringComparison.Ordinal);
        Prices.Show(step, (currency, price) =>
        {
            // The wait starts before the request, so that an answer finds the screen already
            // waiting.
            AwaitAnswer(showOverlay: false);
            SubModule_Park.Instance.IncreaseBuyLimit(Data, currency, price);
        });
    }
}
