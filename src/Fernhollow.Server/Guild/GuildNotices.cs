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
            if (name is GuildEvents.BankChanged || OnlyAnnounces(name))
            {
                // The newest says it all, and a busy chat must not crowd anything out of the inbox.
                player.ForgetGuildEvents(waiting => waiting == name);
            }

            player.Notify(TypeOf(name), notification, about);
        }

        internal void ForgetGuildEvents(Func<string, bool> hasName)
        {
            foreach (var entry in player.Inbox.Select(entry => entry.ToObject<BaseNotification>()))
            {
                if (entry is { Name: { } name } && entry.Type == TypeOf(name) && hasName(name))
                {
                    player.Acknowledge(entry.Id);
                }
            }
        }
    }

    /// <summary>Whether a load of the overview shows the event's effect, so that hearing of it later would turn time back.</summary>
    internal static bool IsInOverview(string name) =>
        !OnlyAnnounces(name) && name is not (GuildEvents.QuestReward or GuildEvents.GiftReceived);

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
