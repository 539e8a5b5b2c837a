/*
 * Builds the quest book's view: a dialog around one scrolling list.
 */
namespace Fernhollow.Game.Quests.Screens;

public sealed partial class UIQuestMain
{
    private readonly Dialog _dialog = new("Quest_Header");
    private readonly ScrollArea _list = new();

    protected override Node Build() => _dialog.With(_list);
}
