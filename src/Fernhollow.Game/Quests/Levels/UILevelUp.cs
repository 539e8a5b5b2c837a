/*
 * Shows a reached level in a timed sequence and pays out its rewards once. OnOpened resets the
 * nodes and starts Celebrate, which ends by handing the rewards to the chest; the chest's closing
 * event then starts RevealRewards, which fills the grid. Payment does not depend on that sequence:
 * _uncollected holds the unpaid level, blocks closing, and is cleared by GrantRewards, whether
 * through the collect button or through the next opening.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Services.Rating;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Quests.Levels;

/// <summary>The level that was just completed, whose rewards are those of reaching the new one.</summary>
public sealed record LevelupPopupData : IPopupData
{
    public required DataLevel DataLevel { get; init; }
}

/// <summary>Celebrates a new level and hands out its rewards. It stays until they are collected.</summary>
public sealed partial class UILevelUp : Screen<LevelupPopupData>
{
    private const float IntroFadeSeconds = 2.5f, BeatSeconds = 1, ChestFadeSeconds = 0.7f, RevealSeconds = 0.1f;

    private DataLevel? _uncollected;

    /// <summary>
    /// Collect has to grant before it closes, since an unpaid level refuses to close.
    /// </summary>
    protected override bool CanClose => _uncollected is null;

    protected override void Initialize()
    {
        _collect.Clicked.Add(Collect);
        _chest.OnChestClosing += () => StartRoutine(RevealRewards());
    }

    protected override void OnOpened()
    {
        // A level can overtake one that is still on show; the server has granted both.
        GrantRewards();
        _uncollected = Data.DataLevel;
        SoundManager.Instance.MuteBGMLayer(this);
        SoundManager.Instance.PlaySpecialSound(SoundName.LevelUpIntro, IntroFadeSeconds);

        var level = GameManager.User.Level;
        _dialog.Title.Text = $"{"Level".Translate()} {level}";
        _rosette.Level = level;
        _title.Text = LevelRosette.TitleOf(level);
        _title.Scale = Vector2.Zero;
        _chest.Active = false;
        _grid.DestroyChildren();
        StartRoutine(Celebrate());
    }

    protected override void OnClosing()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.LevelUpClose);
        RatingPrompt.AskSoonIfDue();
    }

    private void Collect()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonSquare);
        GrantRewards();
        GameManager.SaveModule.SendFieldBulks();
        OnClickClose();
    }

    /// <summary>
    /// Clears the field before adding the rewards, so a second call, such as another click on the
    /// button, finds nothing to pay. It pays GetRewardData, not ShownRewards, which can leave out
    /// rewards and add announcements.
    /// </summary>
    private void GrantRewards()
    {
        if (_uncollected is { } level)
        {
            _uncollected = null;
            PlayerManager.Instance.AddRewards(level.GetRewardData());
        }
    }

    private IEnumerator<Wait> Celebrate()
    {
        yield return Wait.Seconds(BeatSeconds);
        _title.ScaleTo(1, BeatSeconds / 2, Ease.OutBack);
        _rosette.Punch();
        _fireworks.Play();
        yield return Wait.Seconds(BeatSeconds);
        _chest.ResetChest(Data.DataLevel.GetRewardData());
    }

    /// <summary>
    /// Adds all tiles transparent first, so the grid holds its full set before the first one shows.
    /// With 5 rewards TilesFor gives 3 columns of side 250; the first tile shows after 0.7 seconds
    /// and the last about 0.4 seconds later.
    /// </summary>
    private IEnumerator<Wait> RevealRewards()
    {
        yield return Wait.Seconds(ChestFadeSeconds);
        var rewards = Data.DataLevel.ShownRewards();
        (var side, _grid.Columns) = TilesFor(rewards.Count);
        var tiles = rewards.ConvertAll(_ => _grid.Add(new RewardEntry(side) { Alpha = 0 }));
        foreach (var (tile, reward) in tiles.Zip(rewards))
        {
            tile.Alpha = 1;
            tile.SetToReward(reward, playSound: false);
            SoundManager.Instance.PlayNormalSound(SoundName.LevelUpElement);
            yield return Wait.Seconds(RevealSeconds);
        }
    }
}
