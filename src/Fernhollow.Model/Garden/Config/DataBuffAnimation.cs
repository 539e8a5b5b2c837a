namespace Fernhollow.Model.Garden.Config;

/// <summary>The look and the numbers of the dwarfs who stroll through a protected garden.</summary>
public sealed class DataBuffAnimation
{
    public int Id { get; init; }
    public BuffType BuffType { get; init; }
    public string SkinName { get; init; } = "bug";
    public string AnimationName { get; init; } = "BugProtect";
    public int MinAmount { get; init; } = 2;
    public int MaxAmount { get; init; } = 5;
    public int Interval { get; init; } = 5;
    public int Chance { get; init; } = 10;
}
