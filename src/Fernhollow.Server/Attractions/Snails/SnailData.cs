/*
 * Checks the config tables of snails, dwarfs, races and the licence quest, one table after
 * another, for things that the snail features rely on.
 */
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Attractions.Snails;

/// <summary>What the game takes for granted in the tables of snails and races.</summary>
internal sealed class SnailData : IDataRules
{
    private const int MostRivals = 3;

    public void Check(DataCheck check, FernConfigData config)
    {
        // A new SnailsData with only its id set has to yield a speed. SnailHouseFeature's Repair
        // counts on level 1, because its search throws when no level matches.
        Rows(config.Snails)
            .CountsFromOne()
            .Names(config.RaceTracks, snail => snail.FavouriteRaceTrack)
            .Each(snail => new SnailsData { SnailId = snail.Id }.Speed(config) > 0, "it has no first level")
            .Each(snail => config.SnailStyles.Values.Any(style => style.SnailId == snail.Id), "it has no style");
        Rows(config.SnailStyles).Unique(style => style.SnailId).NamesAll(config.SnailBodyParts, style => style.Parts());
        Rows(config.Dwarfs).CountsFromOne();
        // A track without UnlockedByTrack passes. If the opening level is left out, it is looked
        // up as 0.
        Rows(config.RaceTracks)
            .CountsFromOne()
            .Names(config.Biomes, track => track.Biome)
            .Each(track => config.TrackLevel(track.Id, 1) is not null, "it has no first level")
            .Each(
                track => track.UnlockedByTrack is not { } before || config.TrackLevel(before, track.UnlockedByTrackLevel ?? 0) is not null,
                "the level that opens it does not exist");
        // Levels must run without a gap, as a win moves the player up by one: rows 1, 2 and 4 fail
        // at 4.
        Rows(config.RaceTrackLevels)
            .Names(config.RaceTracks, level => level.TrackId)
            .NamesAll(config.RaceTrackRewardPools, level => level.RewardPools)
            .Each(level => level.Level == 1 || config.TrackLevel(level.TrackId, level.Level - 1) is not null, "the level below is missing")
            .Each(level => level is { Duration: > 0, MinDistanceForWin: > 0, RewardPools: not [] }, "it lacks a time, a goal or a prize")
            .Each(level => level.MinProductAmount <= level.MaxProductAmount, "its food's bounds are the wrong way round")
            .Each(level => level.CompetitorAmount <= MostRivals, $"the racecourse has lanes for {MostRivals} rivals");
        Rows(config.RaceTrackRewardPools)
            .Each(pool => pool.MinSC <= pool.MaxSC && pool.MinXP <= pool.MaxXP, "its bounds are the wrong way round");
        // RaceFeature refuses to start without a licence, so the quest has to exist and grant it;
        // other quests pass whether they do or not.
        Rows(config.SnailQuests)
            .Has([config.LicenseQuestId])
            .Each(quest => quest.RewardLicense || quest.Id != config.LicenseQuestId, "it does not give the licence");
    }
}
