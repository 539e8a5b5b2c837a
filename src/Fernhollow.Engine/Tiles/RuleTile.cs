namespace Fernhollow.Engine.Tiles;

/// <summary>A sprite, and what it asks of the four neighbours: a kind of neighbour each, or 0 for any.</summary>
public sealed record TileRule(Sprite? Sprite, int Up = 0, int Right = 0, int Down = 0, int Left = 0)
{
    internal int[] Neighbors { get; } = [Up, Right, Down, Left];
}

/// <summary>A tile that shows the first of its rules that fits the neighbours. If it lies flat, rules may be turned.</summary>
public class RuleTile(params IReadOnlyList<TileRule> rules) : Tile
{
    /// <summary>The kinds of neighbour.</summary>
    public const int This = 1, NotThis = 2;

    public override TileData GetTileData(GridPoint cell, TileLayer layer)
    {
        Tile?[] around =
            [layer[cell + GridPoint.Up], layer[cell + GridPoint.Right], layer[cell + GridPoint.Down], layer[cell + GridPoint.Left]];
        foreach (var rule in rules)
        {
            for (var turns = 0; turns < (LiesFlat ? around.Length : 1); turns++)
            {
                if (Fits(rule, around, turns))
                {
                    return new TileData(rule.Sprite, turns);
                }
            }
        }

        return default;
    }

    public virtual bool RuleMatch(int neighbor, Tile? other) => neighbor switch
    {
        This => other == this,
        NotThis => other != this,
        _ => true,
    };

    private bool Fits(TileRule rule, Tile?[] around, int turns)
    {
        for (var side = 0; side < around.Length; side++)
        {
            if (!RuleMatch(rule.Neighbors[side], around[(side + turns) % around.Length]))
            {
                return false;
            }
        }

        return true;
    }
}
