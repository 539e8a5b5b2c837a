using Fernhollow.Model.Park;

namespace Fernhollow.Model.Core;

/// <summary>One thing that a quest, a level or a grant gives.</summary>
public readonly record struct RewardItem(RewardType Type, int Id, int Amount)
{
    /// <summary>The group that <see cref="Id"/> belongs to, for decoration parts.</summary>
    public ParkDecorationType DecorationType { get; init; }

    /// <summary>The premium offer given, for rewards of the kind offer.</summary>
    public string? OfferId { get; init; }

    /// <summary>The rewards that owners book for this one: itself, or for the trio each special dwarf.</summary>
    public RewardItem[] Parts() => Type is RewardType.SpecialDwarfTrio
        ? [this with { Type = RewardType.Dirigent }, this with { Type = RewardType.ParkRanger }, this with { Type = RewardType.Beekeeper }]
        : [this];
}
