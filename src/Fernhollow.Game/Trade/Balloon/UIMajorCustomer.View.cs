/*
 * Lays out the popup's two views in one dialog: the order with its sell and skip buttons, and the
 * wait with its buy button. Both are built together; the other part of the class switches their
 * Active flags so that one shows at a time, and it fills the sections, labels and buttons held in
 * the fields here.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Trade.Balloon;

public sealed partial class UIMajorCustomer
{
    private readonly Section _activeView = new(), _inactiveView = new();
    private readonly Section _products = new() { Spacing = Gap.Small };
    private readonly Row _rewards = new() { Spacing = Gap.Medium };
    /// <summary>
    /// Both labels receive the same countdown text in ShowCooldown; the view that is active decides
    /// whether it reads as time left for the order or time until the next customer.
    /// </summary>
    private readonly Label _timeLeft = new Label(TextStyle.Strong).OneLine(), _timeToWait = new Label(TextStyle.Heading).OneLine();

    public BaseButton SkipButton { get; } = new("SkipCustomer", ButtonStyle.Red);

    public BaseButton SellButton { get; } = new("SellCustomer", ButtonStyle.Green);

    public CurrencyButton BuyButton { get; } = new();

    protected override Node Build() => new Dialog("MajorCustomer_header")
    {
        _activeView.With(
            new Split
            {
                new Column { Picture(Art.Get("City/Aeronaut"), Landscape ? 600 : 380), Timer(_timeLeft) },
                new Section { _products, new Label(TextStyle.Strong, "Customer_RewardHeader"), _rewards },
            },
            new ButtonRow { SkipButton, SellButton }),
        _inactiveView.With(
            new Split
            {
                Picture(Art.Get("City/Balloon"), 520),
                new Section
                {
                    new Label(TextStyle.Body, "MajorCustomer_next_customer"),
                    new Row { Timer(_timeToWait) },
                    new Divider(),
                    new Label(TextStyle.Body, "MajorCustomer_end_cooldown"),
                    new ButtonRow { BuyButton },
                },
            }),
    };

    private static Spotlight Picture(Sprite? sprite, float side) => new(side) { new Image(sprite).Fill() };

    private static Pill Timer(Label time) => new() { new Icon(IconSize.Tiny, KitArt.Clock), time };
}
