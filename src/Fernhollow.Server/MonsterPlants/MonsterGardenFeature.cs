/*
 * Grows monster plants on top of the shared rules of ChoirFeature, and adds feeding, contest
 * points and tents. Found gives a newly bought garden a tent as a blocker while the config has one
 * left for it. RemoveBlocker in the base class refuses tents; they go by their premium offer
 * instead, through the action that TentRemoval hands out. Feed spends seeds to raise the boosts of
 * a growing plant, in rounds parted by a cooldown, and Sow begins each growth with a full round.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.Quests;
using Fernhollow.Model.MonsterPlants.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Park.Contests;
using Fernhollow.Server.Premium;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.MonsterPlants;

/// <summary>A player's monster plants and their gardens.</summary>
public sealed class MonsterPlantState : ChoirState<MonsterGardenData>, IPlayerState
{
    public static string Key => "monsterplants";
}

/// <summary>The monster gardens, whose plants are fed and in each of which a camper has pitched his tent.</summary>
internal sealed class MonsterGardenFeature()
    : ChoirFeature<MonsterGardenData>(ApiCalls_MonsterPlants.Gardens, FeatureType.MonsterHouse, FeatureType.DwarfHouse, Deed.MonsterPlants),
        IOwner
{
    /// <summary>What takes the tent of this offer away, or null if it does not stand there.</summary>
    public static Action? TentRemoval(Player player, string offerId, TentPlace place)
    {
        // Only looks: the tent stays until the caller runs the returned action.
        var garden = player.State<MonsterPlantState>().Gardens.Find(garden => garden.GardenId == place.GardenId);
        return garden?.BlockerOn(place.FieldId) is { State: FieldBlockedState.BlockedTent } tent
            && player.Config.MonsterTents.GetValueOrDefault(tent.BlockerId)?.PremiumOfferId == offerId
                ? () => garden.Unblock(tent.FieldId)
                : null;
    }

    /// <summary>
    /// Lists stumps and stones as well as tents. Both lists are copied, so that a caller may
    /// unblock fields while walking the result.
    /// </summary>
    public static IEnumerable<TentPlace> BlockedPlaces(Player player) =>
        from garden in player.State<MonsterPlantState>().Gardens.ToList()
        from blocker in garden.Blockers.ToList()
        select new TentPlace(garden.GardenId, blocker.FieldId, IsMonsterGarden: true);

    public override void Map(Routes routes)
    {
        base.Map(routes);
        routes.Map(ApiCalls_MonsterPlants.HouseOverview, player => new MonsterHouseOverviewResponseData(StateOf(player).Crops));
        routes.Map(ApiCalls_MonsterPlants.Feed, Feed);
        routes.Map(ApiCalls_MonsterPlants.BlockerPayment, (player, request) =>
            Tents.ConfirmPaid(player, request.OfferId, new(request.GardenId ?? -1, request.FieldId ?? -1, IsMonsterGarden: true)));
    }

    public void Claim(Owners owners) => ClaimCrops(owners, RewardType.MonsterPlant, NeededType.MonsterPlant);

    public override void OnSpecialQuest(Player player, SpecialQuestType type)
    {
        if (type == SpecialQuestType.Monster)
        {
            player.Count(Deed.MonsterQuests);
        }
    }

    protected override void OnHarvested(Player player, OwnedCrop crop, int size) =>
        player.ScorePoints(ParkContestType.monsterplant, player.Config.MonsterPlantPoints(crop, size));

    public override void Repair(Player player)
    {
        base.Repair(player);
        // A tent without a config row has no offer that could remove it, and RemoveBlocker refuses
        // tents, so it would block its field for good.
        StateOf(player).Gardens.ForEach(garden => garden.Blockers.RemoveAll(
            blocker => blocker.State == FieldBlockedState.BlockedTent && !player.Config.MonsterTents.ContainsKey(blocker.BlockerId)));
    }

    protected override ChoirState<MonsterGardenData> StateOf(Player player) => player.State<MonsterPlantState>();

    protected override CropFamily FamilyOf(FernConfigData config) => CropFamily.Plants(config);

    // The first garden has the first tent, and so on while there are any.
    protected override MonsterGardenData Found(Player player, DataChoirGarden row)
    {
        var garden = new MonsterGardenData { GardenId = row.Id };
        // Buy adds the garden to the list only after this, so the count is 0 for the first garden
        // and finds the first tent.
        if (player.Config.MonsterTents.Values.ElementAtOrDefault(StateOf(player).Gardens.Count) is { } tent)
        {
            var field = AnyFreeField(player, garden);
            // The blocker's id is the tent's own, by which TentRemoval finds the offer that
            // removes it.
            garden.Blockers.Add(new(field, tent.Id, MonsterGardenBlockerData.Tent, (int)FieldBlockedState.BlockedTent));
        }

        return garden;
    }

    protected override Growth Sow(Player player, MonsterGardenData garden, OwnedCrop crop, DateTime end) => garden.Plant = new()
    {
        ProductId = crop.ProductId,
        Level = crop.Level,
        Start = player.Now,
        End = end,
        FeedsAvailable = player.Config.MonsterPlantFeedsUntilCooldown,
    };

    private FeedMonsterPlantResponseData Feed(Player player, FeedMonsterPlantRequestData request)
    {
        var plant = (MonsterPlantsGardenData)Unripe(player, StateOf(player).Garden(request.GardenId));
        var config = player.Config;
        Refuse.If(player.MustWaitFor(plant.FeedingCooldown), Errors.NotReadyYet);
        // With 3 feeds available, amounts 1 to 3 pass, while 0, a negative amount and 4 are
        // refused. This keeps FeedsAvailable from falling below 0.
        Refuse.If(request.Amount < 1 || request.Amount > plant.FeedsAvailable, Errors.InvalidAmount);
        player.TakeSparingSeeds(plant.ProductId, request.Amount * config.MonsterPlantFeedProductAmount);

        plant.Boosts += request.Amount * ((DataMonsterPlants)FamilyOf(config).Crop(plant.ProductId)).BoostByFeeding;
        plant.FeedsAvailable -= request.Amount;
        plant.FeedingCooldown = null;
        // A round is refilled as soon as it is used up, and the cooldown alone holds the next
        // feeding back. With 5 feeds to a round, feeding 2 and then 3 leaves 0, which becomes 5
        // with a cooldown; the next feed after that time clears it.
        if (plant.FeedsAvailable == 0)
        {
            plant.FeedsAvailable = config.MonsterPlantFeedsUntilCooldown;
            plant.FeedingCooldown = player.Now.AddMinutes(config.MonsterPlantFeedCooldown);
        }

        return new(plant);
    }
}
