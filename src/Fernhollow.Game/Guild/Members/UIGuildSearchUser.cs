/*
 * Searches for users by a phrase and lets the player invite them from the results. Send hands the
 * phrase to the save module, whose events bring back either the found users, drawn by
 * SetGuildSearchedUser, or a failure.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Parts;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Members;

/// <summary>Looks for players to invite.</summary>
public sealed class UIGuildSearchUser()
    : SearchScreen<UserEntry>("Header_Guild_Search_User", "Input_FindUser", "Guild_Search_User_Notice"), IMemberScreen
{
    protected override void Initialize()
    {
        base.Initialize();
        GameManager.SaveModule.OnSearchedUserReceived += found => ShowResults(found, (row, user) => row.SetGuildSearchedUser(user));
        GameManager.SaveModule.OnSearchedUserFailed += HandleSearchFail;
        // What a row offers depends on the guild's members and applications, so a change to either
        // has to refill the results.
        Guilds.OnApplicationAdd += this.WhileShown(RefillResults);
        Guilds.OnApplicationConfirm += (_, _) => this.WhileShown(RefillResults)();
        Guilds.OnLoadMember += this.WhileShown(RefillResults);
    }

    protected override void Send(string phrase) => GameManager.SaveModule.SearchUser(phrase, "guild");
}
