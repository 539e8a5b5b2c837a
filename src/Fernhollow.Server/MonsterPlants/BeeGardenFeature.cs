/*
 * Grows honeys in bee gardens on top of the shared rules of ChoirFeature. Start there calls Sow,
 * which picks the swarm and settles whether a beekeeper runs this growth. With one, the honey's
 * points are reckoned ahead and Visit raises them once the flowers grow; without one, the player
 * sends each bee with StartBee and fetches her nectar with CollectBee, which adds to the honey's
 * boosts. HasBeekeeper keeps the two ways apart, since Driven refuses the manual calls while it is
 * set.
 */
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.MonsterPlants.Config;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Quests;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.MonsterPlants;

/// <summary>A player's honeys and bee gardens.</summary>
public sealed class HoneyState : ChoirState<BeeGardenData>, IPlayerState
{
    public static string Key => "honeys";
}

/// <summary>The bee gardens, where the player or the beekeeper sends the bees out for nectar.</summary>
internal sealed class BeeGardenFeature()
    : ChoirFeature<BeeGardenData>(ApiCalls_Bees.Gardens, FeatureType.HoneyHouse, FeatureType.BeeHouse, Deed.Honeys), IOwner
{
    public override void Map(Routes routes)
    {
        base.Map(routes);
        routes.Map(ApiCalls_Bees.HoneyOverview, player => new HoneyOverviewResponseData(StateOf(player).Crops));
        routes.Map(ApiCalls_Bees.LoadBeeGarden, (player, request) => Visit(player, StateOf(player).Garden(request.GardenId)));
        routes.Map(ApiCalls_Bees.StartBees, StartBee);
        routes.Map(ApiCalls_Bees.CollectBees, CollectBee);
    }

    public void Claim(Owners owners) => ClaimCrops(owners, RewardType.Honey, NeededType.Honey);

    public override void Repair(Player player)
    {
        base.Repair(player);
        // Drops bees whose id the config no longer holds, since Visit and CollectBee look a
        // garden's bees up in the roster by that id.
        StateOf(player).Gardens.ForEach(garden => garden.Bees.RemoveAll(bee => !player.Config.Bees.ContainsKey(bee.BeeId)));
    }

    protected override ChoirState<BeeGardenData> StateOf(Player player) => player.State<HoneyState>();

    protected override CropFamily FamilyOf(FernConfigData config) => CropFamily.Honeys(config);

    protected override BeeGardenData Found(Player player, DataChoirGarden row)
    {
        // The bees go to the player and not into the garden, which gets its swarm only when Sow
        // fills it.
        player.Grant(player.Config.BeeGarden[row.Id].DefaultBees.Select(id => new RewardItem(RewardType.Bee, id, 1)));
        return new() { GardenId = row.Id };
    }

    protected override Growth Sow(Player player, BeeGardenData garden, OwnedCrop crop, DateTime end)
    {
        var roster = player.BeeRoster;
        var config = player.Config;
        // The strongest bees for this very crop come first, and at most MostBees go. Equals keep
        // their roster order, since the sort is stable.
        var swarm = roster.Bees.OrderByDescending(bee => bee.StrengthFor(config, crop.ProductId)).Take(BeeGardenData.MostBees).ToList();
        Refuse.If(swarm.Count == 0, "honey_no_bees");
        garden.Bees.AddRange(swarm.Select(bee => new BeeInGardenData { BeeId = bee.BeeId, Level = bee.Level, Boosts = bee.Boosts }));

        var blooms = player.IsGrowing(crop.ProductId);
        var honey = garden.Honey =
            new() { ProductId = crop.ProductId, Level = crop.Level, Start = player.Now, End = end, HasPlantedProducts = blooms };
        // Read once at the start, so a beekeeper gained later does not take over a honey already
        // begun.
        garden.HasBeekeeper = roster.BeekeeperLevel > 0;
        if (garden.HasBeekeeper)
        {
            // Settled at the start: the client shows this number as it is, and it must be what the harvest pays.
            honey.BeeKeeperPoints = FamilyOf(config).Grown(honey, end)
                + BroughtBy(player, swarm, honey, bee => Nectar(config, bee, crop.ProductId, blooms));
        }

        return honey;
    }

    // Once the flowers that the beekeeper asked for grow, his bees bring all that they can for the rest of the time.
    private static BeeGardenData Visit(Player player, BeeGardenData garden)
    {
        // Acts at most once per growth, since HasPlantedProducts is set below and a honey that
        // began with its flowers already has it. A ripe honey gains nothing more.
        if (garden is { HasBeekeeper: true, Honey: { HasPlantedProducts: false } honey }
            && player.IsBefore(honey.End) && player.IsGrowing(honey.ProductId))
        {
            honey.HasPlantedProducts = true;
            // Only the difference is added, because the halved nectar was counted at the start. A
            // bee of strength 7 was reckoned at 7 / 2 = 3, so BroughtBy now gets 7 - 3 = 4 for her
            // over the remaining time.
            honey.BeeKeeperPoints += BroughtBy(
                player,
                garden.Bees.Select(bee => player.BeeRoster.Owned(bee.BeeId)),
                honey,
                bee => Nectar(player.Config, bee, honey.ProductId, isHappy: true)
                    - Nectar(player.Config, bee, honey.ProductId, isHappy: false));
        }

        return garden;
    }

    // What the beekeeper's bees bring from now until the honey is done.
    private static int BroughtBy(Player player, IEnumerable<BeeData> swarm, Growth honey, Func<BeeData, int> nectar) => swarm.Sum(bee =>
        CropFamily.Led(nectar(bee), bee.Period(player.Config), honey.End - player.Now, player.BeeRoster.BeekeeperLevel));

    // A bee who finds none of the honey's own flowers brings half as much.
    private static int Nectar(FernConfigData config, BeeData bee, int productId, bool isHappy) =>
        bee.StrengthFor(config, productId) / (isHappy ? 1 : 2);

    private static BeeInGardenData Driven(BeeGardenData garden, int beeId)
    {
        Refuse.If(garden.HasBeekeeper, Errors.NotAvailable);
        return garden.Bees.Find(bee => bee.BeeId == beeId) ?? throw new Refusal(Errors.NotAvailable);
    }

    private BeeGardenBuyResponseData StartBee(Player player, StartBeeRequestData request)
    {
        var garden = StateOf(player).Garden(request.GardenId);
        var honey = Unripe(player, garden);
        var bee = Driven(garden, request.BeeId);
        // A bee that is still out, or resting after her last flight, cannot go again. Her mood is
        // settled as she leaves: flowers planted later do not turn a Sad bee Happy before she is
        // collected.
        Refuse.If(bee.State is BeeState.Happy or BeeState.Sad || player.MustWaitFor(bee.Cooldown), Errors.NotReadyYet);
        (bee.State, bee.Cooldown) = (player.IsGrowing(honey.ProductId) ? BeeState.Happy : BeeState.Sad, null);
        return new(garden, bee.BeeId);
    }

    private BeeGardenBuyResponseData CollectBee(Player player, StartBeeRequestData request)
    {
        var garden = StateOf(player).Garden(request.GardenId);
        // GrowthIn and not Unripe: a bee sent out in time may still be collected after the honey
        // is ripe, until the harvest.
        var honey = GrowthIn(garden);
        var bee = Driven(garden, request.BeeId);
        Refuse.Unless(bee.State is BeeState.Happy or BeeState.Sad, Errors.NotReadyYet);
        var owned = player.BeeRoster.Owned(bee.BeeId);
        honey.Boosts += Nectar(player.Config, owned, honey.ProductId, bee.State == BeeState.Happy);
        (bee.State, bee.Cooldown) = (BeeState.Collected, player.Now + owned.Period(player.Config));
        return new(garden, bee.BeeId);
    }
}
