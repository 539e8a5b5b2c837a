/*
 * Lists the products of an offer in a scrolling dialog. OnOpened drops products with an empty
 * entry list, sizes the list for those that remain and then builds a PremiumProductPreviewEntry
 * for each. The row's fixed height is shared with the size calculation, so both must change
 * together.
 */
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
    private readonly Dialog _dialog = new Dialog(size: DialogSize.Small).WithRibbon(Palette.Blue);
    private readonly ScrollArea _list = new();

    protected override Node Build() => _dialog.With(_list.Grow(0));

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        _dialog.Title.Text = Data.PremiumOfferName;
        // SetEntries takes the last entry of each product, and an empty list would give it index
        // -1. Filtering before SetHeight also keeps the height in step with the rows shown.
        var products = Array.FindAll(Data.PremiumProducts, product => product.Entries is not []);
        SetHeight(products.Length);
        SetEntries(products, Data.AmountKey);
    }

    /// <summary>
    /// Each row counts with a gap below it, and the last gap is taken off again. Five products are
    /// capped at three rows: three row heights and two gaps, with the rest reached by scrolling.
    /// </summary>
    private void SetHeight(int count) =>
        _list.Height = (Math.Min(count, RowsInView) * (PremiumProductPreviewEntry.RowHeight + Gap.Small)) - Gap.Small;

    private void SetEntries(PremiumProduct[] products, int amountKey)
    {
        _list.Content.DestroyChildren();
        foreach (var product in products)
        {
            // The last entry of the product stands for it on the tile.
            _list.Content.Add(new PremiumProductPreviewEntry()).SetEntry(product, product.Entries.Length - 1, amountKey);
        }

        // The list is reused, so it could otherwise keep the scroll position of the offer shown
        // before.
        _list.ScrollToStart();
    }
}

/// <summary>One product of an offer, with its reward tile and what it is good for.</summary>
public sealed class PremiumProductPreviewEntry : ListRow
{
    /// <summary>
    /// The tile with a small gap above and below it; SetHeight relies on this being the real height
    /// of a row.
    /// </summary>
    public const float RowHeight = TileSide + (2 * Gap.Small);
    private const float TileSide = 230;

    private readonly RewardEntry _tile = new(TileSide);
    private readonly Label _description = new Label(TextStyle.Small).Left();

    public PremiumProductPreviewEntry() => this.With(_tile, _description.Grow()).High(RowHeight);

    public void SetEntry(PremiumProduct premiumProduct, int entryIndex, int amountKey)
    {
        _tile.SetToPremiumProduct(premiumProduct, entryIndex, amountKey);
        // The tile must be set first, because the description is read back from it.
        _description.Text = _tile.Information;
    }
}
