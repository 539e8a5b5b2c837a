/*
 * Holds the guild's members, ranks and applications, answers what the player may do, and sends the
 * calls that change them. Rights are worked out locally from Guild.RankId and GuildRanks, so a
 * player who is not the leader has none until the ranks are loaded. Answers to member calls go
 * through SetMembers, and added or edited ranks through SendRank, which checks the name first.
 * Accepting an application or invitation ends in HandleConfirmApplication, which decides what must
 * be loaded again.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild;

// Applications and invitations, members and ranks.
public sealed partial class SubModule_Guild
{
    /// <summary>
    /// Goes to the rank fail events in place of the fault that CheckRankName found; the player is
    /// still shown the fault itself.
    /// </summary>
    public const string BadRankName = "name_check_failed";

    public event Action? OnApplicationsLoad, OnApplicationAdd;
    public event Action<GuildApplication, ApplicationState>? OnApplicationConfirm;
    public event Action<string>? OnApplicationsLoadFail, OnApplicationAddFail, OnApplicationConfirmFail;

    public event Action? OnLoadMember, OnRemoveMember, OnEditMember, OnIncreaseMemberSlots;
    public event Action<string>? OnLoadMemberFail, OnRemoveMemberFail, OnEditMemberFail, OnIncreaseMemberSlotsFail;

    public event Action? OnAddRank, OnEditRank, OnRemoveRank, OnIncreaseRankSlots;
    public event Action<List<GuildRank>>? OnRankLoad;
    public event Action<string>? OnAddRankFail, OnEditRankFail, OnRemoveRankFail, OnIncreaseRankSlotsFail, OnRankLoadFail;

    public List<GuildMember> GuildMembers { get; private set; } = [];
    public List<GuildRank> GuildRanks { get; private set; } = [];
    /// <summary>
    /// Null until an overview brings a rank marked as default; an overview without one keeps the
    /// former.
    /// </summary>
    public GuildRank? GuildRankDefault { get; private set; }

    /// <summary>The applications to the guild, and the invitations that it has sent.</summary>
    public List<GuildApplication> GuildApplications { get; private set; } = [];

    /// <summary>The player's own applications, and the invitations to them.</summary>
    public List<GuildApplication> UserGuildApplications { get; private set; } = [];

    /// <summary>
    /// Taken from FernDateTime when an overview or a list of applications arrives, not from the
    /// answer.
    /// </summary>
    public DateTime LastGuildApplicationUpdate { get; private set; }

    /// <summary>
    /// A guild record without a rank id marks the player as leader; with no guild held the pattern
    /// fails and this is false.
    /// </summary>
    public bool IsLeader => Guild is { RankId: null };

    /// <summary>
    /// The leader passes without a look at the ranks. For others a missing guild or an unknown rank
    /// gives null, which the comparison with true turns into a refusal.
    /// </summary>
    public bool HasRight(MemberRight right) => IsLeader || GetRank(Guild?.RankId)?.MemberRights.Contains(right) == true;

    /// <summary>Whether the player holds all that a rank has beyond the default one, and so may take it from its members.</summary>
    public bool MayDemote(GuildRank? rank) =>
        rank is null || GuildRankDefault is null || GuildRules.MayMove(HasRight, rank, GuildRankDefault);

    public GuildRank? GetRank(string? rankId) => GuildRanks.Find(rank => rank.Id == rankId);

    public GuildMember? GetGuildMember(string? userId) => GuildMembers.Find(member => member.UserId == userId);

    /// <summary>
    /// Gives the default DateTime, year 1, while the player is not in the loaded member list.
    /// </summary>
    public DateTime GetJoinDate() => GetGuildMember(User.Id)?.JoinDate ?? default;

    public void LoadApplications()
    {
        // Without the right nothing is sent and neither event fires, so callers such as the
        // notification handlers need no check of their own.
        if (HasRight(MemberRight.manage_applications))
        {
            Post(
                ApiCalls_Guild.GuildApplicationLoad, OwnId,
                answer =>
                {
                    GuildApplications = answer.Applications;
                    LastGuildApplicationUpdate = FernDateTime.UtcNow;
                    OnApplicationsLoad?.Invoke();
                },
                error => OnApplicationsLoadFail?.Invoke(error));
        }
    }

    /// <summary>With the player's own id it applies to the guild; with another's it invites them.</summary>
    public void AddApplication(GuildRecord guild, string userId) => Post(
        ApiCalls_Guild.GuildApplicationAdd, new(guild.Id, userId),
        application =>
        {
            // The answer's application is given the record that the caller already holds, so
            // listeners can read the guild from it.
            application.Guild = guild;
            // For an open guild neither list gets an entry. Otherwise a player with a guild has
            // sent an invitation, which belongs to the guild's list, and one without has applied,
            // which belongs to their own.
            if (guild.Application != ApplicationType.open)
            {
                (User.HasGuild ? GuildApplications : UserGuildApplications).Add(application);
            }

            OnApplicationAdd?.Invoke();
        },
        error => OnApplicationAddFail?.Invoke(error));

    /// <summary>
    /// The state travels as its enum name, such as "accept", so renaming a member changes what the
    /// server receives.
    /// </summary>
    public void ConfirmApplication(GuildApplication application, ApplicationState state) => Post(
        ApiCalls_Guild.GuildApplicationConfirm, new(application.Id, $"{state}"),
        _ => HandleConfirmApplication(application, state),
        error => OnApplicationConfirmFail?.Invoke(error));

    public void LoadMember() => Post(
        ApiCalls_Guild.GuildLoadMember, new(OwnGuild.Id),
        answer =>
        {
            SetMembers(answer.Members);
            OnLoadMember?.Invoke();
        },
        error => OnLoadMemberFail?.Invoke(error));

    public void RemoveMember(string userId) => Post(
        ApiCalls_Guild.GuildRemoveMember, new(OwnGuild.Id, userId),
        answer =>
        {
            SetMembers(answer.Members);
            // The answer carries only members, so the quest and its donors are fetched separately.
            ReloadQuest();
            OnRemoveMember?.Invoke();
        },
        error => OnRemoveMemberFail?.Invoke(error));

    /// <summary>
    /// The rank comes first and the member second; both are strings, so the compiler won't notice a
    /// swap.
    /// </summary>
    public void EditMember(string rankId, string userId) => Post(
        ApiCalls_Guild.GuildEditMember, new(rankId, userId, OwnGuild.Id),
        answer =>
        {
            SetMembers(answer.Members);
            OnEditMember?.Invoke();
        },
        error => OnEditMemberFail?.Invoke(error));

    /// <param name="price">For the statistics; the server charges the bank.</param>
    public void IncreaseGuildMemberSlots(int price) => Post(
        ApiCalls_Guild.GuildIncreaseMemberSlots, OwnId,
        answer =>
        {
            // The answer holds the new total, not the increase, so it is assigned and not added.
            // Without a guild both assignments are skipped.
            Guild?.AdditionalMemberSlots = answer.AdditionalMemberSlots;
            Guild?.Bank = answer.Bank;
            GameManager.GameStats.LoggingHandler.Log(
                1, price, CurrencyIds.Premium, LogAction.Guild, "IncreaseMember", $"{answer.AdditionalMemberSlots}");
            OnIncreaseMemberSlots?.Invoke();
        },
        error => OnIncreaseMemberSlotsFail?.Invoke(error));

    /// <summary>
    /// The lambdas look up the event when the answer arrives; passing the event itself would fix
    /// its subscribers at the time of the call.
    /// </summary>
    public void AddRank(GuildRank rank) => SendRank(
        ApiCalls_Guild.GuildRankAdd, new(rank.Name, rank.Icon, rank.Rights, OwnGuild.Id),
        () => OnAddRank?.Invoke(),
        error => OnAddRankFail?.Invoke(error));

    public void EditRank(GuildRank rank) => SendRank(
        ApiCalls_Guild.GuildRankEdit, new(rank.Name, rank.Icon, rank.Rights, OwnGuild.Id, rank.Id, rank.Default),
        () => OnEditRank?.Invoke(),
        error => OnEditRankFail?.Invoke(error));

    /// <summary>
    /// Unlike AddRank and EditRank this ignores the answer and leaves GuildRanks as it was.
    /// </summary>
    public void RemoveRank(string rankId, string newRankId) => Post(
        ApiCalls_Guild.GuildRankRemove, new(rankId, newRankId, OwnGuild.Id),
        _ => OnRemoveRank?.Invoke(),
        error => OnRemoveRankFail?.Invoke(error));

    public void IncreaseRankSlots() => Post(
        ApiCalls_Guild.GuildIncreaseRankSlots, OwnId,
        answer =>
        {
            Guild?.RankCount = answer.RankSlots;
            Guild?.Bank = answer.Bank;
            OnIncreaseRankSlots?.Invoke();
        },
        error => OnIncreaseRankSlotsFail?.Invoke(error));

    public void LoadGuildRanks(string guildId) => Post(
        ApiCalls_Guild.GuildRankLoad, new(guildId),
        answer =>
        {
            // Replaces the list that HasRight and GetRank search, whichever guild's id was passed.
            GuildRanks = answer.Ranks;
            OnRankLoad?.Invoke(answer.Ranks);
        },
        error => OnRankLoadFail?.Invoke(error));

    /// <summary>
    /// Swaps the list and the guild's count together, so that MemberCount matches the members held.
    /// </summary>
    private void SetMembers(List<GuildMember> members)
    {
        GuildMembers = members;
        Guild?.MemberCount = members.Count;
    }

    /// <summary>
    /// Runs only after the server has agreed. The entry is matched by id, since the list may have
    /// been loaded anew while the call ran. An accepted invitation means that the player has
    /// joined: their other requests are dropped and the whole guild is loaded. An accepted
    /// application brings the guild a new member, so only the members are loaded. Any other state
    /// just removes the entry.
    /// </summary>
    private void HandleConfirmApplication(GuildApplication application, ApplicationState state)
    {
        (application.IsGuildsTo(state) ? GuildApplications : UserGuildApplications).RemoveAll(other => other.Id == application.Id);
        if (state == ApplicationState.accept && application.IsInvitation)
        {
            UserGuildApplications.Clear();
            LoadGuildOverview();
        }
        else if (state == ApplicationState.accept)
        {
            LoadMember();
        }

        OnApplicationConfirm?.Invoke(application, state);
    }

    /// <summary>
    /// The constraint lets adding and editing share the name check, as both requests carry a Name.
    /// GuildRanks is set before done runs, so listeners see the new ranks.
    /// </summary>
    private void SendRank<TRequest>(Call<TRequest, GuildLoadRanks> call, TRequest request, Action done, Action<string> failed)
        where TRequest : GuildAddRankData
    {
        if (Passes(GuildRules.CheckRankName(request.Name), _ => failed(BadRankName)))
        {
            Post(
                call, request,
                answer =>
                {
                    GuildRanks = answer.Ranks;
                    done();
                },
                failed);
        }
    }
}
