using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop;

/// <summary>The products of an offer, for <paramref name="AmountKey"/> units of it.</summary>
public sealed record PremiumProductPreviewPopupData(PremiumProduct[] PremiumProducts, int AmountKey, string PremiumOfferName) : IPopupData;

/// <summary>Lists what an offer holds, each product with its reward tile and a description.</summary>
public sealed class UIPremiumOfferPreview : Screen<PremiumProductPreviewPopupData>
{
    private const int RowsInView = 3;
    private const float TileSide = 230, RowHeight = TileSide + (2 * Gap.Small);

    private readonly Dialog _dialog = new Dialog(size: DialogSize.Small).WithRibbon(Palette.Blue);
    private readonly ScrollArea _list = new();

    protected override Node Build() => _dialog.With(_list.Grow(0));

    protected override void OnOpened()
    {
        _dialog.Title.Text = Data.PremiumOfferName;
        _list.Content.DestroyChildren();

        var products = Array.FindAll(Data.PremiumProducts, product => product.Entries is not []);
        foreach (var product in products)
        {
            var (tile, description) = (new RewardEntry(TileSide), new Label(TextStyle.Small).Left());
            _list.Content.Add(new ListRow { tile, description.Grow() }.High(RowHeight));
            tile.SetToPremiumProduct(product, product.Entries.Length - 1, Data.AmountKey);
            description.Text = tile.Information;
        }

        _list.Height = (Math.Min(products.Length, RowsInView) * (RowHeight + Gap.Small)) - Gap.Small;
        _list.ScrollToStart();
    }
}
