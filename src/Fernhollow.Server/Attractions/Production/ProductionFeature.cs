/*
 * Runs the machines that turn a product into drops: a player buys gardens one after another, fills
 * the slots with pairs of a snail and a dwarf, starts the machine, feeds the teams and collects at
 * the end. Started marks a machine as taken from Start until Clear; Resting checks it, while
 * Working goes by End. Snails and dwarfs are borrowed from the rosters, so a path that empties a
 * slot has to go through the release methods. Repair brings stored gardens back in line with the
 * config.
 */
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Attractions.Snails;
using Fernhollow.Server.Garden;
using Fernhollow.Server.MonsterPlants;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Attractions.Production;

/// <summary>A player's unlocked productions, and the gardens for them.</summary>
public sealed class ProductionState : IPlayerState
{
    public static string Key => "snail-production";

    public List<SnailProductionDropData> Productions { get; init; } = [];
    public List<SnailProductionGardenData> Gardens { get; init; } = [];
}

/// <summary>The snail production: teams of a snail and a dwarf drive a machine that turns a product into its drops.</summary>
internal sealed class ProductionFeature : ServerFeature, IOwner
{
    private const int LeastFood = 3, MostFood = 8;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_SnailProduction.GardenOverview, player => new SnailProductionGardenOverviewRepsonseData(State(player).Gardens));
        routes.Map(ApiCalls_SnailProduction.InventoryOverview, Inventory);
        routes.Map(ApiCalls_SnailProduction.BuyGarden, Buy);
        routes.Map(ApiCalls_SnailProduction.UpgradeProduction, Upgrade);
        routes.Map(ApiCalls_SnailProduction.UnlockSlot, UnlockSlot);
        // An occupied slot is refused before Lend runs, so the newcomer is not marked as in use
        // for a place it never gets. The garden's id becomes the snail's Racing value.
        routes.Map(ApiCalls_SnailProduction.PlaceSnail, (player, request) => Change(player, request.GardenId, request.SlotId, slot =>
            slot.Snail = slot.Snail is null ? player.SnailRoster.Lend(request.SnailId, request.GardenId) : throw Unavailable()));
        routes.Map(ApiCalls_SnailProduction.PlaceDwarf, (player, request) => Change(player, request.GardenId, request.SlotId, slot =>
            slot.Dwarf = slot.Dwarf is null ? player.DwarfRoster.Lend(request.DwarfId, request.GardenId) : throw Unavailable()));
        routes.Map(ApiCalls_SnailProduction.RemoveSnail, (player, request) =>
            Change(player, request.GardenId, request.SlotId, slot => ReleaseSnail(player, slot)));
        routes.Map(ApiCalls_SnailProduction.RemoveDwarf, (player, request) =>
            Change(player, request.GardenId, request.SlotId, slot => ReleaseDwarf(player, slot)));
        routes.Map(ApiCalls_SnailProduction.StartProduction, Start);
        routes.Map(ApiCalls_SnailProduction.BoostSnail, Boost);
        routes.Map(ApiCalls_SnailProduction.Summerrain, Rain);
        routes.Map(ApiCalls_SnailProduction.FinishProduction, Finish);
    }

    public void Claim(Owners owners)
    {
        owners.Reward(
            RewardType.SnailProduction,
            (player, reward) => State(player).Productions.Unlock(reward.Id),
            config => config.SnailProductions.Values.Select(row => row.ProductId));
        owners.Need(NeededType.Production, (player, need) => State(player).Productions.Of(need.Id)?.Highscore ?? 0);
    }

    public override void Repair(Player player)
    {
        var state = State(player);
        var config = player.Config;
        // Productions without a first level have to go before the next step, where Last throws if
        // no level matches. With level 1 present the search falls back to the highest known level:
        // an owned level of 5 with rows for 1 to 3 becomes 3.
        state.Productions.RemoveAll(owned => config.ProductionLevel(owned.ProductionId, 1) is null);
        state.Productions.ForEach(owned =>
            owned.Level = Enumerable.Range(1, owned.Level).Last(level => config.ProductionLevel(owned.ProductionId, level) is not null));
        foreach (var (id, machine) in state.Gardens)
        {
            // Clearing comes before the removal of unknown gardens further down, because it hands
            // the snails and dwarfs back; a garden dropped with its teams inside would leave them
            // marked as in use. The production ends without drops.
            if (!config.SnailProductionGardens.ContainsKey(id) || machine.Slots.Exists(IsLost)
                || (machine.Started is not null && config.ProductionLevel(machine.ProductionId, machine.ProductionLevel) is null))
            {
                Clear(player, machine);
            }

            // UnlockSlot looks up the price by this id, so a lock whose price row is gone could
            // not be paid for; it is opened instead.
            machine.Slots.FindAll(slot => slot.UnlockId is { } row && !config.SnailProductionLockedSlots.ContainsKey(row))
                .ForEach(slot => slot.UnlockId = null);
        }

        state.Gardens.RemoveAll(garden => !config.SnailProductionGardens.ContainsKey(garden.GardenId));

        // A speed or strength of 0 counts as lost. An empty slot does not, because null is not
        // equal to 0.
        bool IsLost(SnailProductionSlotData slot) => slot.Snail?.Speed(config) == 0 || slot.Dwarf?.Strength(config) == 0
            || (slot.NeededProduct is { } food && !config.Products.ContainsKey(food));
    }

    private static ProductionState State(Player player) => player.State<ProductionState>();

    private static Refusal Unavailable() => new(Errors.NotAvailable);

    private static SnailProductionInventoryResponseData Inventory(Player player) => new(State(player).Productions);

    private static SnailProductionDropData Owned(Player player, int productId) =>
        State(player).Productions.Of(productId) ?? throw new Refusal("product_not_unlocked");

    private static SnailProductionGardenData Garden(Player player, int gardenId) =>
        State(player).Gardens.Find(garden => garden.GardenId == gardenId) ?? throw new Refusal("garden_not_owned");

    /// <summary>
    /// Started stays set after End has passed, so a machine that is done but not collected still
    /// counts as running here. Finish has to empty it first.
    /// </summary>
    private static SnailProductionGardenData Resting(Player player, int gardenId) =>
        Garden(player, gardenId) is { Production.Started: null } garden ? garden : throw new Refusal(Chores.Running);

    private static SnailProductionGardenData Working(Player player, int gardenId)
    {
        var garden = Garden(player, gardenId);
        Refuse.Unless(player.IsBefore(garden.Production.End), Chores.NotRunning);
        return garden;
    }

    private static SnailProductionSlotData Slot(SnailProductionGardenData garden, int slotId) =>
        garden.Production.Slots.Find(slot => slot.SlotId == slotId) ?? throw Unavailable();

    /// <summary>
    /// Coins and premium each have their own price. A missing price or any other currency gives
    /// null and is refused before the wallet is touched.
    /// </summary>
    private static void Pay(Player player, int currency, int? coins, int? premium) => player.Wallet.Pay(
        currency, (currency == CurrencyIds.Money ? coins : currency == CurrencyIds.Premium ? premium : null) ?? throw Unavailable());

    private static BuySnailProductionGardenResponseData Buy(Player player, MonsterPlantCurrencyIdRequestData request)
    {
        player.Require(FeatureType.SnailProductionHouse);
        var next = player.Config.NextProductionGarden(State(player).Gardens);
        Refuse.If(next is null || next.Id != request.GardenId, Errors.NotAvailable);
        Pay(player, request.Currency, next.SCPrice, next.HCPrice);

        // The garden's price rows lock its last slots.
        var locks = player.Config.SnailProductionLockedSlots.Values.Where(row => row.GardenId == next.Id).Select(row => (int?)row.Id)
            .ToList();
        // Open slots come first, then one locked slot for each price row, with ids from 1. With a
        // SlotCount of 6 and two rows, slots 1 to 4 are open and 5 and 6 locked. More rows than
        // slots would make Repeat throw on a negative count.
        var slots = Enumerable.Repeat<int?>(null, SnailProductionData.SlotCount - locks.Count).Concat(locks)
            .Select((unlockId, index) => new SnailProductionSlotData { SlotId = index + 1, UnlockId = unlockId });
        State(player).Gardens.Add(new(next.Id, new SnailProductionData { Slots = [.. slots] }));
        return new(Garden(player, next.Id));
    }

    private static SnailProductionInventoryResponseData Upgrade(Player player, UpgradeSnailProductionRequestData request)
    {
        var owned = Owned(player, request.ProductionId);
        // The price stands in the row of the level to be reached: at level 2 the row of level 3 is
        // read.
        var next = player.Config.ProductionLevel(owned.ProductionId, owned.Level + 1) ?? throw new Refusal(Errors.MaxLevelReached);
        Pay(player, request.Currency, next.UpgradePriceSC, next.UpgradePriceHC);
        // A running machine is not affected, as Start gave it its own copy of the level.
        owned.Level = next.Level;
        return Inventory(player);
    }

    private static BuySnailProductionGardenResponseData UnlockSlot(Player player, SlotIdRequestData request)
    {
        var garden = Resting(player, request.GardenId);
        var slot = Slot(garden, request.SlotId);
        // The lock's id is the key of its price row, which sets the currency as well. An id of
        // null means that the slot is open already, and there is nothing to buy.
        var price = player.Config.SnailProductionLockedSlots[slot.UnlockId ?? throw Unavailable()];
        player.Wallet.Pay(price.Currency, price.CurrencyAmount);
        slot.UnlockId = null;
        return new(garden);
    }

    private static BuySnailProductionGardenResponseData Change(Player player, int gardenId, int slotId,
        Action<SnailProductionSlotData> change)
    {
        var garden = Resting(player, gardenId);
        change(Slot(garden, slotId) is { UnlockId: null } slot ? slot : throw Unavailable());
        return new(garden);
    }

    private static BuySnailProductionGardenResponseData Start(Player player, StartSnailProductionRequestData request)
    {
        var garden = Resting(player, request.GardenId);
        var owned = Owned(player, request.ProductionId);
        var machine = garden.Production;
        var level = player.Config.ProductionLevel(owned.ProductionId, owned.Level) ?? throw Unavailable();
        // Half-filled slots are picked up as well, so that the loop below refuses them; only a
        // slot with neither snail nor dwarf is passed over.
        var teams = machine.Slots.FindAll(slot => slot.Snail is not null || slot.Dwarf is not null);
        Refuse.If(teams is [], "snailProduction_noWagon_description");
        player.TakeSparingSeeds(owned.ProductionId, level.NeededProductAmount);
        machine.Started = player.Now;
        machine.End = player.Now.AddHours(level.DurationHours);
        // Rain adds to this number, and adding to null would leave null, so it has to be 0 before
        // the first rain.
        machine.SummerrainTime = 0;
        (machine.ProductionId, machine.ProductionLevel) = (owned.ProductionId, owned.Level);
        foreach (var slot in teams)
        {
            Refuse.If(slot.Snail is null || slot.Dwarf is null, "snailProduction_noStart_description");

            // They may have been trained since they were placed.
            (slot.Snail, slot.Dwarf) = (player.SnailRoster.Owned(slot.Snail.SnailId), player.DwarfRoster.Owned(slot.Dwarf.DwarfId));
            AskForFood(player, slot, player.Now);
        }

        return new(garden);
    }

    private static BuySnailProductionGardenResponseData Boost(Player player, SlotIdRequestData request)
    {
        var garden = Working(player, request.GardenId);
        if (Slot(garden, request.SlotId) is not { NeededProduct: { } food, NeededProductAmount: { } amount, Dwarf: { } dwarf } slot)
        {
            throw Unavailable();
        }

        Refuse.Unless(player.HasReached(slot.NextBoost), Errors.NotReadyYet);
        player.TakeSparingSeeds(food, amount);
        slot.BoostAmount = (slot.BoostAmount ?? 0) + 1;
        // The next meal is drawn straight away but has to wait for the dwarf's period, whereas the
        // first one, asked for by Start, is due at once.
        AskForFood(player, slot, player.Now + dwarf.Period(player.Config));
        return new(garden);
    }

    // The end stays where it is: the rain's minutes come on top.
    private static BuySnailProductionGardenResponseData Rain(Player player, MonsterPlantCurrencyIdRequestData request)
    {
        var garden = Working(player, request.GardenId);
        // Whole minutes are added and the rest is cut off: 90 seconds of storm would count as 1
        // minute. Several storms add up.
        garden.Production.SummerrainTime += (int)TimeSpan.FromSeconds(player.BuyStorm(request.Currency)).TotalMinutes;
        return new(garden);
    }

    private static FinishSnailProductionResponseData Finish(Player player, FinishSnailProductionRequestData request)
    {
        var garden = Garden(player, request.GardenId);
        var config = player.Config;
        var owned = Owned(player, garden.Production.ProductionId ?? throw new Refusal(Chores.NotRunning));
        Refuse.Unless(player.HasReached(garden.Production.End), Errors.NotReadyYet);
        // The moment asked for is DateTime.MaxValue rather than the present, so a late collection
        // passes the same argument as a prompt one. The score has to be taken before Clear wipes
        // the level, the teams and their boosts.
        var result = garden.Production.ScoreAt(config, DateTime.MaxValue);
        owned.Highscore = Math.Max(owned.Highscore, result);
        player.Stock.AddDrops(owned.ProductionId, config.DropsFor(result), config.SnailProductionDropType);
        player.Count(Deed.SnailProductions);
        Clear(player, garden.Production);
        return new(result, garden);
    }

    private static void AskForFood(Player player, SnailProductionSlotData slot, DateTime when)
    {
        slot.NeededProduct = player.AnyFood(product => product.Biome == player.Config.Biomes.Keys.First());
        slot.NeededProductAmount = player.Roll(LeastFood, MostFood);
        slot.NextBoost = when;
    }

    /// <summary>
    /// Brings the machine back to the state that Resting accepts, for Finish and Repair alike.
    /// UnlockId is left alone, so slots that were paid for stay open, but the teams have to be
    /// placed anew.
    /// </summary>
    private static void Clear(Player player, SnailProductionData machine)
    {
        machine.Started = machine.End = null;
        machine.ProductionId = machine.ProductionLevel = machine.SummerrainTime = null;
        foreach (var slot in machine.Slots)
        {
            ReleaseSnail(player, slot);
            ReleaseDwarf(player, slot);
            slot.BoostAmount = null;
            slot.NeededProduct = null;
            slot.NeededProductAmount = null;
            slot.NextBoost = null;
        }
    }

    private static void ReleaseSnail(Player player, SnailProductionSlotData slot)
    {
        // The mark is cleared on the roster's own snail, found by id. An empty slot passes 0, and
        // as snail ids count from one the roster finds nothing to release.
        player.SnailRoster.Release(slot.Snail?.SnailId ?? 0);
        slot.Snail = null;
    }

    private static void ReleaseDwarf(Player player, SnailProductionSlotData slot)
    {
        player.DwarfRoster.Release(slot.Dwarf?.DwarfId ?? 0);
        slot.Dwarf = null;
    }
}
