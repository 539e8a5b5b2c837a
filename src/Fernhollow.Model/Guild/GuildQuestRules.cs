using Fernhollow.Model.Core;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Model.Guild;

/// <summary>What a guild quest asks and gives, and who may work on it.</summary>
public static class GuildQuestRules
{
    /// <summary>The kind of item that quests take.</summary>
    public const string Products = "products";

    public const int DoublePrice = 1, TriplePrice = 5;

    private const int FewestMembers = 3;

    extension(DataGuildQuests quest)
    {
        public List<NeedItem> Needs() =>
            [.. quest.Products.Zip(quest.ProductsAmount, (product, amount) => new NeedItem(NeededType.Product, product, amount))];

        /// <summary>The currencies that each of so many donors gets.</summary>
        public Dictionary<int, int> Share(int participants) =>
            quest.RewardCurrencies.Zip(quest.RewardCurrenciesAmount).ToDictionary(pay => pay.First, pay => pay.Second / participants);

        /// <summary>What goes to the guild itself.</summary>
        public List<RewardItem> GuildRewards() =>
        [
            .. new RewardItem[]
            {
                new(RewardType.GuildPoints, CurrencyIds.GuildPoints, quest.RewardGuildExperience ?? 0),
                new(RewardType.GuildMemberSlots, CurrencyIds.GuildMemberSlots, quest.RewardGuildMemberSlots ?? 0),
            }.Where(reward => reward.Amount > 0),
        ];

        public List<RewardItem> Rewards(Dictionary<int, int> share) =>
            [.. share.Select(pay => new RewardItem(RewardType.Currency, pay.Key, pay.Value)), .. quest.GuildRewards()];

        public GuildQuestData Begin(DateTime now) =>
            new() { ConfigId = quest.Id, Progress = quest.Products.ToDictionary(product => product, _ => 0), Started = now };
    }

    extension(GuildQuestData quest)
    {
        /// <summary>A small guild cannot begin a quest, but may finish one.</summary>
        public bool WaitsForMembers(int memberCount) => memberCount < FewestMembers && quest.Progress.Values.All(given => given == 0);

        /// <summary>Whoever joins during a quest waits for the next, unless it is the first.</summary>
        public bool ShutsOut(DateTime joined, bool isLeader, int firstQuestId) =>
            quest.Started < joined && !isLeader && quest.ConfigId != firstQuestId;
    }

    /// <summary>The premium currency that counting a donation again costs.</summary>
    public static int PriceOfRepeat(bool isTriple) => isTriple ? TriplePrice : DoublePrice;
}
