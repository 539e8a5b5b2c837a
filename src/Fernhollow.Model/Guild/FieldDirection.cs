namespace Fernhollow.Model.Guild;

/// <summary>Where a booster field points.</summary>
public enum FieldDirection
{
    Left = 0,
    Right = 1,
    Up = 2,
    Down = 3,
    LeftUp = 4,
    RightUp = 5,
    RightBottom = 6,
    LeftBottom = 7,
}
