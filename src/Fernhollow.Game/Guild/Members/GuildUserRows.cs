/*
 * Turns a user row into a guild member, a donor, an application or a search result, with buttons
 * that fit the player's rights. Each way puts the person on the row first and adds the buttons
 * after. Members and donors end in Finish, which sets the badges and locks the player's own row. A
 * search result is handed on to the member or application layout if the guild's lists already hold
 * that user. Answers and invitations go through Ask, which builds its text keys from the name of
 * the answer.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Members;

/// <summary>The ways in which the guild's lists show a player.</summary>
public static class GuildUserRows
{
    extension(UserEntry row)
    {
        /// <summary>With the buttons that the player's own rank allows.</summary>
        /// <remarks>Nobody is offered to change or remove the leader, or whoever has rights that they lack.</remarks>
        public void SetToGuildMember(GuildMember member)
        {
            row.Show(new Person(member.UserId, member.UserData));
            // No rank id marks the leader. An id that matches no known rank leaves the second line
            // empty.
            row.ShowSecondLine(
                member.RankId is null ? "guildLeader_rankName".Translate() : Guilds.GetRank(member.RankId)?.ShownName ?? "");
            if (member.LastLogin is { } login)
            {
                row.ShowLastActive("guildmember_last_active".Translate().Replace("{date}", TimeHelper.GetLocalText(login, "d")));
            }

            row.AddChatButton();
            if (member.RankId is not null)
            {
                AddLeadersButtons(row, member);
            }

            // Comes last, so that the lock on the player's own row covers the buttons added above.
            Finish(row, member);
        }

        /// <summary>A member with what they have given.</summary>
        public void ShowDonor(GuildMember member, string amount, Sprite? icon = null)
        {
            row.Show(new Person(member.UserId, member.UserData)).ShowSecondLine(amount, icon);
            row.AddChatButton();
            Finish(row, member);
        }

        public void SetGuildApplication(GuildApplication application)
        {
            row.Show(new Person(application.UserId, application.UserData)).AddChatButton();
            // Without this right the row keeps the person and the chat button, but offers no
            // answer.
            if (!Guilds.HasRight(MemberRight.manage_applications))
            {
                return;
            }

            // An invitation came from the guild itself, so it can only be taken back. An
            // application came from the user, so it is accepted or declined.
            if (application.IsInvitation)
            {
                row.AddButton("Guild_Guild_Application_Revoke", "icon_undo", Answer(ApplicationState.revoke));
            }
            else
            {
                row.AddButton("Guild_Guild_Application_Confirm", "icon_haken", Answer(ApplicationState.accept));
                row.AddButton("Guild_Guild_Application_Decline", "icon_x", Answer(ApplicationState.decline));
            }

            // The state's name becomes part of the text keys: accept asks for
            // "popup_guild_guild_application_accept_header". Renaming a state therefore needs new
            // keys too.
            Action Answer(ApplicationState state) =>
                () => Ask($"{state}", row.UserName, () => Guilds.ConfirmApplication(application, state));
        }

        public void SetGuildSearchedUser(SearchedUser user)
        {
            // Taken in from this very list.
            if (Guilds.GetGuildMember(user.Id) is { } member)
            {
                row.SetToGuildMember(member);
                return;
            }

            // A request that is already pending, in either direction, takes the place of the
            // invite button.
            if (Guilds.GuildApplications.Find(request => request.UserId == user.Id) is { } request)
            {
                row.SetGuildApplication(request);
                // Search results mix both directions, so the second line tells who is waiting for
                // whom.
                row.ShowSecondLine((request.IsInvitation ? "Guild_Request_Waiting" : "Guild_Request_Received").Translate());
                return;
            }

            row.Show(new Person(user.Id, user.UserData)).AddChatButton();
            row.AddButton(
                "Guild_Guild_Application_Send", "icon_friend_visit",
                () => Ask("send", row.UserName, () => Guilds.AddApplication(OwnGuild, user.Id)));
        }
    }

    private static void AddLeadersButtons(UserEntry row, GuildMember member)
    {
        // Editing and removing each need two things: a member whose rank the player may demote,
        // and the player's own right to the deed.
        var isWithinReach = Guilds.MayDemote(Guilds.GetRank(member.RankId));
        if (isWithinReach && Guilds.HasRight(MemberRight.manage_members))
        {
            row.AddButton("Button_EditMember", "icon_stift", () => GuildManager.OpenEditMember(member));
        }

        if (isWithinReach && Guilds.HasRight(MemberRight.remove_member))
        {
            row.AddButton("Button_RemoveMember", "icon_block", () => GuildManager.OpenRemoveMember(row.UserName, member.UserId));
        }

        // Handing over the leadership depends on being the leader alone, not on the reach or
        // rights checked above.
        if (Guilds.IsLeader)
        {
            row.AddButton("Button_EditLeader", "icon_stern", () => GuildManager.Ask(
                "Edit_Guildleader", "Edit_Guildleader_Description", "yes",
                row.UserName, () => Guilds.EditGuildLeader(member.UserId), "no"));
        }
    }

    private static void Finish(UserEntry row, GuildMember member)
    {
        row.ShowBadges(member.GuildBadges ?? []);
        // On their own row the player can use no button, not even the chat.
        if (member.UserId == GameManager.User.Id)
        {
            row.DisableAllButtons();
        }
    }

    private static void Ask(string question, string name, Action post) => GuildManager.Ask(
        $"popup_guild_guild_application_{question}_header", $"popup_guild_guild_application_{question}_description",
        $"popup_guild_guild_application_{question}_accept", name, post, $"popup_guild_guild_application_{question}_decline");
}
