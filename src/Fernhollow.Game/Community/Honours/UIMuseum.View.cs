/*
 * Builds the museum's fixed parts: niches in three columns that the pages share, the page tabs,
 * and the coin widgets, which stay out of the layout so that they can be placed freely.
 */
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

public sealed partial class UIMuseum
{
    /// <summary>
    /// Sets both the number of niches and where UIMuseum cuts its pages, so changing it moves
    /// trophies to other pages.
    /// </summary>
    private const int PageSize = 9;

    private readonly Dialog _dialog = new("Header_Museum");
    private readonly ChangeTabSystem _tabs = new();
    private readonly ProductIcon _coinIndicator = new ProductIcon(IconSize.Small, CurrencyIds.RainbowCoins).Hidden();
    private readonly Icon _coinCheck = new(IconSize.Tiny, KitArt.Done);

    public TrophyEntry[] TrophyEntries { get; } = [.. Enumerable.Range(0, PageSize).Select(_ => new TrophyEntry())];

    public PlainButton RainbowCoin { get; } = new PlainButton { new ProductIcon(IconSize.Small, CurrencyIds.RainbowCoins) }.Hidden();

    protected override Node Build() => _dialog.WithRibbon(Palette.Violet).With(
        new Grid { Columns = 3, Spacing = Gap.Small }.With(TrophyEntries),
        _tabs,
        _coinIndicator.With(_coinCheck.At(Anchor.BottomRight)).IgnoreLayout().At(Anchor.BottomLeft, Gap.Large, Gap.Large),
        RainbowCoin.IgnoreLayout());
}
