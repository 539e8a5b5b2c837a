/*
 * Creates and arranges the controls of the order view, which the other half of the class fills and
 * connects to clicks. Build is called once from the constructor, after the field initialisers have
 * made the controls. Sizes that depend on landscape are therefore fixed at that moment, and
 * turning the setting later does not rearrange an existing view.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Trade.Customers.Screens;

public sealed partial class UICustomerDefaultContent
{
    private const float ArrowSide = 130, ButtonHeight = 156;

    private readonly CustomerPortrait _portrait = new(Landscape ? 620 : 400);
    private readonly Label _greeting = new(TextStyle.Body);
    private readonly Section _products = new() { Spacing = Gap.Small };
    private readonly Row _rewards = new() { Spacing = Gap.Medium };
    private readonly IconButton _marketButton =
        new IconButton(CustomerArt.Market, ButtonStyle.Orange, ButtonHeight).WithCaption("Customer_Market").Named("Market");
    private readonly IconButton _leftButton = new IconButton(KitArt.Left, side: ArrowSide).Named("Customer to the left");
    private readonly IconButton _rightButton = new IconButton(KitArt.Right, side: ArrowSide).Named("Customer to the right");

    public BaseButton SkipButton { get; } = new("SkipCustomer", ButtonStyle.Red);
    public BaseButton SellButton { get; } = new("SellCustomer", ButtonStyle.Green);

    private static bool Landscape => GameSettings.Current.Landscape;

    private void Build()
    {
        var pay = new Row { Spacing = Gap.Large, Children = [new Label(TextStyle.Strong, "Customer_RewardHeader").OneLine(), _rewards] };
        var customer = new Row { Spacing = Landscape ? 0 : Gap.Large, Children = [_leftButton, _portrait, _rightButton] };
        // These are minimum widths: both buttons get 480 in landscape, otherwise 380 for skipping
        // and 300 for selling.
        SkipButton.AtLeast(Landscape ? 480 : 380, ButtonHeight);
        SellButton.AtLeast(Landscape ? 480 : 300, ButtonHeight);
        if (Landscape)
        {
            // The portrait was made with a side of 620 in landscape; its width is cut to 520 here,
            // which leaves more room for the order beside it.
            _portrait.Width = 520;
            _greeting.Left();
        }

        this.With(
            new Split { customer, new Section { _greeting, _products, pay } },
            new ButtonRow { SkipButton, SellButton, _marketButton });
    }
}
