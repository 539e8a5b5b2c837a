using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Premium.Offers;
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

    protected override void OnOpened()
    {
        _rows.DestroyChildren();
        foreach (var product in Data.PremiumOffer.Products)
        {
            _rows.Add(new ListRow
            {
                new Icon(IconSize.Medium, product.IconSprite),
                new Label(TextStyle.Strong) { Text = $"x {product.Amount}" }.OneLine().Wide(200),
                new Label(TextStyle.Small, $"PremiumOffer_Description_{product.Type}").Left().Grow(),
            });
        }
    }
}
