using Fernhollow.Model.Guild;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Guild;

/// <summary>What guilds have paid a player. It goes with them, so that changing guilds earns nothing twice.</summary>
public sealed class GuildEarnings : IPlayerState
{
    public static string Key => "guild";

    public HashSet<int> RewardedQuests { get; init; } = [];

    /// <summary>The currencies that wait to be collected, by quest.</summary>
    public Dictionary<int, Dictionary<int, int>> Shares { get; init; } = [];

    public int? RewardedContest { get; set; }

    /// <summary>The donation that may still be doubled or tripled, and the quest that it went to.</summary>
    public GuildDonateQuestData? LastDonation { get; set; }

    public int LastDonationQuest { get; set; }

    internal void SetAside(int questId, Dictionary<int, int> share) => Shares.TryAdd(questId, RewardedQuests.Add(questId) ? share : []);
}
