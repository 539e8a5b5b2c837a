using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Attractions.Config;

/// <summary>A kind of racing snail.</summary>
public sealed class DataSnails
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int FavouriteRaceTrack { get; init; }
    public int FavouriteBonusPercent { get; init; }
    public int Rarity { get; init; }
    public int Speed { get; init; }
}

/// <summary>What reaching a level takes, and a snail's speed there.</summary>
public sealed class DataSnailLevels
{
    public int Id { get; init; }
    public int SnailId { get; init; }
    public int Level { get; init; }
    public int NeededSnails { get; init; }
    public int SCPrice { get; init; }
    public int Speed { get; init; }
}

/// <summary>The body parts of one kind of snail.</summary>
public sealed class DataSnailStyles
{
    public int Id { get; init; }
    public int SnailId { get; init; }
    public int AntennaSprite { get; init; }
    public int BodySprite { get; init; }
    public int EyeSprite { get; init; }
    public int EyeBlinkSprite { get; init; }
    public int HouseSprite { get; init; }
    public int MouthSprite { get; init; }

    public int[] Parts() => [AntennaSprite, BodySprite, EyeSprite, EyeBlinkSprite, HouseSprite, MouthSprite];
}

/// <summary>A body part in the snail atlas.</summary>
public sealed class DataSnailSprites
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public string FileName { get; init; } = "";
}

/// <summary>A race track and the track that leads to it.</summary>
public sealed class DataRaceTracks
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int Biome { get; init; }
    public int? UnlockedByTrack { get; init; }
    public int? UnlockedByTrackLevel { get; init; }
    public int[] Layers { get; init; } = [];
}

/// <summary>One level of a track; a race lasts a number of minutes.</summary>
public sealed class DataRaceTrackLevels
{
    public int Id { get; init; }
    public int TrackId { get; init; }
    public int Level { get; init; }
    public int Duration { get; init; }
    public int MinDistanceForWin { get; init; }
    public int MinProductAmount { get; init; }
    public int MaxProductAmount { get; init; }
    public int CompetitorAmount { get; init; }
    public int[] RewardPools { get; init; } = [];
    public bool ChooseOneRewardPoolAtRandom { get; init; }
}

/// <summary>The bounds of what a race pays.</summary>
public sealed class DataRaceTrackRewardPools
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int MinXP { get; init; }
    public int MaxXP { get; init; }
    public int MinSC { get; init; }
    public int MaxSC { get; init; }
    public int MinDrobs { get; init; }
    public int MaxDrobs { get; init; }
    public string? OfferId { get; init; }
}

/// <summary>A quest of the snail race line.</summary>
public sealed class DataSnailQuests : DataSingleProductQuest;
