/*
 * Lists the products of a customer's order, one row for each wish, with the stock set against the
 * wanted amount. Fill empties the list, turns the wishes into NeededData and gives every new row
 * its values through SetEntry. A row is built blank and means nothing until SetEntry has run,
 * which may happen again later because it replaces the old picture.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>One product of an order, with the stock beside the wanted amount.</summary>
public sealed class CustomerProductEntry : ListRow
{
    private const float PictureSide = 136;

    private static readonly Color s_short = Color.Rgb(0xff3f00), s_enough = Color.Rgb(0x55c9f5);

    private readonly Node _picture = new Node("Picture").Sized(PictureSide);
    private readonly Label _name = new Label(TextStyle.Body).Left().OneLine();
    private readonly ProgressBar _bar = new(52);
    private readonly Label _count = new Label(TextStyle.Strong).OneLine().Right();

    public CustomerProductEntry() =>
        this.With(_picture, new Section { Spacing = Gap.Tiny, Children = [_name, _bar] }, _count.AtLeast(210));

    /// <summary>Lists a customer's whole order.</summary>
    public static void Fill(Node list, Customer customer)
    {
        // Fill runs again whenever the stock is refreshed; without this the new rows would be
        // added below the old ones.
        list.DestroyChildren();
        foreach (var wish in customer.Wishes.Select(NeededData.Of))
        {
            // The wish's type selects where the name and plant data come from, so goods that are
            // not plants pass through the same code with a null plant.
            var look = Owners.All.LookOf(wish.NeededType);
            list.Add(new CustomerProductEntry())
                .SetEntry(wish.Held, wish.NeededAmount, wish.NeededSprite, look.Plant(wish.Item), look.Name(wish.NeededId));
        }
    }

    /// <param name="dataProduct">Null for goods that are not plants.</param>
    public void SetEntry(long amount, int neededAmount, Sprite? iconSprite, DataProduct? dataProduct, string name)
    {
        // Having exactly the wanted amount is enough: 8 of 8 passes and 7 of 8 is marked as
        // lacking.
        var isEnough = amount >= neededAmount;
        _name.Text = name;
        _count.Text = CurrencyHelper.OutOf(amount, neededAmount);
        _count.MarkLacking(!isEnough);
        _bar.Show(amount, neededAmount);

        // The pattern also fails for null, so goods that are not plants get the plain tile, as
        // ordinary plants do.
        var tile = dataProduct is { IsPremium: true }
            ? PremiumTile(dataProduct, isEnough)
            : Tile(iconSprite, isEnough ? s_enough : s_short);
        // The two kinds of tile are different nodes, so the picture is rebuilt rather than
        // updated, and the old tile must go first or both would be stacked.
        _picture.DestroyChildren();
        _picture.Add(tile.Sized(PictureSide).At(Anchor.Center));
    }

    private static Node Tile(Sprite? icon, Color color) => new()
    {
        new Image(Ui.Kit.Plate.Of(new PlateLook(Color.Lerp(color, Color.White, 0.7f), Ui.Kit.Plate.Round) { Edge = color })).Fill(),
        new Image(icon).Fill(Gap.Small),
    };

    private static PremiumPlantPicture PremiumTile(DataProduct product, bool isEnough)
    {
        var picture = new PremiumPlantPicture { Side = PictureSide };
        var tile = picture.Tile;
        // One answer drives two things: a plant without its licence opens the store when clicked
        // and sways to draw the eye, while a licensed one gets a null handler and stays still.
        var lacksLicence = GameManager.User.LacksLicence(product);

        tile.SetEntry(product, lacksLicence ? UIStore.Open : null);
        tile.SetNotEnoughProducts(isEnough);
        if (lacksLicence)
        {
            tile.RotateTo(degrees: 4, seconds: 0.6f).Looping();
        }

        return picture;
    }
}
