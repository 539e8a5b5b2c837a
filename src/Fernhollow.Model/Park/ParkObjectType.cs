namespace Fernhollow.Model.Park;

/// <summary>How a decoration is drawn.</summary>
public enum ParkObjectType
{
    Figure = 1,
    Sprite = 2,
    Tile = 3,
    RuleTile = 4,
    AnimatedTile = 5,
}
