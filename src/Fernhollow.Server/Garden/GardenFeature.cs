/*
 * Binds the calls of the normal gardens to their handlers, and keeps a player's garden state valid
 * on repair, creation and loading. Batches of field actions go to a BatchReplay and removals to
 * Removals, while the other calls are handled here. A handler that names an owned garden gets it
 * through player.Garden, which refuses one that is not owned. Those that load a garden or start a
 * storm first advance it to now, so that removals and rain already due take effect before anything
 * new.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Services;

namespace Fernhollow.Server.Garden;

/// <summary>The normal gardens: owning them, working their fields, boosts and storms.</summary>
internal sealed class GardenFeature : ServerFeature, IOwner
{
    internal const string AlreadyOwned = "garden_already_owned";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Garden.GardenAll, List);
        routes.Map(ApiCalls_Garden.GardenLoad, Load);
        // Each request gets its own BatchReplay, because that object holds the clock and the
        // touched products of a single run.
        routes.Map(ApiCalls_Garden.GardenApply, (player, batch) => new BatchReplay(player, player.Garden(batch.GardenId)).Run(batch));
        routes.Map(ApiCalls_Garden.GardenBuy, Buy);
        routes.Map(ApiCalls_Garden.PlaceBoosterField, Boost);
        routes.Map(ApiCalls_Garden.GardenSummerStorm, Storm);
        routes.Map(ApiCalls_Garden.GardenSummerStormUpgrade, UpgradeStorm);
        routes.Map(ApiCalls_Garden.GardenComplete, Removals.Skip);
        routes.Map(ApiCalls_Garden.GardenRemove, Removals.ClearAll);
        routes.MapVideo(VideoAdType.removeBlockers, Removals.CreditVideo);
        routes.Map(ApiCalls_Garden.MinigameCollect, CollectMinigame);
    }

    /// <summary>
    /// The order matters: gardens without a configuration row must go before CropKind.Of looks
    /// their rows up, and the first garden must be there before Shown can fall back to it.
    /// </summary>
    public override void Repair(Player player)
    {
        var (state, config) = (player.Gardens, player.Config);
        player.User.SummerStormLevel = Repairs.NearestLevel(player.User.SummerStormLevel, config.SummerStormLevels.Keys);
        state.Owned.KeepKnown(config.Garden);
        state.Protections.RemoveWhere((kind, _) => !config.Events.ContainsKey((int)kind));
        player.AddGarden(GardenRules.FirstGarden);
        state.Shown = state.Owned.ContainsKey(state.Shown) ? state.Shown : GardenRules.FirstGarden;
        foreach (var garden in state.Owned.Values)
        {
            Array.ForEach(garden.Plots, plot => plot.DropUnknown(config, CropKind.Of(config, garden)));
        }
    }

    public override void OnPlayerCreated(Player player) => player.AddGarden(GardenRules.FirstGarden);

    public override void OnPlayerLoading(Player player) => StartMinigameDay(player);

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Garden, (player, reward) => player.AddGarden(reward.Id), config => config.Garden.Keys);
        foreach (var kind in (RewardType[])[RewardType.GardenEvent, RewardType.WeedProtection, RewardType.AphidProtection])
        {
            // The reward's id is the kind of blocker and its amount counts days, so an amount of 3
            // protects for three days.
            owners.Reward(
                kind,
                (player, reward) => player.AddProtection((FieldBlockedState)reward.Id, TimeSpan.FromDays(reward.Amount)),
                config => config.OrderedBuffAnimations.Keys.Select(kind => (int)kind));
        }
    }

    /// <summary>
    /// Reading PaidStormsToday clears the counts when the day has changed, so even a listing can
    /// write to the state.
    /// </summary>
    private static GardenListData List(Player player) => new(
        [.. player.NormalGardens.Select(garden => GardenReport.Of(player, garden))],
        player.Gardens.Protections.ToDictionary(protection => protection.Key.ToString("D"), protection => protection.Value),
        player.PaidStormsToday);

    internal static Model.Garden.Garden Load(Player player, GardenIdData request)
    {
        var garden = player.Garden(request.GardenId);
        garden.AdvanceTo(player.Now);
        // This must follow AdvanceTo, which lifts aphids whose removal is over. With 100 seconds
        // left at that moment and a rain of 30 still falling, halving first leaves 20, but taking
        // the rain off first would leave 35.
        Array.ForEach(garden.Plots, plot => plot.EndRain());
        player.Gardens.Shown = garden.Id;
        // The next batch starts its clock here, so its actions cannot be dated before this load.
        garden.SettledUntil = player.Now;
        Spawning.LetPestsIn(player, garden);
        return GardenReport.Of(player, garden);
    }

    private static void Buy(Player player, GardenBuyData request)
    {
        player.Require(FeatureType.GardenSelection);
        var garden = player.Config.Garden.Known(request.GardenId);
        Refuse.If(player.Gardens.Owned.ContainsKey(garden.Id), AlreadyOwned);
        Refuse.If(garden.Blocked || garden.HideInOverview || garden.IsHerbGarden, Errors.NotAvailable);
        Refuse.Unless(player.User.UnlockedBiomes.Contains(garden.Biome), "biome_locked");
        // Payment comes last, after the refusals above; BuyGarden itself refuses a currency that
        // is neither of the garden's prices.
        player.BuyGarden(garden, request.CurrencyId);
    }

    internal static Model.Garden.Garden Boost(Player player, PlaceBoostFieldRequestData request)
    {
        var garden = player.Garden(request.GardenId);
        Refuse.If(request.FieldIds.Length > player.User.BoostFields, "not_enough_boost_fields");
        foreach (var plot in request.FieldIds.Select(id => garden.Plots.ElementAtOrDefault(id)))
        {
            // The pattern refuses an unknown field id, which gives null, as well as a boosted
            // field. An id sent twice fails too, since its first turn has set BoostedAt.
            Refuse.If(plot is not { BoostedAt: null }, Errors.InvalidRequest);
            plot.BoostedAt = player.Now;
        }

        player.User.BoostFields -= request.FieldIds.Length;
        return GardenReport.Of(player, garden);
    }

    internal static void Storm(Player player, GardenSummerstormRequestData request)
    {
        // The first lesson calls a free storm long before the rain is unlocked.
        Refuse.Unless(player.Config.IsStormFree(player.User) || player.MayUse(FeatureType.Summerrain), Errors.NotAvailable);
        var garden = player.Garden(request.GardenId);
        // BuyRainOn ends the earlier rain on each field at once, so a removal already due has to
        // halve the time left before that.
        garden.AdvanceTo(player.Now);
        player.BuyRainOn(garden.Plots, request.Currency);
    }

    private static void UpgradeStorm(Player player)
    {
        player.Require(FeatureType.Summerrain);
        // The price is that of the level to be reached: at level 2 row 3 is paid, and past the
        // last row there is none.
        var next = player.Config.SummerStormLevels.GetValueOrDefault(player.User.SummerStormLevel + 1);
        Refuse.If(next is null, Errors.MaxLevelReached);
        player.Wallet.Pay(next.Currency, next.Price);
        player.User.SummerStormLevel++;
    }

    private static void CollectMinigame(Player player)
    {
        // The day may have changed since the player was loaded, so the count is reset here as
        // well.
        StartMinigameDay(player);
        Refuse.If(player.User.MinigameCollected >= player.Config.MiniGameMaxCollect, Errors.NotAvailable);
        // The test sees the count before it rises, so only the day's first collection sets the
        // date that StartMinigameDay compares.
        if (player.User.MinigameCollected++ == 0)
        {
            player.User.MinigameFirstCollect = player.Today;
        }

        player.Wallet.Add(player.Config.MiniGameCurrency, player.Config.MiniGameCurrencyAmount);
    }

    private static void StartMinigameDay(Player player)
    {
        if (player.User.MinigameFirstCollect.Date != player.Today)
        {
            player.User.MinigameCollected = 0;
        }
    }
}
