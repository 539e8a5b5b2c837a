/*
 * Holds the rules common to gardens in which a crop grows for a fixed time and is then harvested
 * for its size. A subclass supplies the player's state, the config's crop family, what a new
 * garden comes with and how a crop is put in. A garden rests while its Growth is null, and only
 * then can dwarfs be placed or removed and Start be called. While it grows, CollectPin and Rain
 * add to Growth.Boosts, until Finish turns the size into coins, drops and experience and clears
 * the garden. Rules refuse by throwing Refusal.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.MonsterPlants.Config;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.MonsterPlants;

/// <summary>A player's unlocked plants or honeys, and the gardens for them.</summary>
public abstract class ChoirState<TGarden>
    where TGarden : ChoirGarden
{
    public List<OwnedCrop> Crops { get; init; } = [];
    public List<TGarden> Gardens { get; init; } = [];

    public OwnedCrop? Crop(int productId) => Crops.Find(crop => crop.ProductId == productId);

    /// <summary>The garden that a request names, refusing one that is not the player's.</summary>
    public TGarden Garden(int gardenId) => Gardens.Find(garden => garden.GardenId == gardenId) ?? throw new Refusal("garden_not_owned");
}

/// <summary>The rules that monster and bee gardens share: buying, clearing, the dwarfs' songs, the rain and the harvest.</summary>
/// <param name="helperHouse">The building to which only the owner of the first crop may donate.</param>
internal abstract class ChoirFeature<TGarden>(ChoirCalls<TGarden> calls, FeatureType house, FeatureType helperHouse, Deed harvests)
    : ServerFeature
    where TGarden : ChoirGarden
{
    public override void Map(Routes routes)
    {
        routes.Map(calls.Overview, player => new ChoirGardenList<TGarden>(StateOf(player).Gardens));
        routes.Map(calls.Buy, Buy);
        routes.Map(calls.Upgrade, Upgrade);
        routes.Map(calls.RemoveBlocker, RemoveBlocker);
        routes.Map(calls.PlaceDwarf, PlaceDwarf);
        routes.Map(calls.RemoveDwarf, RemoveDwarf);
        routes.Map(calls.Start, Start);
        routes.Map(calls.CollectPin, CollectPin);
        routes.Map(calls.Rain, Rain);
        routes.Map(calls.Finish, Finish);
    }

    public override void OnDonating(Player player, FeatureType target) =>
        Refuse.If(
            target == helperHouse && StateOf(player).Crop(FamilyOf(player.Config).Crops.First().ProductId) is null, Errors.NotAvailable);

    public override void Repair(Player player)
    {
        var state = StateOf(player);
        var family = FamilyOf(player.Config);
        state.Crops.RemoveAll(owned => family.Crops.All(crop => crop.ProductId != owned.ProductId));
        // Start and Upgrade look a crop up by its exact level, so a level without a row is moved
        // to one that has it.
        state.Crops.ForEach(owned => owned.Level =
            Repairs.NearestLevel(owned.Level, family.Levels.Where(row => row.ProductId == owned.ProductId).Select(row => row.Level)));
        // Walks a copy, because gardens are removed from the list within the loop.
        foreach (var garden in state.Gardens.ToList())
        {
            garden.Dwarfs.RemoveAll(dwarf => !player.Config.Dwarfs.ContainsKey(dwarf.DwarfId));
            if (family.Gardens.All(row => row.Id != garden.GardenId))
            {
                // Dwarfs are lent to a garden by id, so they are handed back before the garden
                // that holds them is gone.
                garden.Dwarfs.ForEach(dwarf => player.DwarfRoster.Release(dwarf.DwarfId));
                state.Gardens.Remove(garden);
            }
            else if (garden.Growth is { } growth && state.Crop(growth.ProductId) is null)
            {
                // Finish looks the crop up among those owned and would refuse, so a growth without
                // its crop could not be harvested.
                garden.Clear();
            }
        }
    }

    protected abstract ChoirState<TGarden> StateOf(Player player);

    protected abstract CropFamily FamilyOf(FernConfigData config);

    /// <summary>A garden that was just bought, with what only its kind comes with.</summary>
    protected abstract TGarden Found(Player player, DataChoirGarden row);

    /// <summary>Puts the crop into a resting garden.</summary>
    protected abstract Growth Sow(Player player, TGarden garden, OwnedCrop crop, DateTime end);

    protected void ClaimCrops(Owners owners, RewardType reward, NeededType need)
    {
        owners.Reward(reward, Unlock, config => FamilyOf(config).Crops.Select(crop => crop.ProductId));
        // Progress towards such a need is the crop's largest harvest so far, not a sum of
        // harvests; a crop not unlocked counts as 0.
        owners.Need(need, (player, wanted) => StateOf(player).Crop(wanted.Id)?.Highscore ?? 0);
    }

    protected static Growth GrowthIn(TGarden garden) => garden.Growth ?? throw new Refusal("nothing_grows");

    /// <summary>The garden's crop, refusing one that is past being made larger.</summary>
    protected static Growth Unripe(Player player, TGarden garden)
    {
        var growth = GrowthIn(garden);
        Refuse.Unless(player.IsBefore(growth.End), "already_ripe");
        return growth;
    }

    /// <summary>A free field for a new blocker.</summary>
    protected static int AnyFreeField(Player player, TGarden garden) =>
        player.Random.GetItems([.. Enumerable.Range(0, ChoirGarden.FieldCount).Where(garden.IsFree)], 1)[0];

    /// <summary>A harvest has been paid.</summary>
    protected virtual void OnHarvested(Player player, OwnedCrop crop, int size) { }

    private static void Pay(Player player, int currency, int? coins, int? premium)
    {
        // A null price means that the thing is not sold in that currency, and an unknown currency
        // has none either. Both are refused as an invalid request before the wallet is touched.
        var price = currency switch { CurrencyIds.Money => coins, CurrencyIds.Premium => premium, _ => null };
        player.Wallet.Pay(currency, price ?? throw new Refusal(Errors.InvalidRequest));
    }

    private void Unlock(Player player, RewardItem reward)
    {
        var state = StateOf(player);
        if (state.Crop(reward.Id) is null)
        {
            state.Crops.Add(new OwnedCrop { ProductId = reward.Id });
        }
    }

    private OwnedCrop Owned(Player player, int productId) => StateOf(player).Crop(productId) ?? throw new Refusal("product_not_unlocked");

    private TGarden Resting(Player player, int gardenId) =>
        StateOf(player).Garden(gardenId) is { Growth: null } garden ? garden : throw new Refusal("already_growing");

    private ChoirGardenAnswer<TGarden> Buy(Player player, MonsterPlantCurrencyIdRequestData request)
    {
        player.Require(house);
        var state = StateOf(player);
        // Gardens are sold in the config's order: with 1, 2 and 3 listed and 1 owned, only a
        // request for 2 passes. Once all are owned, next is null and the request is refused.
        var next = FamilyOf(player.Config).Gardens.FirstOrDefault(row => !state.Gardens.Exists(owned => owned.GardenId == row.Id));
        Refuse.If(next is null || next.Id != request.GardenId, Errors.NotAvailable);
        Pay(player, request.Currency, next.SCPrice, next.HCPrice);

        // Runs after the payment, as it may already grant things, and before the garden joins the
        // list, since a monster garden picks its tent by the number of gardens owned so far.
        var garden = Found(player, next);
        Block(next.AmountStumps, MonsterGardenBlockerData.Stump, FieldBlockedState.BlockedStump);
        Block(next.AmountStones, MonsterGardenBlockerData.Stone, FieldBlockedState.BlockedStone);
        state.Gardens.Add(garden);
        player.Grant(next.DefaultDwarfs.Select(id => new RewardItem(RewardType.Dwarf, id, 1)));
        return new(garden);

        void Block(int count, string type, FieldBlockedState blocker)
        {
            for (var i = 0; i < count; i++)
            {
                // Each blocker is added before the next field is drawn, so the draw sees the
                // fields already taken, a tent's included. One field must still be free, since
                // GetItems throws on an empty choice.
                garden.Blockers.Add(new(AnyFreeField(player, garden), (int)blocker, type, (int)blocker));
            }
        }
    }

    private UpgradeMonsterPlantResponseData Upgrade(Player player, UpgradeMonsterPlantData request)
    {
        var crop = Owned(player, request.ProductId);
        var next = FamilyOf(player.Config).Level(crop.ProductId, crop.Level + 1) ?? throw new Refusal(Errors.MaxLevelReached);
        Pay(player, request.Currency, next.SCPrice, next.HCPrice);
        return new(crop.Level = next.Level);
    }

    private void RemoveBlocker(Player player, MonsterPlantRemoveBlockerRequestData request)
    {
        var garden = StateOf(player).Garden(request.GardenId);
        var blocker = garden.BlockerOn(request.FieldId);
        // Tents cannot be cleared with this call; they go through the action that
        // MonsterGardenFeature.TentRemoval returns.
        Refuse.If(blocker is null || blocker.State == FieldBlockedState.BlockedTent, Errors.NotAvailable);
        // The price is already the one for the asked currency, so it is passed as both. Pay still
        // turns down any currency but its two.
        var price = player.Config.GetMonsterBlockerPrice(blocker.State, garden.RemovedBlockers, request.Currency);
        Pay(player, request.Currency, price, price);
        garden.Unblock(request.FieldId);
    }

    private void PlaceDwarf(Player player, MonsterPlantDwarfIdRequestData request)
    {
        var garden = Resting(player, request.GardenId);
        Refuse.Unless(garden.IsFree(request.FieldId), "field_not_free");
        player.DwarfRoster.Lend(request.DwarfId, garden.GardenId);
        garden.Dwarfs.Add(new() { FieldId = request.FieldId, DwarfId = request.DwarfId, PlacedInGardenId = garden.GardenId });
    }

    private void RemoveDwarf(Player player, MonsterPlantDwarfIdRequestData request)
    {
        var dwarfs = Resting(player, request.GardenId).Dwarfs;
        // Field and dwarf must both match, so that a request with a wrong field cannot release a
        // dwarf who still stands in the garden.
        var removed = dwarfs.RemoveAll(dwarf => dwarf.FieldId == request.FieldId && dwarf.DwarfId == request.DwarfId);
        Refuse.If(removed == 0, Errors.NotAvailable);
        player.DwarfRoster.Release(request.DwarfId);
    }

    private ChoirGardenAnswer<TGarden> Start(Player player, MonsterPlantProductIdRequestData request)
    {
        var garden = Resting(player, request.GardenId);
        var crop = Owned(player, request.ProductId);
        var config = player.Config;
        var duration = (FamilyOf(config).Level(crop.ProductId, crop.Level) ?? throw new Refusal(Errors.NotAvailable)).Duration();
        // Sow must return the very object that it put into the garden, because the boosts below
        // are added to it.
        var growth = Sow(player, garden, crop, player.Now + duration);
        garden.HasDirigent = player.DwarfRoster.ConductorLevel > 0;
        foreach (var placed in garden.Dwarfs)
        {
            if (garden.HasDirigent)
            {
                // The size counts the conducted songs by itself, but knows nothing of favourites, nor of the last song over the ripe crop.
                var dwarf = player.DwarfRoster.Owned(placed.DwarfId);
                var strength = dwarf.StrengthFor(config, crop.ProductId);
                var bonus = strength - dwarf.Strength(config);
                // For a dwarf of plain strength 10 who has 12 for this crop, bonus is 2: the
                // boosts gain 12 for the last song, and what Led makes of the 2 over the duration.
                growth.Boosts += strength + CropFamily.Led(bonus, dwarf.Period(config), duration, player.DwarfRoster.ConductorLevel);
            }
            else
            {
                // Without a conductor the player collects the songs by hand, and the first is due
                // at once.
                placed.NextPin = player.Now;
            }
        }

        return new(garden);
    }

    private CollectSingingDwarfPinResponseData CollectPin(Player player, MonsterPlantFieldIdRequestData request)
    {
        var garden = StateOf(player).Garden(request.GardenId);
        var growth = GrowthIn(garden);
        var placed = garden.DwarfOn(request.FieldId);

        // Over a ripe crop every dwarf has one last song at once, and then no more.
        var isRipe = player.HasReached(growth.End);
        // A dwarf whose NextPin is null has no song to give. With a song due at minute 120 and a
        // crop ripe at 100, it can be taken from minute 100 on; the null set below then ends it.
        Refuse.Unless(placed is { NextPin: { } due } && (isRipe || player.HasReached(due)), Errors.NotReadyYet);
        var dwarf = player.DwarfRoster.Owned(placed.DwarfId);
        growth.Boosts += dwarf.StrengthFor(player.Config, growth.ProductId);
        placed.NextPin = isRipe ? null : player.Now + dwarf.Period(player.Config);
        return new(growth.Boosts, placed.NextPin);
    }

    // The end stays where it is, since a longer growth is a better one: the rain's minutes come on top.
    private MonsterGardenSummerRainResponseData Rain(Player player, MonsterPlantCurrencyIdRequestData request)
    {
        // Checked before the storm is bought, so nobody pays for rain on a ripe or empty garden.
        var growth = Unripe(player, StateOf(player).Garden(request.GardenId));
        // BuyStorm gives seconds, and a part of a minute is lost: 150 seconds count as 2 minutes,
        // which at 3 per minute adds 6 to the boosts.
        var minutes = (int)TimeSpan.FromSeconds(player.BuyStorm(request.Currency)).TotalMinutes;
        return new(growth.Boosts += minutes * FamilyOf(player.Config).Crop(growth.ProductId).SizePerMinute);
    }

    private FinishMonsterPlantResponseData Finish(Player player, MonsterPlantGardenIdRequestData request)
    {
        var garden = StateOf(player).Garden(request.GardenId);
        var family = FamilyOf(player.Config);
        var roster = player.DwarfRoster;
        var growth = GrowthIn(garden);
        Refuse.Unless(player.HasReached(growth.End), Errors.NotReadyYet);

        var crop = Owned(player, growth.ProductId);
        // The size is taken as of the growth's end, not of now, so waiting longer does not by
        // itself change it. It is worked out from the garden, so this must come before Clear.
        var harvest = family.YieldOf(crop, family.SizeOf(garden, roster.Dwarfs, roster.ConductorLevel, growth.End), player.Now);
        garden.Clear();
        crop.Highscore = Math.Max(crop.Highscore, harvest.Size);
        player.Stock.AddDrops(crop.ProductId, harvest.Drops, family.DropType);
        player.Wallet.Add(CurrencyIds.Money, harvest.Coins);
        player.AddExperience(harvest.Experience);
        player.Count(harvests);

        OnHarvested(player, crop, harvest.Size);
        return new(harvest.Size);
    }
}
