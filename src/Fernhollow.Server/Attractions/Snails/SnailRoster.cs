using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Attractions.Snails;

/// <summary>A player's snails. Every feature borrows its snails here, so each is in one place at a time.</summary>
public sealed class SnailRoster : IPlayerState
{
    public const string NotOwned = "snail_not_owned", InUse = "snail_already_placed";

    public static string Key => "snails";

    public List<SnailsData> Snails { get; init; } = [];

    /// <summary>The snail that a request names, refusing one that is not the player's.</summary>
    public SnailsData Owned(int snailId) => Snails.Kind(snailId) ?? throw new Refusal(NotOwned);

    /// <summary>Gives a snail to a feature, refusing one that is at work somewhere already.</summary>
    /// <param name="place">What the client will see as its <see cref="SnailsData.Racing"/>.</param>
    public SnailsData Lend(int snailId, int place)
    {
        var snail = Owned(snailId);
        Refuse.If(snail.IsInUse, InUse);
        snail.Racing = place;
        return snail;
    }

    /// <summary>Takes a snail back from the feature that borrowed it.</summary>
    public void Release(int snailId) => Snails.Kind(snailId)?.Racing = null;
}

/// <summary>A player's licence, their standing on the tracks and their running race.</summary>
public sealed class RaceState : IPlayerState
{
    public static string Key => "races";

    public bool Licensed { get; set; }

    /// <summary>By track, once a race has been won there; <see cref="PlayerSnails"/> adds the tracks that are merely open.</summary>
    public Dictionary<int, int> Levels { get; init; } = [];

    public Dictionary<int, int> Highscores { get; init; } = [];
    public SnailRaceData? Race { get; set; }
}

/// <summary>The way to a player's snails and races.</summary>
public static class PlayerSnails
{
    extension(Player player)
    {
        public SnailRoster SnailRoster => player.State<SnailRoster>();

        public RaceState Races => player.State<RaceState>();

        /// <summary>The level to race next on each track that is open to the player.</summary>
        public Dictionary<int, int> TrackLevels()
        {
            var reached = player.Races.Levels;
            return player.Config.RaceTracks.Values
                .Where(track => track.UnlockedByTrack is not { } before || reached.GetValueOrDefault(before) >= track.UnlockedByTrackLevel)
                .ToDictionary(track => track.Id, track => reached.GetValueOrDefault(track.Id, 1));
        }
    }
}
