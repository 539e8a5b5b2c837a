/*
 * Builds the level-up screen from nodes kept as fields, so that UILevelUp can animate and refill
 * them. Guide, rosette and title share one section and the prizes fill the other, with the collect
 * button below. TilesFor sets tile size and column count from the number of rewards just before
 * they are revealed.
 */
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Game.Quests.Levels;

public sealed partial class UILevelUp
{
    private const string GuideFigure = "Pip";

    /// <summary>
    /// Has no close button, so that the player leaves through _collect, which hands out the rewards
    /// first.
    /// </summary>
    private readonly Dialog _dialog = new Dialog().WithRibbon(Palette.Gold).WithoutCloseButton();
    private readonly LevelRosette _rosette = new(Landscape ? 400 : 320);
    private readonly Label _title = new Label(TextStyle.Display).OneLine();
    private readonly ChestAnimation _chest = new(420);
    private readonly Grid _grid = new() { Spacing = Gap.Small, AlignLastRow = true };
    private readonly TextButton _collect = new("Button_LevelUp");
    private readonly Particles _fireworks = new Particles(Sparkles.Burst with { Burst = 24, Speed = (300, 700) }).Fill();

    protected override Node Build()
    {
        var guide = new Column
        {
            Spacing = Gap.Large,
            Children =
            [
                new SpeechBubble { new Label(TextStyle.Strong, "Hurray") },
                new Figure(GuideFigure, loop: "idle").Sized(Landscape ? 340 : 260, Landscape ? 420 : 300),
            ],
        };
        var hero = new Stack { new Sunbeams(Gap.Huge), _rosette, _fireworks };
        // The chest ignores the layout and so takes no room from the grid that later fills the
        // same panel.
        var prizes = new Panel(Plate.Well) { Padding = Gap.Small, Children = [_grid, _chest.IgnoreLayout().At(Anchor.Bottom)] }.High(Landscape ? 850 : 760);
        return _dialog.With(
            new Split { new Section { new Row { Spacing = Gap.Medium, Children = [guide, hero] }, _title }, new Section { prizes } },
            new ButtonRow { _collect });
    }

    /// <summary>The fewer the rewards, the larger their tiles.</summary>
    private static (float Side, int Columns) TilesFor(int count) =>
        count switch { <= 1 => (340, 1), <= 4 => (290, 2), <= 6 => (250, 3), _ => (Landscape ? 250 : 232, 3) };
}
