using Fernhollow.Model.Guild;

namespace Fernhollow.Server.Guild;

/// <summary>The guild's notifications in one player's inbox.</summary>
public static class GuildNotices
{
    extension(Player player)
    {
        public void TellOfGuild(GuildBaseNotification notification, Player? about = null)
        {
            var name = notification.Name;
            if (name is GuildEvents.NewChatMessage or GuildEvents.NewNews && player.WillHearOf(TypeOf(name), name))
            {
                return;
            }

            if (name is GuildEvents.BankChanged or GuildEvents.MaxMemberIncrease || OnlyAnnounces(name))
            {
                // The newest says it all, and a busy chat must not crowd anything out of the inbox.
                player.Retract(TypeOf(name), name);
            }

            player.Notify(TypeOf(name), notification, about);
        }

        internal bool HasYetToHear(string name) => player.WaitingEvents.Contains((TypeOf(name), name));

        internal void ForgetGuildEvents(Func<string, bool> hasName)
        {
            foreach (var (type, name) in player.WaitingEvents.Where(waiting => waiting.Type == TypeOf(waiting.Name) && hasName(waiting.Name)))
            {
                player.Retract(type, name);
            }
        }
    }

    /// <summary>Whether a load of the overview shows the event's effect, so that hearing of it later would turn time back.</summary>
    internal static bool IsInOverview(string name) => !OnlyAnnounces(name) && !IsPersonal(name);

    /// <summary>Whether the event concerns what the player owns, in whichever guild they are by now.</summary>
    internal static bool IsPersonal(string name) =>
        name is GuildEvents.QuestReward or GuildEvents.GiftReceived or GuildEvents.BoosterReturned;

    private static bool OnlyAnnounces(string? name) =>
        name is GuildEvents.NewChatMessage or GuildEvents.NewNews or GuildEvents.NewInvitation or GuildEvents.BoosterReturned;

    private static string TypeOf(string? name) => name switch
    {
        GuildEvents.NewChatMessage => "guildchat",
        GuildEvents.BankChanged => "guildbank",
        GuildEvents.QuestBoostBought => "questboost",
        GuildEvents.QuestDonation or GuildEvents.QuestEnd or GuildEvents.QuestReward => "guildquest",
        _ => "guild",
    };
}
