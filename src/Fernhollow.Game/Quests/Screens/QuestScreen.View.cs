/*
 * Holds the widgets of the quest detail screen and arranges them for landscape or portrait. Build
 * only places them; ShowQuest and Refresh fill them and switch them on or off whenever the quest,
 * the stock or the hand-in changes.
 */
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Game.Quests.Screens;

public abstract partial class QuestScreen
{
    private const float FootHeight = 140;

    private readonly Dialog _dialog = new(size: DialogSize.Large);
    private readonly QuestGiver _giver = new();
    private readonly Label _name = new Label(TextStyle.Heading).OneLine();
    private readonly QuestTargets _targets = new();
    private readonly RewardRow _rewards = new(Landscape ? 240 : 210) { Spacing = Gap.Small };
    private readonly Row _selector = new() { Spacing = Gap.Small };
    private readonly IconButton _previous = new(KitArt.Left, side: 116) { Name = "Previous" };
    private readonly IconButton _next = new(KitArt.Right, side: 116) { Name = "Next" };
    private readonly ChapterStrip _strip;
    private readonly TextButton _solve = new("Quest_SolveButton");
    private readonly Row _finished = Note(KitArt.Done, new Label(TextStyle.Heading, "Quest_SolveButton_Finished"));
    private readonly Label _lockedText = new Label(TextStyle.Strong).Left();
    private readonly Row _locked;
    private readonly ChestAnimation _chest = new();
    /// <summary>
    /// Starts hidden and is not placed by Build: Initialize adds it to the screen with the chest at
    /// its centre, and HandleComplete shows it.
    /// </summary>
    private readonly ColorFill _veil = new ColorFill(Palette.Dimmer).Fill().Hidden();

    protected QuestScreen()
    {
        // Made here because a field initializer cannot use the instance, and these two need the
        // Browse method and the _lockedText field.
        _strip = new ChapterStrip(96, Browse);
        _locked = Note(KitArt.Lock, _lockedText);
    }

    protected override Node Build()
    {
        _selector.With(_previous, _strip.Grow(), _next);
        var rewards = new Panel(Plate.Well)
        {
            Padding = Gap.Small,
            Spacing = Gap.Tiny,
            Children = [new Label(TextStyle.Strong, "Quest_RewardHeader"), _rewards],
        };
        // The three share one place of fixed height. Refresh shows exactly one of them, so the
        // layout does not jump when the quest's state changes.
        var foot = new Stack { _solve, _finished, _locked }.High(FootHeight);
        if (Landscape)
        {
            return _dialog.With(new Row
            {
                Spacing = Gap.Huge,
                Children =
                [
                    new Section { _giver, _selector }.Wide(1000).Stretch(),
                    new Section { _name, _targets, rewards, foot }.Wide(0).Grow().High(1380),
                ],
            });
        }

        _dialog.Body.Spacing = Gap.Small;
        return _dialog.With(_selector, _giver, _name, _targets, rewards, foot);
    }

    private static Row Note(Sprite? icon, Label text) => new() { Spacing = Gap.Medium, Children = [new Icon(IconSize.Small, icon), text] };
}
