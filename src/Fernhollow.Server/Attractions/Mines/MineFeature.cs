/*
 * Takes each unlocked mine through its runs. A dwarf is placed, Start pays and sets End, and
 * Finish claims the layer and asks for the drops that the next Start takes. This repeats until all
 * layers are dug or the roof comes down; then EndRun clears the run and a cooldown begins. The
 * fields of DataMine tell where a mine stands: End is set from Start until the layer is claimed,
 * and CompletedLayers is empty until the first layer of a run is claimed. Idle guards the steps
 * that need a mine at rest, and Rain shortens what is left to wait.
 */
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Server.Garden;
using Fernhollow.Server.MonsterPlants;
using Fernhollow.Server.Quests;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Attractions.Mines;

/// <summary>A player's unlocked mines by level.</summary>
public sealed class MineState : IPlayerState
{
    public static string Key => "mines";

    public Dictionary<int, DataMine> Mines { get; init; } = [];
}

/// <summary>The mines: a dwarf digs through one layer after another, the first for a price and the others for drops.</summary>
internal sealed class MineFeature : ServerFeature, IOwner
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Mine.Overview, Overview);
        routes.Map(ApiCalls_Mine.Unlock, Unlock);
        routes.Map(ApiCalls_Mine.PlaceDwarf, PlaceDwarf);
        routes.Map(ApiCalls_Mine.RemoveDwarf, RemoveDwarf);
        routes.Map(ApiCalls_Mine.Start, Start);
        routes.Map(ApiCalls_Mine.Finish, Finish);
        routes.Map(ApiCalls_Mine.Summerrain, Rain);
    }

    public void Claim(Owners owners) => owners.Reward(RewardType.Pickaxe, (player, reward) => player.User.Pickaxes += reward.Amount);

    /// <summary>
    /// Brings stored mines into line with the tables. If a mine's level, layers, dwarf or wanted
    /// drop no longer fits, its run ends without reward and it takes the layers that the table has
    /// now.
    /// </summary>
    public override void Repair(Player player)
    {
        var config = player.Config;
        foreach (var mine in Mines(player).Values)
        {
            if (config.MineLevel(mine.Level) is not { } row || !row.Layers.SequenceEqual(mine.Layers)
                || (mine.Dwarf is { } dwarf && !config.Dwarfs.ContainsKey(dwarf.DwarfId))
                || (mine.Need is var (productId, _, type)
                    && !(config.Products.ContainsKey(productId) && config.DropTypes.ContainsKey(type))))
            {
                EndRun(player, mine);
                mine.Layers = config.MineLevel(mine.Level)?.Layers ?? [];
            }
        }

        // A mine whose level has left the table got no layers above, and goes only now, after
        // EndRun has released its dwarf.
        Mines(player).RemoveWhere((_, mine) => mine.Layers is []);
    }

    private static Dictionary<int, DataMine> Mines(Player player) => player.State<MineState>().Mines;

    private static DataMine Mine(Player player, int level) =>
        Mines(player).GetValueOrDefault(level) ?? throw new Refusal(Errors.NotAvailable);

    /// <summary>
    /// A layer that is dug but not yet claimed still counts as running, since only Finish clears
    /// End. Between two layers of a run a mine is idle too, so its dwarf can be changed then.
    /// </summary>
    private static DataMine Idle(Player player, int level)
    {
        var mine = Mine(player, level);
        Refuse.If(mine.End is not null, Chores.Running);
        Refuse.If(player.MustWaitFor(mine.Cooldown), Errors.NotReadyYet);
        return mine;
    }

    /// <summary>
    /// Replaces whatever mine is stored for the level, so callers first make sure that there is
    /// none.
    /// </summary>
    private static DataMine Open(Player player, int level) =>
        Mines(player)[level] = new DataMine { Level = level, Layers = player.Config.MineLevel(level)?.Layers ?? [] };

    private static void Pay(Player player, int coins, int premium)
    {
        player.Wallet.Pay(CurrencyIds.Money, coins);
        player.Wallet.Pay(CurrencyIds.Premium, premium);
    }

    // A mine that waits for a quest has no button, so it opens by itself.
    private static MineOverviewResponseData Overview(Player player)
    {
        player.Config.MineUnlocks.Values
            .Where(row => row.QuestId != 0 && !Mines(player).ContainsKey(row.Level) && player.HasFinished(row.QuestId))
            .ToList().ForEach(row => Open(player, row.Level));
        return new([.. Mines(player).Values]);
    }

    private static MineStartResponseData Unlock(Player player, MineActionRequestData request)
    {
        player.Require(FeatureType.Mine);
        var unlock = player.Config.MineUnlock(request.Level);
        // The pattern also refuses a level without an unlock row, so unlock is not null below.
        // Mines that wait for a quest are refused here, as Overview opens them.
        Refuse.If(unlock is not { QuestId: 0 } || Mines(player).ContainsKey(request.Level), Errors.NotAvailable);
        Refuse.If(player.User.Level < unlock.UserLevel, "level_too_low");
        Pay(player, unlock.SC, unlock.HC);
        return new(Open(player, request.Level));
    }

    private static void PlaceDwarf(Player player, MineModifyDwarfRequestData request)
    {
        var mine = Idle(player, request.Level);
        Refuse.If(mine.Dwarf is not null, Errors.NotAvailable);
        mine.Dwarf = player.DwarfRoster.Lend(request.DwarfId, DataMine.DwarfMark);
    }

    private static void RemoveDwarf(Player player, MineModifyDwarfRequestData request)
    {
        var mine = Idle(player, request.Level);
        Refuse.Unless(mine.Dwarf?.DwarfId == request.DwarfId, Errors.NotAvailable);
        player.DwarfRoster.Release(request.DwarfId);
        mine.Dwarf = null;
    }

    private static MineStartResponseData Start(Player player, MineStartRequestData request)
    {
        var mine = Idle(player, request.Level);
        var dwarf = mine.Dwarf = player.DwarfRoster.Owned(mine.Dwarf?.DwarfId ?? throw new Refusal("mine_no_dwarf"));
        // Without a CollapseAt the comparison is false, and the mine can go on. A collapsed one
        // stays refused until Finish has ended its run.
        Refuse.If(player.Now >= mine.CollapseAt, "mine_collapsed");
        // Only the first layer of a run costs the start price; the later ones cost the drops that
        // AskForDrops chose.
        if (mine.CompletedLayers is [])
        {
            BeginRun(player, mine, request.UsePickaxe);
        }

        if (mine.Need is var (productId, amount, type))
        {
            player.Stock.TakeDrops(productId, amount, type);
        }

        (mine.CurrentLayer, mine.End) = (mine.LayerAhead(player.Config).Id, player.Now + mine.DiggingTime(player.Config, dwarf));
        return new(mine);
    }

    private static void BeginRun(Player player, DataMine mine, bool usesPickaxe)
    {
        var row = player.Config.MineLevel(mine.Level) ?? throw new Refusal(Errors.NotAvailable);
        // Checked before Pay, so that a missing pickaxe is refused before any money is taken.
        Refuse.If(usesPickaxe && player.User.Pickaxes < 1, "mine_nopickaxe_header");
        Pay(player, row.StartPriceSC, row.StartPriceHC);
        player.User.Pickaxes -= usesPickaxe ? 1 : 0;
        mine.HasPickaxe = usesPickaxe;
        mine.Cooldown = null;
        // The limit covers the whole run, pauses between layers included: with 120 minutes, a run
        // begun at 10:00 collapses at 12:00. At 0 there is no limit.
        mine.CollapseAt = row.MaxDurationMinutes > 0 ? player.Now.AddMinutes(row.MaxDurationMinutes) : null;
    }

    // A layer that was dug through before the roof came down still pays, however late it is claimed.
    private static MineFinishResponseData Finish(Player player, MineActionRequestData request)
    {
        var mine = Mine(player, request.Level);
        // Negated so that a mine without CollapseAt counts as dug, because a comparison with null
        // is false. Say the roof falls at 12:00: a layer that ended at 11:50 still pays at 13:00,
        // but one due at 12:10 does not.
        var isDug = player.HasReached(mine.End) && !(mine.End > mine.CollapseAt);
        Refuse.Unless(isDug || player.HasReached(mine.CollapseAt), mine.End is null ? Chores.NotRunning : Errors.NotReadyYet);

        var rewards = isDug ? Collect(player, mine) : null;
        // Counted after Collect, which adds the layer just dug. A run whose last layer is dug is
        // through, and not collapsed, even when it is claimed after CollapseAt.
        var isThrough = mine.CompletedLayers.Count == mine.Layers.Length;
        var collapsed = !isThrough && (!isDug || player.Now >= mine.CollapseAt);
        if (isThrough || collapsed)
        {
            EndRun(player, mine);
            // Set after EndRun, which leaves Cooldown alone. It runs from the claim, not from the
            // end of the digging.
            mine.Cooldown = player.Now.AddMinutes(player.Config.MineLevel(mine.Level)?.CooldownMinutes ?? 0);
        }
        else
        {
            AskForDrops(player, mine);
        }

        var answer = new MineFinishResponseData(rewards, mine, collapsed);
        player.User.Pickaxes += answer.FindsPickaxe ? 1 : 0;
        return answer;
    }

    private static MineRewardData Collect(Player player, DataMine mine)
    {
        // Read before the layer joins CompletedLayers, because from then on the layer ahead is the
        // next one.
        var layer = mine.LayerAhead(player.Config);
        var coins = player.Roll(layer.MinRewardSC, layer.MaxRewardSC);
        // NextDouble lies from 0 up to but not including 1, so a chance of 0.25 gives the offer
        // about one time in four, 0 never and 1 always.
        var offer = player.Random.NextDouble() < layer.OfferChance ? layer.RewardOffer : null;
        mine.CompletedLayers.Add(layer.Id);
        (mine.CurrentLayer, mine.End) = (null, null);
        player.Wallet.Add(CurrencyIds.Money, coins);
        player.Grant(offer is null ? [] : [new RewardItem(RewardType.Offer, 0, 1) { OfferId = offer }]);
        player.Count(Deed.MineLayers);
        return new(new() { [CurrencyIds.Money] = coins }, offer);
    }

    // What the player has enough of comes first; one who has never had a drop is pointed to the first monster plant.
    private static void AskForDrops(Player player, DataMine mine)
    {
        var config = player.Config;
        var known = player.KnownDrops();
        var layer = mine.LayerAhead(config);
        // The amount is rolled first, since it decides which drops count as held. If it is 5 and
        // the player has 7, 5 and 3 of three drops, one of the first two is chosen; if none
        // reaches 5, any known drop may be.
        var amount = player.Roll(layer.MinNeededDropAmount, layer.MaxNeededDropAmount);
        var held = known.FindAll(drop => player.Stock.Drop(drop.ProductId, drop.Type).Amount >= amount);
        mine.DropAmount = amount;
        (mine.DropType, mine.ProductId) = known is []
            ? (config.MonsterPlantDropType, config.MonsterPlants.Values.First().ProductId)
            : player.AnyOf(held is [] ? known : held);
    }

    private static void EndRun(Player player, DataMine mine)
    {
        player.DwarfRoster.Release(mine.Dwarf?.DwarfId ?? 0);
        mine.CompletedLayers.Clear();
        mine.CurrentLayer = mine.ProductId = mine.DropAmount = mine.DropType = null;
        mine.Dwarf = null;
        mine.HasPickaxe = false;
        mine.End = null;
        mine.CollapseAt = null;
    }

    private static MineOverviewResponseData Rain(Player player, MineSummerrainRequestData request)
    {
        // No rain digs out a layer that the roof has come down on.
        var mines = Mines(player).Values.Where(mine => !(mine.CollapseAt <= player.Now)).ToList();
        // A mine at work is judged by End, one at rest by Cooldown. If neither lies ahead for any
        // mine, the request is refused before the storm is bought.
        Refuse.Unless(mines.Exists(mine => player.IsBefore(mine.End ?? mine.Cooldown)), Chores.NotRunning);
        var saved = TimeSpan.FromSeconds(player.BuyStorm(request.Currency));
        // One storm serves all these mines, and a time that is null stays null. CollapseAt does
        // not move, so a layer due at 12:30 under a roof that falls at 12:00 is dug in time once
        // an hour is taken off.
        mines.ForEach(mine => (mine.End, mine.Cooldown) = (mine.End - saved, mine.Cooldown - saved));
        return new(mines);
    }
}
