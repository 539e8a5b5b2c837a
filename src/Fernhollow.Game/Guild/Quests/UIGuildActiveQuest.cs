/*
 * Shows the guild's running quest and closes itself when there is none to show. SetView fills the
 * screen: the tabs, the guild events and the opening all lead to it, and it reads the current
 * state from Guilds and GuildManager instead of taking arguments. A second ticker renews the boost
 * line between those fills. The goal buttons lead on to UIGuildQuestDonation.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Quests;

/// <summary>The running quest: its story, and tabs for its goals, its rewards and its donors.</summary>
public sealed class UIGuildActiveQuest : Screen, IMemberScreen
{
    /// <summary>
    /// These must match the order in which Initialize adds the tabs, because SetView compares them
    /// with TabIndex.
    /// </summary>
    private const int GoalsTab = 0, RewardsTab = 1, DonorsTab = 2;

    private readonly Label _name = new(TextStyle.Heading), _story = new(TextStyle.Body), _boostTime = new(TextStyle.Strong);
    private readonly Pill _boost = new();
    private readonly ChangeTabSystem _tabs = new();
    private readonly Grid _goals = new() { Columns = 2, Spacing = Gap.Medium, AlignLastRow = true };
    private readonly EmptyMessage _blocker = new("guild_quest_blocker");
    private readonly RewardRow _rewards = new();
    private readonly Label _sharing = new(TextStyle.Hint, "Guild_Quest_Sharing");
    private readonly DonorList _donors = new();

    protected override Node Build() => new Dialog("Guild_Quest", DialogSize.Large)
    {
        new Split
        {
            new Section
            {
                new Row { new Spotlight(Landscape ? 420 : 220) { new Image(GuildArt("Quest")).Sized(Landscape ? 320 : 170) } },
                _name,
                _story,
                new Row { _boost.With(new Icon(IconSize.Tiny, KitArt.Clock), _boostTime.OneLine()) },
            },
            new Section
            {
                _tabs,
                new Panel(Plate.Well) { _goals, _blocker, _rewards, _sharing, _donors }.High(860),
            },
        },
    };

    protected override void Initialize()
    {
        // Guild events can come while the screen is not shown, so they go through this wrapper;
        // the tab entries call SetView directly.
        var refill = this.WhileShown(SetView);
        _tabs.AddTabEntry(SetView, "", "Guild_Quest_Goals".Translate());
        _tabs.AddTabEntry(SetView, "", "Guild_Quest_Rewards".Translate());
        _tabs.AddTabEntry(SetView, "", "Guild_Quest_Donator".Translate());
        Guilds.OnDonateGuildQuest += (_, _) => refill();
        Guilds.OnQuestNotification += refill;
        Guilds.OnLoadQuest += refill;
        Guilds.OnLoadMemberDonations += refill;
        Guilds.OnOverviewLoad += refill;
        Guilds.OnNotification += refill;
        Add(new SecondTicker(AsMember(ShowBoost)));
    }

    protected override void OnOpened()
    {
        GameManager.SaveModule.SendFieldBulks();
        // Nothing is filled here directly; selecting the tab is what leads to SetView.
        _tabs.SelectTabEntry(GoalsTab);
    }

    private void SetView()
    {
        // Past this check quest is unfinished and row is its config. A missing quest, a finished
        // one or an unknown ConfigId closes the screen, for instance when an event arrives after
        // the quest has ended.
        if (Guilds.GuildQuestInProgress is not { Finished: null } quest || GuildManager.GetGuildQuest(quest.ConfigId) is not { } row)
        {
            OnClickClose();
            return;
        }

        _name.Text = $"QuestDefaultName_{row.RandomQuestText}".Translate();
        _story.Text = $"QuestDefaultText_{row.RandomQuestText}".Translate();
        ShowBoost();

        var tab = _tabs.TabIndex;
        // The goals tab shows either the goals or the blocker, depending on QuestRuns.
        _goals.Active = tab == GoalsTab && GuildManager.QuestRuns;
        _blocker.Active = tab == GoalsTab && !GuildManager.QuestRuns;
        _rewards.Active = tab == RewardsTab;
        _sharing.Active = tab == RewardsTab;
        _donors.Active = tab == DonorsTab;
        // Buttons take their progress at construction, so they are dropped and built anew; without
        // this, each fill would add another set.
        _goals.DestroyChildren();
        foreach (var need in row.Needs().Select(NeededData.Of))
        {
            // A product without an entry in Progress counts as 0.
            _goals.Add(new ProductButtonGuildQuest(
                need, quest.Progress.GetValueOrDefault(need.NeededId),
                () => GameManager.OpenPopup<UIGuildQuestDonation>(new GuildQuestPopupData(quest, need))));
        }

        // The tiles show the share worked out for one participant, so they do not reflect a split
        // among several.
        _rewards.Show(row.Rewards(row.Share(participants: 1)).Select(RewardData.Of));
        _donors.Show(Guilds.GuildMembersDonation.Select(donor => (donor.UserId, donor.DonationValue)));
    }

    private void ShowBoost()
    {
        // The level is looked up for the present moment, so a tick after the boost has run out can
        // hide the pill without a refill.
        var boost = GuildManager.GetGuildQuestBoost(OwnGuild.BoostLevel(FernDateTime.UtcNow));
        _boost.Active = boost is not null;
        if (boost is not null && OwnGuild.QuestBoost is { End: var end })
        {
            _boostTime.Text = $"{TimeHelper.GetTimeString(TimeType.DHMS, end)} +{boost.BoostPercentage}%";
        }
    }
}
