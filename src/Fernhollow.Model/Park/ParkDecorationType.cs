namespace Fernhollow.Model.Park;

/// <summary>The kinds of thing that can be placed in a park.</summary>
public enum ParkDecorationType
{
    none = 0,
    decoration = 1,
    path = 2,
    ground = 3,
    firstGround = 4,
    border = 5,
    contestdecoration = 6,
    thirdGround = 7,
}
