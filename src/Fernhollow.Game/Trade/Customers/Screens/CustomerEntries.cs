/*
 * Builds the rows for a customer's order and pay, and the customer's picture. The product and
 * reward entries take their values in the constructor and have no way to change them, so new stock
 * or amounts need new entries. The portrait is different: it is built empty, and Show can give it
 * another customer at any time.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>One product of an order, with the stock beside the wanted amount.</summary>
public sealed class CustomerProductEntry : ListRow
{
    private const float PictureSide = 136;

    private static readonly Color s_short = Color.Rgb(0xff3f00), s_enough = Color.Rgb(0x55c9f5);

    /// <summary>
    /// Stock equal to the order is enough: 5 of 5 passes, while 4 of 5 marks the count as lacking
    /// and gives a plain tile the s_short colour. A premium product takes its tile from PremiumTile
    /// instead, which also depends on the licence.
    /// </summary>
    public CustomerProductEntry(long amount, int neededAmount, DataProduct product)
    {
        var isEnough = amount >= neededAmount;
        var (bar, count) = (new ProgressBar(52), new Label(TextStyle.Strong) { Text = $"{amount} / {neededAmount}" }.OneLine().Right());
        bar.Show(amount, neededAmount);
        count.MarkLacking(!isEnough);
        var name = new Label(TextStyle.Body) { Text = product.TranslatedName }.Left().OneLine();
        var picture = product.IsPremium ? PremiumTile(product, isEnough) : Tile(product, isEnough ? s_enough : s_short);
        this.With(picture.Sized(PictureSide), new Section { Spacing = Gap.Tiny, Children = [name, bar] }, count.AtLeast(210));
    }

    /// <summary>
    /// The plate is filled with the colour moved 70% of the way to white, and the edge keeps the
    /// full colour, so the state shows without drowning the icon.
    /// </summary>
    private static Node Tile(DataProduct product, Color color) => new()
    {
        new Image(Ui.Kit.Plate.Of(new PlateLook(Color.Lerp(color, Color.White, 0.7f), Ui.Kit.Plate.Round) { Edge = color })).Fill(),
        new Image(product.ProductIcon).Fill(Gap.Small),
    };

    private static Node PremiumTile(DataProduct product, bool isEnough)
    {
        var picture = new PremiumPlantPicture { Side = PictureSide };
        // The licence is looked up once, when the tile is made. It decides both the click handler,
        // which is null for a licensed plant, and the swaying below.
        var (tile, isLicensed) = (picture.Tile, GameManager.User.PlantLicense.Contains(product.Id));

        // TODO(store): the click opens UIStore, where the licence is sold.
        tile.SetEntry(product, isLicensed ? null : GameManager.ShowNotOpenYet);
        tile.SetNotEnoughProducts(isEnough);
        if (!isLicensed)
        {
            tile.RotateTo(degrees: 4, seconds: 0.6f).Looping();
        }

        return picture;
    }
}

/// <summary>One part of a customer's pay. A product stands for its research seeds.</summary>
public sealed class CustomerRewardEntry : IconAmount
{
    public CustomerRewardEntry(int id, int amount, CustomerPay pay)
    {
        (Icon.Sprite, Label.Text) = (pay.IconOf(id), CurrencyHelper.GetAmountFormated(amount));
        // Product ids and currency ids arrive in the same parameter. An id found among the
        // configured products means seeds, so the packet is laid over the corner of its icon.
        if (ConfigManager.Config.Products.ContainsKey(id))
        {
            Icon.Add(new Icon(IconSize.Tiny, CustomerArt.SeedPacket).At(Anchor.BottomLeft, Anchor.Center, Gap.Small, Gap.Small));
        }
    }
}

/// <summary>A customer's picture on a disc, with sunbeams for a special one.</summary>
internal sealed class CustomerPortrait : Spotlight
{
    private readonly Sunbeams _rays = new(Gap.Large);
    private readonly Image _picture = new();

    public CustomerPortrait(float side) : base(side) => this.With(_rays, _picture.Fill());

    /// <summary>
    /// Returns the portrait itself, so that a caller can build and fill it in one expression.
    /// </summary>
    public CustomerPortrait Show(Sprite picture, bool special)
    {
        (_picture.Sprite, _rays.Active) = (picture, special);
        return this;
    }
}
