using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>One requirement, as it is shown and taken.</summary>
// TODO(interface): the other constructor and members.
public sealed class NeededData(NeededType neededType, int id, int amount, Sprite? sprite, int? dropType = null)
{
    public NeededType NeededType { get; } = neededType;
    public int NeededId { get; } = id;
    public int NeededAmount { get; } = amount;
    public Sprite? NeededSprite { get; } = sprite;
    public int? DropType { get; } = dropType;
}
