namespace Fernhollow.Model.Core.Config;

/// <summary>The level or quest that unlocks a feature.</summary>
public sealed class DataFeatureUnlock
{
    public int Id { get; init; }
    public FeatureType Feature { get; init; }
    public int Icon { get; init; }

    /// <summary>The level as the player sees it.</summary>
    public int? NeededLevel { get; init; }

    public int? NeededQuest { get; init; }
    public bool ShowInRewards { get; init; }
}

/// <summary>A feature by name.</summary>
public sealed class DataFeature
{
    public int Id { get; init; }
    public FeatureType Name { get; init; }
}

/// <summary>A date before which the rows that name it stay hidden.</summary>
public sealed class DataReleaseFeature
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public DateTime Date { get; init; }
}
