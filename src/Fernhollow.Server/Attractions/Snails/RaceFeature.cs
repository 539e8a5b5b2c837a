/*
 * Runs one snail race per player at a time. Start checks the licence and the track level, borrows
 * a snail and a dwarf and fixes speed, length and food; Boost feeds the snail while the race
 * lasts; Finish hands both back, records the distance and pays a full or reduced prize. The
 * running race sits in player.Races.Race, and its TrackId is the id of a level row, not of a
 * track. Winning raises the level that TrackLevels offers next.
 */
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Server.Garden;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Server.Attractions.Snails;

/// <summary>The snail races. Covering a level's distance in its time wins the next level; the rivals are only for show.</summary>
internal sealed class RaceFeature : ServerFeature, IOwner
{
    /// <summary>The strength of a dwarf that is worth a metre a minute.</summary>
    private const double StrengthPerMetre = 60;

    /// <summary>
    /// Divides a loser's prize: 75 coins become 18, as the division drops the rest.
    /// </summary>
    private const int LosersShare = 4;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Snails.RaceTrackOverview, player => new RaceTrackOverviewResponseData(player.Races.Race));
        routes.Map(ApiCalls_Snails.StartRace, Start);
        routes.Map(ApiCalls_Snails.BoostRace, Boost);
        routes.Map(ApiCalls_Snails.FinishRace, Finish);
    }

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.SnailraceLicense, (player, _) => player.Races.Licensed = true);
        owners.Need(NeededType.RaceTrackLevel, (player, need) => player.TrackLevels().GetValueOrDefault(need.Id));
    }

    public override void Repair(Player player)
    {
        var state = player.Races;
        var config = player.Config;
        state.Levels.KeepKnown(config.RaceTracks);
        state.Highscores.KeepKnown(config.RaceTracks);
        // A stored level above the table's top is lowered to it: 12 becomes 10 when the track ends
        // at 10.
        state.Levels.ToList().ForEach(track => state.Levels[track.Key] = Math.Min(track.Value, config.TopLevel(track.Key)));
        if (state.Race is { } race && !(config.RaceTrackLevels.ContainsKey(race.TrackId) && config.Products.ContainsKey(race.ProductId)
            && config.Snails.ContainsKey(race.Snail.SnailId) && config.Dwarfs.ContainsKey(race.Dwarf.DwarfId)))
        {
            End(player, race);
        }
    }

    private static RaceTrackOverviewResponseData Start(Player player, StartSnailRaceRequestData request)
    {
        player.Require(FeatureType.SnailRaceHouse);
        var state = player.Races;
        var config = player.Config;
        var level = player.Config.RaceTrackLevels.Known(request.TrackId);
        Refuse.Unless(state.Licensed, "snailrace_no_license");
        Refuse.If(state.Race is not null, Chores.Running);
        // Only the level the player stands at may be raced, neither an earlier nor a later one. A
        // closed track is missing from TrackLevels and yields 0.
        Refuse.Unless(player.TrackLevels().GetValueOrDefault(level.TrackId) == level.Level, Errors.NotAvailable);

        var snail = player.SnailRoster.Lend(request.SnailId, level.Id);
        var dwarf = player.DwarfRoster.Lend(request.DwarfId, level.Id);
        var kind = config.Snails[snail.SnailId];
        var bonus = kind.FavouriteRaceTrack == level.TrackId ? kind.FavouriteBonusPercent : 0;
        var length = TimeSpan.FromMinutes(level.Duration);
        // A favourite track raises the snail's speed in percent, and the dwarf adds whole metres,
        // rounded up. A speed of 50 with a bonus of 20 and a strength of 90 gives 50 * 120 / 100 +
        // 2 = 62.
        return new(state.Race = new SnailRaceData
        {
            TrackId = level.Id,
            Snail = snail,
            Dwarf = dwarf,
            Speed = (snail.Speed(config) * (100 + bonus) / 100) + (int)Math.Ceiling(dwarf.Strength(config) / StrengthPerMetre),
            Start = player.Now,
            Duration = (int)length.TotalSeconds,
            Finished = player.Now + length,
            NextBoost = player.Now,
            ProductId = player.AnyFood(product => product.Biome == config.RaceTracks[level.TrackId].Biome),
            ProductAmount = player.Roll(level.MinProductAmount, level.MaxProductAmount),
        });
    }

    private static RaceTrackOverviewResponseData Boost(Player player)
    {
        var race = player.Races.Race ?? throw new Refusal(Chores.NotRunning);
        Refuse.Unless(player.IsBefore(race.Finished), Chores.NotRunning);
        Refuse.Unless(player.HasReached(race.NextBoost), Errors.NotReadyYet);
        player.TakeSparingSeeds(race.ProductId, race.ProductAmount);
        race.Boosts++;
        var next = player.Now.AddSeconds(player.Config.BoostCooldown);
        // Null is stored when the cooldown would last to the finish or beyond. With a finish at
        // 12:10 and a cooldown of 5 minutes, a boost at 12:04 leaves 12:09, one at 12:05 leaves
        // null.
        race.NextBoost = next < race.Finished ? next : null;
        return new(race);
    }

    private static FinishSnailRaceResponseData Finish(Player player)
    {
        var state = player.Races;
        var config = player.Config;
        var race = state.Race ?? throw new Refusal(Chores.NotRunning);
        Refuse.Unless(player.HasReached(race.Finished), Errors.NotReadyYet);
        // The local variable keeps the race for the scoring below after End has emptied the
        // player's state.
        End(player, race);

        var level = config.RaceTrackLevels[race.TrackId];
        // Fractions are cut off, so 999.9 falls short of a goal of 1000.
        var distance = (int)race.DistanceAt(DateTime.MaxValue);
        var isWon = distance >= level.MinDistanceForWin;
        state.Highscores[level.TrackId] = Math.Max(state.Highscores.GetValueOrDefault(level.TrackId), distance);
        if (isWon)
        {
            // A win at the top level leaves the player there, free to race it again.
            state.Levels[level.TrackId] = Math.Min(level.Level + 1, config.TopLevel(level.TrackId));
        }

        var prize = Prize(player, level, share: isWon ? 1 : LosersShare);
        player.Wallet.Add(CurrencyIds.Money, prize.SC);
        player.AddExperience(prize.XP);
        player.Count(Deed.SnailRaces);
        return new(distance, prize);
    }

    private static SnailraceRewardData Prize(Player player, DataRaceTrackLevels level, int share)
    {
        // Either one pool drawn by chance or all of them. The rolls are added up before the share
        // is applied, so rounding happens once.
        var pools = Array.ConvertAll(
            level.ChooseOneRewardPoolAtRandom ? [player.AnyOf(level.RewardPools)] : level.RewardPools,
            id => player.Config.RaceTrackRewardPools[id]);
        return new(
            pools.Sum(pool => player.Roll(pool.MinSC, pool.MaxSC)) / share, pools.Sum(pool => player.Roll(pool.MinXP, pool.MaxXP)) / share);
    }

    private static void End(Player player, SnailRaceData race)
    {
        player.SnailRoster.Release(race.Snail.SnailId);
        player.DwarfRoster.Release(race.Dwarf.DwarfId);
        player.Races.Race = null;
    }
}
