/*
 * Keeps the trophies that a player has won and lays them out for the museum. They come in by two
 * ways, the reward handler that Claim registers and the catch-up over finished quests in Show, and
 * both end in Place. Show must catch up before it reads the stored Won, or a late trophy would be
 * missing from its answer.
 */
using Fernhollow.Model.Community;
using Fernhollow.Server.Quests;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Community.Honours;

/// <summary>The museum, where each trophy that a player has won stands once.</summary>
internal sealed class ShowcaseFeature : ServerFeature, IOwner
{
    public override void Map(Routes routes) => routes.Map(ApiCalls_Showcase.Show, Show);

    public void Claim(Owners owners) =>
        owners.Reward(RewardType.Trophy, (player, reward) => Place(player, reward.Id), config => config.PlayerTrophies.Keys);

    private static ShowcaseObjects Show(Player player)
    {
        player.Require(FeatureType.Showcase);

        // A quest may have been finished before it had a trophy to give.
        foreach (var quest in player.Config.Quests.Values.Where(quest => quest.RewardTrophies.Length > 0 && player.HasFinished(quest.Id)))
        {
            Array.ForEach(quest.RewardTrophies, trophy => Place(player, trophy));
        }

        var won = player.State<Showcase>().Won;
        // Walks the configured trophies in their order, so a won id that has no row in the config
        // is passed over.
        var objects = player.Config.GetOrderedDataTrophies().Where(trophy => won.ContainsKey(trophy.Id))
            .Select(trophy => new ShowcaseObject($"{player.Id}-{trophy.Name}", trophy.Id, won[trophy.Id], trophy.Slot));
        return new([.. objects], CanCollect: false);
    }

    /// <summary>
    /// TryAdd keeps the first date, so the catch-up can run at each visit without changing
    /// anything.
    /// </summary>
    private static void Place(Player player, int trophyId) => player.State<Showcase>().Won.TryAdd(trophyId, player.Now);

    private sealed class Showcase : IPlayerState
    {
        public static string Key => "showcase";

        public Dictionary<int, DateTime> Won { get; init; } = [];
    }
}
