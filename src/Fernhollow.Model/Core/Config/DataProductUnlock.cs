namespace Fernhollow.Model.Core.Config;

/// <summary>The level-up or quest that unlocks a product, and the stock that comes with it.</summary>
public sealed class DataProductUnlock
{
    public int Id { get; init; }
    public int Product { get; init; }
    public int Amount { get; init; }

    /// <summary>The level that is left, so the player sees it as one higher.</summary>
    public int? Level { get; init; }

    public int? Quest { get; init; }
}
