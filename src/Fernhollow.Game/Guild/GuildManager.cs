/*
 * Turns the wishes of the guild's screens into popups whose callbacks call the sub-module. What
 * cannot be undone goes through Ask, which wraps the call in Await, so that an overlay covers the
 * screen until the save module is idle. Initialize listens for the sub-module's events and reacts
 * to them: it closes member screens after the guild is gone, reloads after a rank is removed, and
 * shows quest rewards.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Guild.Management;
using Fernhollow.Game.Guild.Members;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Guild.Talk;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild;

/// <summary>Stands between the guild's screens and its sub-module: it asks before what cannot be undone, and opens the editors.</summary>
public sealed partial class GuildManager : SaveLoadManager<GuildManager>
{
    private const string UsualBackground = "#ffebcc";

    private static SubModule_Guild Guilds => SubModule_Guild.Instance;

    /// <summary>
    /// An id that is not in the config gets the usual colour.
    /// </summary>
    public static string GetBackgroundColorString(int id) =>
        ConfigManager.Config.GuildBackgrounds.GetValueOrDefault(id)?.Color ?? UsualBackground;

    public static void OpenLeaveGuildPopup() =>
        Ask("Header_LeaveGuildPopup", "Description_LeaveGuildPopup", "Button_LeaveGuildPopUp", Guilds.OwnGuild.Name, Guilds.LeaveGuild);

    public static void OpenDeleteGuildPopup() =>
        Ask("Header_DeleteGuildPopup", "Description_DeleteGuildPopup", "Button_DeleteGuildPopUp", Guilds.OwnGuild.Name, Guilds.DeleteGuild);

    public static void OpenRemoveMember(string userName, string userId) => AskToRemove(userName, () => Guilds.RemoveMember(userId));

    /// <summary>
    /// The members of the removed rank need another one, hence newRankId. The name is only for the
    /// question, and may be null if the rank is not found.
    /// </summary>
    public static void OpenRemoveRank(string rankId, string newRankId) =>
        AskToRemove(Guilds.GetRank(rankId)?.Name, () => Guilds.RemoveRank(rankId, newRankId));

    /// <summary>
    /// Saving a text needs no question, so the callback goes to Await directly and not through Ask.
    /// </summary>
    public static void OpenGuildDescritpion() => GameManager.OpenPopup<UIGuildEditStrings>(
        new GuildEditPopupData(text => Await(() => Guilds.EditGuildDescription(text)), Guilds.OwnGuild.Description, IsLong: true));

    public static void OpenEditMember(GuildMember member) => GameManager.OpenPopup<UIGuildRankChange>(new GuildEditMemberPopupData(member));

    public static void OpenEditRanks(GuildRank rank) =>
        GameManager.OpenPopup<UIGuildEditRank>(new GuildEditRankPopupData(rank, IsNew: false));

    /// <summary>
    /// The rank edited here is a new object with starting values, not one of the guild's own; IsNew
    /// tells the editor so.
    /// </summary>
    public static void OpenAddRank() =>
        GameManager.OpenPopup<UIGuildEditRank>(new GuildEditRankPopupData(new GuildRank { Name = "new_rank", Icon = 3 }, IsNew: true));

    public static void OpenChat() => GameManager.OpenPopup<UIGuildChat>(new GuildChatPopupData(Guilds.OwnGuild.Name, Guilds.OwnGuild.Logo));

    /// <summary>Asks before a call is posted.</summary>
    public static void Ask(string header, string description, string accept, string? name, Action post, string decline = "Button_Cancel") =>
        GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
        {
            HeaderTranslationTag = header,
            DescriptionTranslationTag = description,
            AcceptTranslationTag = accept,
            DeclineTranslationTag = decline,
            UserName = name,
            AcceptAction = GuildViews.AsMember(() => Await(post)),
            CloseOnAccept = true,
            CloseOnDecline = true,
        });

    /// <summary>Posts a call behind the please-wait overlay, which goes once the server has answered, whatever it says.</summary>
    public static void Await(Action post)
    {
        // The order matters: the overlay must be up before the call, and the wait must begin after
        // it, since an idle save module would otherwise end the wait at once.
        FernLoadingService.Instance.ShowLoading(waitForLoading: false);
        post();
        Instance.After(Wait.Until(() => GameManager.SaveModule.IsIdle), FernLoadingService.Instance.HideLoading);
    }

    public override void Initialize()
    {
        // Leaving and deleting end the same way for this player, so both share one handler.
        Guilds.OnLeaveGuild += HandleLeaveGuild;
        Guilds.OnDeleteGuild += HandleLeaveGuild;
        Guilds.OnRemoveRank += HandleRemoveRank;
        Guilds.OnCollectGuildQuestReward += (questId, share) => OpenQuestRewardPopup(new(questId, share));
    }

    /// <summary>
    /// Members and ranks are asked about with the same three texts; only the name and the call
    /// differ.
    /// </summary>
    private static void AskToRemove(string? name, Action remove) =>
        Ask("Header_RemoveGuildMemberPopup", "Description_RemoveGuildMemberPopup", "Button_RemoveGuildMemberPopUp", name, remove);

    /// <summary>
    /// Removing a rank also changes the rank of those who held it, so the members are loaded again
    /// along with the ranks.
    /// </summary>
    private static void HandleRemoveRank()
    {
        Guilds.LoadGuildRanks(Guilds.OwnGuild.Id);
        Guilds.LoadMember();
    }

    private void HandleLeaveGuild() => StartRoutine(CloseMemberScreens());

    // One that awaits an answer refuses to close until it has come.
    private static IEnumerator<Wait> CloseMemberScreens()
    {
        // Tries again each frame until no member screen is left, or until the player has a guild
        // again, whose screens must stay. ToList takes a snapshot, so closing screens cannot
        // disturb the list being walked.
        while (Guilds.Guild is null && GameManager.PopUpModule.OpenedPopups.Where(popup => popup is IMemberScreen).ToList() is [_, ..] open)
        {
            open.ForEach(screen => screen.OnClickClose());
            yield return Wait.Frame;
        }
    }
}
