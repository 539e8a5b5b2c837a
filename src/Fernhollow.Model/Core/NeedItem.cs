namespace Fernhollow.Model.Core;

/// <summary>One thing that a quest asks for. For a needed feature, the id is the feature's number.</summary>
public readonly record struct NeedItem(NeededType Type, int Id, int Amount)
{
    public int? DropType { get; init; }
    public int? RaceTrackLevel { get; init; }
}
