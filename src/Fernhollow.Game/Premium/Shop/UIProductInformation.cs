using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop;

/// <summary>The offer whose products are listed.</summary>
public sealed record ProductInformationPopupData(PremiumOffer PremiumOffer) : IPopupData;

/// <summary>Lists the products of an offer with picture, amount and what their kind is good for.</summary>
public sealed class UIProductInformation : Screen<ProductInformationPopupData>
{
    private readonly Section _rows = new() { Spacing = Gap.Small };

    protected override Node Build() => new Dialog("ProductInformation_Header", DialogSize.Small) { _rows }.WithRibbon(Palette.Blue);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        _rows.DestroyChildren();
        _rows.With([.. Data.PremiumOffer.Products.Select(product => new ProductInformationEntry(product))]);
    }
}

/// <summary>One product of an offer: its picture, its amount and what its kind is good for.</summary>
public sealed class ProductInformationEntry : ListRow
{
    private const float AmountWidth = 200;

    public ProductInformationEntry(PremiumProduct product) => this.With(
        new Icon(IconSize.Medium, product.IconSprite),
        new Label(TextStyle.Strong) { Text = $"x {CurrencyHelper.GetAmountFormated(product.Amount)}" }.OneLine().Wide(AmountWidth),
        new Label(TextStyle.Small, $"PremiumOffer_Description_{product.Type}").Left().Grow());
}
