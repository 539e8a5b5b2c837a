/*
 * Lays out a rankings dialog with tabs, a drop-down at most 1100 wide, and a scroll area that
 * takes the remaining space and holds an initially hidden message for an empty list.
 */
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Community.People.Highscores;

public sealed partial class UIHighscores
{
    private readonly EmptyMessage _empty = new EmptyMessage("Highscore_Empty").Hidden();
    private readonly ScrollArea _list = new();

    public ChangeTabSystem TabSystem { get; } = new();
    public DropDownMenu DropDownMenu { get; } = new();

    protected override Node Build() => new Dialog("Header_Highscores")
    {
        TabSystem,
        new Row { DropDownMenu.Grow().AtMost(1100) },
        _list.With(_empty).Grow(),
    }.WithRibbon(Palette.Gold);
}
