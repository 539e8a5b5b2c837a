using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>One requirement, as it is shown and taken.</summary>
public sealed class NeededData(NeededType neededType, int id, int amount, Sprite? sprite, int? dropType = null, int? raceTrackLevel = null)
{
    public NeededData(NeededType neededType, string id, Sprite? sprite) : this(neededType, 0, 0, sprite) => OfferId = id;

    public NeededType NeededType { get; } = neededType;
    public int NeededId { get; } = id;
    public int NeededAmount { get; } = amount;
    public Sprite? NeededSprite { get; } = sprite;
    public int? DropType { get; } = dropType;
    public int? RaceTrackLevel { get; } = raceTrackLevel;
    public string? OfferId { get; }

    public NeedItem Item => new(NeededType, NeededId, NeededAmount) { DropType = DropType, RaceTrackLevel = RaceTrackLevel };

    /// <summary>How much of it the player has; 0 for the customers served, which each quest counts.</summary>
    public long Held => Owners.All.Held(Item);

    /// <summary>The record of a need that a configuration row lists.</summary>
    public static NeededData Of(NeedItem item) =>
        new(item.Type, item.Id, item.Amount, Owners.All.LookOf(item.Type).Picture(item), item.DropType, item.RaceTrackLevel);
}
