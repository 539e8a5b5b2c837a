/*
 * Lays out the purchase screen, with the goods and their seller in one section, the amount and the
 * sums in the other, and the buy button below. Build fixes only the arrangement and captions;
 * UIMarketBuy fills in the offer on opening and renews the total and the player's coins when the
 * amount changes.
 */
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Trade.Market;

public sealed partial class UIMarketBuy
{
    private readonly StoreTile _tile = new(Landscape ? 320 : 200);
    private readonly Label _name = new Label(TextStyle.Heading).OneLine(), _offered = new Label(TextStyle.Heading).OneLine();
    private readonly AvatarObject _avatar = new AvatarObject().Sized(120);
    private readonly Label _seller = new Label(TextStyle.Strong).Left().OneLine().Literal();
    private readonly Icon _chat = new(IconSize.Small, Art.Get("GuildAtlas/Chat"));
    /// <summary>
    /// The price is set on opening, while total and coins are set in CheckBuyButton, since the
    /// total follows the chosen amount.
    /// </summary>
    private readonly CoinAmount _price = new(), _total = new(), _coins = new();

    public CardButton UserButton { get; } = new(Axis.Horizontal);

    public NumberChoice Amount { get; } = new("Amount");

    public TextButton BuyButton { get; } = new("Button_Buy");

    protected override Node Build() => new Dialog("Header_MarketBuy")
    {
        new Split
        {
            new Section
            {
                // In landscape the name goes below the larger tile, otherwise beside the smaller
                // one.
                new LinearGroup(Landscape ? Axis.Vertical : Axis.Horizontal) { Spacing = Gap.Medium, Children = [_tile, _name] },
                UserButton.With(_avatar, _seller.Grow(), _chat),
            },
            new Section
            {
                new Label(TextStyle.Hint, "Description_MarketBuy"),
                Amount,
                new Card
                {
                    new FactRow("MarketOfferAmount", _offered),
                    new FactRow("Price", _price),
                    new FactRow("TotalPrice", _total),
                    new FactRow("PlayerCoins", _coins),
                },
            },
        },
        new ButtonRow { BuyButton },
    };
}
