/*
 * Runs the guild's home screen. Initialize wires the buttons and subscribes to the guild's events,
 * nearly all of which lead to SetView, the one place where the view is filled and tiles are shown
 * or hidden by the player's rights. OnOpened fills it as well, sets the mark for applications and
 * asks for a waiting contest reward. Opening the contest takes a round trip, during which the
 * screen awaits an answer.
 */
using Fernhollow.Game.Community.People.Highscores;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Bank;
using Fernhollow.Game.Guild.Board;
using Fernhollow.Game.Guild.Joining;
using Fernhollow.Game.Guild.Management;
using Fernhollow.Game.Guild.Members;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Guild.Talk;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Home;

/// <summary>A member's home screen: the guild's card, its quest and contest, and the ways that their rank opens.</summary>
public sealed partial class UIGuildOverview : Screen, IMemberScreen
{
    protected override void Initialize()
    {
        _editDescription.Clicked.Add(GuildManager.OpenGuildDescritpion);
        _members.Clicked.Add(() => GameManager.OpenPopup<UIGuildMember>());
        _chat.Clicked.Add(GuildManager.OpenChat);
        _news.Clicked.Add(() => GameManager.OpenPopup<UIGuildNews>());
        _applications.Clicked.Add(() => GameManager.OpenPopup<UIGuildGuildApplications>());
        _bank.Clicked.Add(() => GameManager.OpenPopup<UIGuildBankOverview>());
        _achievements.Clicked.Add(() => GameManager.OpenPopup<UIGuildShowcase>());
        _management.Clicked.Add(OpenManagement);
        // Leadership is checked at the click, so the popup fits the player's role even if it
        // changed since the caption was set.
        _leave.Clicked.Add(() => (Guilds.IsLeader ? GuildManager.OpenDeleteGuildPopup : (Action)GuildManager.OpenLeaveGuildPopup)());
        _quest.Button.Clicked.Add(() => GuildManager.OpenQuestPopup(this));
        _contest.Button.Clicked.Add(OpenGuildContest);
        _contest.Highscore.Clicked.Add(() => UIHighscores.OpenHighscores(HighscoreType.Active_GuildContest));
        // The callback in OpenGuildContest ends the wait only on success; a failed load has to end
        // it here.
        Guilds.OnGuildContestOverviewFail += StopAwaiting;

        // One wrapped SetView serves all these events, and the lambdas drop the arguments it has
        // no use for. Changes that come while the screen is not shown are caught up by OnOpened.
        var refill = this.WhileShown(SetView);
        Guilds.OnEditGuild += refill;
        Guilds.OnNotification += refill;
        Guilds.OnRankNotification += refill;
        Guilds.OnLoadMember += refill;
        Guilds.OnRemoveMember += refill;
        Guilds.OnIncreaseMemberSlots += refill;
        Guilds.OnBuyQuestBoost += refill;
        Guilds.OnQuestNotification += refill;
        Guilds.OnLoadQuest += refill;
        Guilds.OnOverviewLoad += refill;
        Guilds.OnDonateGuildQuest += (_, _) => refill();
        SubModule_Premium.Instance.OnBuy += (_, _, _) => refill();
        Guilds.OnLoadUserGuild += _ => refill();
        Guilds.OnNewsNotification += () => _news.Mark.Show();
        Guilds.OnChatNotification += () => MarkUnlessSeen<UIGuildChat>(_chat);
        Guilds.OnApplicationNotification += () => MarkUnlessSeen<UIGuildGuildApplications>(_applications);
        Guilds.OnLeaveGuild += HandleLeaveGuild;
    }

    protected override void OnOpened()
    {
        SetView();
        // Invitations sit in the same list but do not count here. The mark is assigned and not
        // just shown, so it goes away once no application is left.
        _applications.Mark.Active = Guilds.GuildApplications.Exists(application => !application.IsInvitation);
        GuildManager.CheckForContestRewards();
    }

    // These rooms refill themselves while they are open.
    private static void MarkUnlessSeen<TRoom>(Tile tile)
        where TRoom : Screen
    {
        if (!GameManager.PopUpModule.IsPopupActive<TRoom>())
        {
            tile.Mark.Show();
        }
    }

    private void SetView()
    {
        _card.SetGuild(OwnGuild, GuildButtonType.Static);
        _description.Text = OwnGuild.Description;
        _leave.Caption.Text = (Guilds.IsLeader ? "Guild_Delete" : "Guild_Leave").Translate();
        _editDescription.Active = Guilds.HasRight(MemberRight.edit_guild);
        _applications.Active = Guilds.HasRight(MemberRight.manage_applications);
        _chat.Active = Guilds.HasRight(MemberRight.use_guildchat);
        // Either right is enough, the same pair that OpenManagement checks.
        _management.Active = Guilds.HasRight(MemberRight.edit_guild) || Guilds.HasRight(MemberRight.manage_ranks);
        _quest.SetView();
        // This also refreshes CurrentGuildContest, which OpenGuildContest reads on a click.
        _contest.SetGuildContestFields();
    }

    private void OpenGuildContest()
    {
        if (GuildManager.Instance.CurrentGuildContest is { } contest)
        {
            // The wait starts before the load and ends in its callback or through
            // OnGuildContestOverviewFail.
            AwaitAnswer();
            Guilds.LoadGuildContestOverview(contest.Id, () =>
            {
                StopAwaiting();
                // WhileShown returns an action, which is called at once: the player may have left
                // the screen before the answer came, and then no popup should appear.
                this.WhileShown(() => GameManager.OpenPopup<UIGuildContestOverview>(new GuildContestOverviewPopupData(contest.Id)))();
            });
        }
    }

    // A rank's rights change without an event, so the button may still show.
    private void OpenManagement()
    {
        // The tile's own check runs only when edit_guild is missing, so a player with that right
        // is let in without needing manage_ranks.
        if (Guilds.HasRight(MemberRight.edit_guild) || _management.CheckRight(MemberRight.manage_ranks))
        {
            GameManager.OpenPopup<UIGuildManagement>();
        }
    }

    private void HandleLeaveGuild()
    {
        // Only a visible screen leads on to UIGuildless; otherwise leaving would bring up a popup
        // over whatever the player is doing.
        if (ActiveInScene)
        {
            GameManager.OpenPopup<UIGuildless>(closeOthers: true);
        }
    }
}
