/*
 * Takes the odds of the offer from BoosterOdds and makes one tab for each of their groups.
 * OnOpened resets tabs and cells, then adds a tab whose callback hands its group to
 * ShowDecorations. That method swaps the grid's contents for the previews of the group's items.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>Shows what a booster may hold, with a tab for each chance.</summary>
public sealed class UIDecorationBoosterInformation : Screen<BoosterPopupData>
{
    private const float CellWidth = 260;

    private readonly Label _cardsAmount = new(TextStyle.Heading);
    private readonly Icon _chest = new(IconSize.Large);
    private readonly ChangeTabSystem _tabs = new();
    private readonly Grid _cells = new() { Spacing = Gap.Medium, AlignLastRow = true };

    protected override Node Build() => new Dialog("DecorationBooster_Header")
    {
        new Row
        {
            Spacing = Gap.Medium,
            Children = [_chest, new Column { _cardsAmount, new Label(TextStyle.Hint, "DecorationBooster_Description") }],
        },
        _tabs,
        new ScrollArea(content: _cells),
    }.WithRibbon(Palette.Blue);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        var odds = BoosterOdds.Of(Data.PremiumOffer);
        _chest.Sprite = Data.PremiumOffer.IconSprite;
        _cardsAmount.Text = $"{odds.CardRange} {"BoosterInformation_CardsAmount".Translate()}";
        _tabs.ClearTabEntries();
        // The cells are filled by a tab's callback alone, so without this an offer with no groups
        // would still show those of the last one.
        _cells.DestroyChildren();
        foreach (var group in odds.Groups)
        {
            // The group's key is the chance, so a key of 5 labels the tab "5%". The lambda keeps
            // its own group for later presses.
            _tabs.AddTabEntry(() => ShowDecorations(group), "", $"{group.Key}%");
        }

        // With no groups there is no entry 0 to select.
        if (_tabs.Count > 0)
        {
            _tabs.SelectTabEntry(0);
        }
    }

    private void ShowDecorations(IEnumerable<ChanceItem> items)
    {
        _cells.DestroyChildren();
        // DecorationPreview.Of gives null for goods without a preview, and OfType drops those.
        _cells.With([.. items.Select(item => DecorationPreview.Of(item, CellWidth)).OfType<Node>()]);
    }
}
