/*
 * Lays out the level screen: the player's present standing in one section, and the next level, or
 * the notice that there is none, in the other. The fields hold the nodes that SetLevelPreview
 * fills each time the screen opens, while Build only places them. Both _next and _highest sit in
 * the same section, and SetLevelPreview activates exactly one of them.
 */
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Game.Quests.Levels;

public sealed partial class UILevelPreview
{
    private readonly LevelRosette _rosette = new(Landscape ? 340 : 280);
    private readonly Label _level = Value(), _title = Value(), _experience = Value();
    private readonly Panel _next = new(Plate.Well) { StretchChildren = true };
    private readonly Label _nextTitle = new(TextStyle.Heading);
    private readonly RewardRow _rewards = new(226) { Spacing = Gap.Tiny };
    private readonly ProgressBar _bar = new();
    private readonly Label _missing = new(TextStyle.Small);
    private readonly Label _highest = new(TextStyle.Heading, "honey_max_level");

    protected override Node Build() => new Dialog("LevelPreview_Header")
    {
        new Split
        {
            new Section
            {
                Spacing = Gap.Small,
                Growth = Landscape ? 0.7f : 0,
                Children = [new Label(TextStyle.Hint, "LevelPreview_ActualLevel"), Standing()],
            },
            new Section
            {
                _next.With(
                    new Column { new Label(TextStyle.Hint, "LevelPreview_NextLevel"), _nextTitle },
                    _bar,
                    _missing,
                    new Label(TextStyle.Strong, "LevelPreview_Rewards"),
                    _rewards),
                _highest,
            },
        },
    };

    private LinearGroup Standing() => new(Landscape ? Axis.Vertical : Axis.Horizontal)
    {
        Spacing = Landscape ? Gap.Small : Gap.Medium,
        Children =
        [
            _rosette,
            new Section { Spacing = Gap.Small, Children = [Fact("Level", _level), Fact("Title", _title), Fact("Experience", _experience)] },
        ],
    };

    /// <summary>
    /// Static because the field initializers call it, and those cannot reach instance members.
    /// </summary>
    private static Label Value() => new Label(TextStyle.Strong).Right().OneLine();

    /// <summary>
    /// Takes a label that the caller keeps as a field, so its text can change later without
    /// rebuilding the row.
    /// </summary>
    private static ListRow Fact(string key, Label value) =>
        new() { new Label(TextStyle.Small) { Text = $"{key.Translate()} :" }, value.Grow() };
}
