/*
 * Lays out the research screen as one dialog with a tab strip and two pages, of which one is
 * active at a time. The research page holds all four state views together, and the code that shows
 * a state activates one of them and hides the rest.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Attractions.ProductResearch;

public sealed partial class UIResearch
{
    private readonly Dialog _dialog = new("Header_Research");
    private readonly CurrencyInfoPart _balances = new();
    private readonly Section _researchPage = new(), _selectionPage = new();

    /// <summary>
    /// Made in the constructor because a property initializer cannot refer to the instance method
    /// Skip.
    /// </summary>
    public UIResearch() => ActiveView = new ResearchActiveView(Skip);

    public ChangeTabSystem Tabs { get; } = new();
    public DropDownMenu Biomes { get; } = new();

    public ScrollArea Selection { get; } = new(
        content: new Grid { Columns = Landscape ? 2 : 1, CellSize = new Vector2(Landscape ? 844 : 880, 250), Spacing = Gap.Small });

    public ResearchEmptyView EmptyView { get; } = new();
    public ResearchInactiveView InactiveView { get; } = new();
    public ResearchActiveView ActiveView { get; }
    public ResearchCompleteView CompleteView { get; } = new();

    protected override Node Build() => _dialog.WithRibbon(Palette.Blue).With(
        Tabs,
        _researchPage.With(_balances, new Spacer(), EmptyView, InactiveView, ActiveView, CompleteView, new Spacer()).Grow(),
        _selectionPage.With(new Row { Biomes.Wide(640) }, Selection).Grow());
}
