/*
 * Turns guild notifications into changes of the local copy, or into a fresh load where the
 * notification tells too little. HandleGuildNotification first deals with what concerns the player
 * with or without a guild, then passes the rest to Apply if a guild is held. Apply picks a case by
 * name and, where needed, by whether the news is about the player. Handled ids go to the
 * notification batch, except that a quest reward's id waits for its collection to succeed.
 */
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Board;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild;

// What others do to the guild, as the poll tells it.
public sealed partial class SubModule_Guild
{
    /// <summary>The guild itself has changed: its members, slots, leader, boost or look.</summary>
    public event Action? OnNotification;

    public event Action? OnApplicationNotification, OnNewsNotification, OnChatNotification, OnRankNotification, OnBankNotification;

    private void HandleGuildNotification(GuildBaseNotification notification)
    {
        // Shares, gifts and helpers are the player's own, also when they have left the guild since.
        if (notification is { Name: GuildEvents.QuestReward, QuestId: { } questId })
        {
            // Returns early because CollectQuestReward adds the id to the batch itself, once the
            // server has answered; after a failure it is not added.
            CollectQuestReward(questId, notification.Id, notification.GuildId);
            return;
        }

        if (notification is { Name: GuildEvents.GiftReceived, Currencies: { } gift })
        {
            // One booking for each currency: a gift of { 1: 50, 2: 3 } makes two calls.
            gift.ToList().ForEach(part => Backend.SubModulePlayer.AddCurrency(part.Key, part.Value));
        }
        else if (notification.Name == GuildEvents.BoosterReturned)
        {
            BoosterKind.LoadRosters();
        }
        else if (notification.Name == GuildEvents.ApplicationAccepted)
        {
            // Tested before the held guild, since a player who was just accepted usually holds
            // none; the overview fills it in.
            LoadGuildOverview();
            OnNotification?.Invoke();
        }
        else if (Guild is { } guild)
        {
            Apply(notification, guild);
        }
        else if (notification.Name
            is GuildEvents.NewInvitation or GuildEvents.ApplicationDeclined or GuildEvents.InvitationRevoked or GuildEvents.Deleted)
        {
            // Reached only without a guild, so the news is about the player's own requests. With a
            // guild the same names go to Apply.
            LoadUserRequests();
        }

        // Also reached by names that no branch knows.
        SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
    }

    private void Apply(GuildBaseNotification told, GuildRecord guild)
    {
        switch (told.Name)
        {
            // The player's own joining matches no case and changes nothing here.
            case GuildEvents.MemberJoined when told.MemberId != User.Id:
                AddMember(told, guild);
                break;
            // Must stand before the unguarded MemberLeft, which would otherwise treat the player's
            // own leaving as another member's.
            case GuildEvents.MemberLeft when told.MemberId == User.Id:
                HandleLeaveGuild();
                break;
            case GuildEvents.MemberLeft:
                DropMember(told.MemberId);
                break;
            case GuildEvents.MemberRankEdited:
                // The player's rank is held twice, on the guild record, where HasRight reads it,
                // and in the member list, so both are set.
                guild.RankId = told.MemberId == User.Id ? told.RankId : guild.RankId;
                GetGuildMember(told.MemberId)?.RankId = told.RankId;
                OnRankNotification?.Invoke();
                break;
            // A rank already known is skipped, so repeated word doesn't add it twice.
            case GuildEvents.RankCreated when told.RankId is { } id && GetRank(id) is null:
                GuildRanks.Add(new() { Id = id, Name = told.RankName ?? "", Icon = told.Icon, Rights = [.. told.Rights ?? []] });
                break;
            // A missing name keeps the old one, but missing rights leave the rank with none.
            case GuildEvents.RankEdited when GetRank(told.RankId) is { } rank:
                (rank.Name, rank.Rights) = (told.RankName ?? rank.Name, [.. told.Rights ?? []]);
                break;
            case GuildEvents.Edit or GuildEvents.BuyEdit:
                ApplyEdit(told, guild);
                break;
            case GuildEvents.MaxMemberIncrease:
                guild.AdditionalMemberSlots = told.NewSize;
                OnNotification?.Invoke();
                OnBankNotification?.Invoke();
                break;
            case GuildEvents.BankChanged:
                guild.Bank = told.Bank ?? [];
                OnBankNotification?.Invoke();
                break;
            case GuildEvents.QuestBoostBought:
                guild.QuestBoost = new(told.Level, told.End);
                OnNotification?.Invoke();
                break;
            case GuildEvents.QuestDonation when IsOfRunningQuest(told):
                ApplyDonation(told);
                break;
            case GuildEvents.QuestEnd:
                // Not guarded like the donation, because ApplyQuestEnd loads the guild whichever
                // quest has ended.
                ApplyQuestEnd(told);
                break;
            case GuildEvents.ContestEnd:
                LoadGuildOverview();
                break;
            case GuildEvents.NewNews:
                LoadNewsfeed();
                OnNewsNotification?.Invoke();
                break;
            // Without the chat right the news is passed over: no load and no event.
            case GuildEvents.NewChatMessage when HasRight(MemberRight.use_guildchat):
                LoadGuildChat();
                OnChatNotification?.Invoke();
                break;
            case GuildEvents.NewInvitation:
                LoadApplications();
                OnApplicationNotification?.Invoke();
                break;
            case GuildEvents.ApplicationDeclined or GuildEvents.InvitationRevoked:
                LoadApplications();
                break;
        }
    }

    private void AddMember(GuildBaseNotification told, GuildRecord guild)
    {
        // The member may already be listed, for instance after a load that followed an accepted
        // application.
        if (told is { MemberId: { } id, MemberData: { } face } && GetGuildMember(id) is null)
        {
            // A provisional entry with the default rank and the present time, shown until
            // LoadMember replaces the list.
            GuildMembers.Add(new() { UserId = id, UserData = face, JoinDate = FernDateTime.UtcNow, RankId = GuildRankDefault?.Id });
            guild.MemberCount = GuildMembers.Count;

            // The word of it holds neither badges nor last login.
            LoadMember();
        }

        OnNotification?.Invoke();
    }

    private void DropMember(string? userId)
    {
        if (GetGuildMember(userId) is { } member)
        {
            LoadMemberDonations();
            // FindAll builds a new list, so code still walking the old one is not disturbed.
            SetMembers(GuildMembers.FindAll(other => other != member));
        }

        OnNotification?.Invoke();
    }

    private void ApplyEdit(GuildBaseNotification told, GuildRecord guild)
    {
        // Null means unchanged: word with only a new name leaves the other four as they are. An
        // empty string is not null and does replace the old value.
        guild.Application = told.Applications ?? guild.Application;
        guild.Description = told.Description ?? guild.Description;
        guild.Name = told.GuildName ?? guild.Name;
        guild.Tag = told.Tag ?? guild.Tag;
        guild.Logo = told.Logo ?? guild.Logo;
        // A null rank id is what makes IsLeader true, so the player's is cleared when they take
        // over.
        if (told.Leader is { } leader)
        {
            (guild.LeaderId, guild.RankId) = (leader, leader == User.Id ? null : guild.RankId);
            LoadMember();
        }

        OnNotification?.Invoke();
    }
}
