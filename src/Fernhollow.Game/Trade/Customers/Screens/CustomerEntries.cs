using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>One product of an order, with the stock beside the wanted amount.</summary>
public sealed class CustomerProductEntry : ListRow
{
    private static readonly Color s_short = Color.Rgb(0xff3f00), s_enough = Color.Rgb(0x55c9f5);

    public CustomerProductEntry(long amount, int neededAmount, DataProduct product)
    {
        var (bar, count) = (new ProgressBar(52), new Label(TextStyle.Strong) { Text = $"{amount} / {neededAmount}" }.OneLine().Right());
        bar.Show(amount, neededAmount);
        count.MarkLacking(amount < neededAmount);
        var backing = Ui.Kit.Plate.Of(new PlateLook(Color.Lerp(amount < neededAmount ? s_short : s_enough, Color.White, 0.6f), Ui.Kit.Plate.Round)
        {
            Edge = amount < neededAmount ? s_short : s_enough,
        });
        var picture = new Stack { new Image(backing).Fill(), new Image(product.ProductIcon).Sized(112) }.Sized(136);
        var name = new Label(TextStyle.Body) { Text = product.TranslatedName }.Left().OneLine();
        this.With(picture, new Section { Spacing = Gap.Tiny, Children = [name, bar] }, count.AtLeast(210));

        if (product.IsPremium)
        {
            Plate = Ui.Kit.Plate.CardPremium;
        }

        if (product.IsPremium && !GameManager.User.PlantLicense.Contains(product.Id))
        {
            // TODO(store): the button opens UIStore, where the licence is sold.
            Add(new IconButton(KitArt.Lock, ButtonStyle.Premium)).Clicked.Add(GameManager.ShowNotOpenYet);
        }
    }
}

/// <summary>One part of a customer's pay. A product stands for its research seeds.</summary>
public sealed class CustomerRewardEntry : IconAmount
{
    public CustomerRewardEntry(int id, int amount, CustomerPay pay)
    {
        (Icon.Sprite, Label.Text) = (pay.IconOf(id), CurrencyHelper.GetAmountFormated(amount));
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

    public CustomerPortrait Show(Sprite picture, bool special)
    {
        (_picture.Sprite, _rays.Active) = (picture, special);
        return this;
    }
}
