/*
 * Plays the chest of a finished quest and pays out its rewards. OnOpened works out the rewards and
 * starts the title, then the chest; when the chest closes, the tiles appear, and Collect pays. The
 * unpaid rewards live in _uncollected, which also decides whether the screen may close.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Quests;

/// <summary>A finished quest, and the player's share of its currencies.</summary>
public sealed record GuildRewardPopupData(int QuestId, Dictionary<int, int> Share) : IPopupData;

/// <summary>The chest of a finished quest. It stays until the rewards are collected.</summary>
public sealed class UIGuildRewards : Screen<GuildRewardPopupData>
{
    private const float IntroFadeSeconds = 2.5f, BeatSeconds = 1, ChestFadeSeconds = 0.7f;

    private readonly Label _title = new(TextStyle.Heading), _repeated = new(TextStyle.Hint, "Guild_Rewards_Repeated");
    private readonly ChestAnimation _chest = new(420);
    private readonly RewardRow _tiles = new();
    private readonly TextButton _collect = new("Button_LevelUp");
    /// <summary>
    /// Rewards worked out but not yet paid. Code that pays them must empty or replace the list, or
    /// they would be paid twice.
    /// </summary>
    private List<RewardData> _uncollected = [];

    /// <summary>
    /// A quest without rewards leaves the list empty, so the screen can then be closed from the
    /// start.
    /// </summary>
    protected override bool CanClose => _uncollected is [];

    protected override Node Build() => new Dialog("Guild_Rewards", DialogSize.Small).WithRibbon(Palette.Gold).WithoutCloseButton().With(
        _title,
        new Panel(Plate.Well) { _tiles, _chest.IgnoreLayout().At(Anchor.Bottom) }.High(680),
        _repeated,
        new ButtonRow { _collect });

    protected override void Initialize()
    {
        _collect.Clicked.Add(Collect);
        _chest.OnChestClosing += () =>
            After(Wait.Seconds(ChestFadeSeconds), () => _tiles.Show(_uncollected, useAnimation: true, playSound: true));
    }

    protected override void OnOpened()
    {
        // A chest that was pushed aside by another screen has been paid all the same.
        PlayerManager.Instance.AddRewards(_uncollected);
        var quest = GuildManager.GetGuildQuest(Data.QuestId) ?? new();
        // Replaced after the old list was paid above; the other order would lose those rewards.
        _uncollected = quest.Rewards(Data.Share).ConvertAll(RewardData.Of);
        _title.Text = quest.RandomQuestText is { } number ? $"Guild_Quest_Random_Name_{number}".Translate() : "";
        _title.Scale = Vector2.Zero;
        _chest.Active = false;
        // A share without entries holds no currencies for the player, which brings up the hint.
        _repeated.Active = Data.Share.Count == 0;
        _tiles.DestroyChildren();
        SoundManager.Instance.MuteBGMLayer(this);
        SoundManager.Instance.PlaySpecialSound(SoundName.LevelUpIntro, IntroFadeSeconds);
        _title.ScaleTo(1, BeatSeconds / 2, Ease.OutBack);
        // The title takes 0.5 seconds to grow, so the chest follows half a second after it is
        // done.
        After(Wait.Seconds(BeatSeconds), () => _chest.ResetChest(_uncollected));
    }

    protected override void OnClosing() => SoundManager.Instance.PlayNormalSound(SoundName.LevelUpClose);

    private void Collect()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonSquare);
        PlayerManager.Instance.AddRewards(_uncollected);
        // Emptied before OnClickClose, because CanClose is false while anything is left in it.
        _uncollected = [];
        GameManager.SaveModule.SendFieldBulks();
        OnClickClose();

        // The game may have heard of the guild's part already, so the server's record settles it.
        AsMember(Guilds.LoadUserGuild)();
    }
}
