using Fernhollow.Model.Core;

namespace Fernhollow.Model.Community.Config;

/// <summary>The score to beat for one level of a badge.</summary>
public sealed class DataBadges
{
    public int Id { get; init; }
    public int Level { get; init; }
    public BadgeType Type { get; init; }
    public int NeededScore { get; init; }
}
