using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>How a kind of need looks, as its owner states it.</summary>
/// <param name="HeadingKey">Stands over a quest's needs of this kind.</param>
/// <param name="Picture">Null for a thing that cannot be shown.</param>
public sealed record NeedLook(string HeadingKey, Func<NeedItem, Sprite?> Picture)
{
    /// <summary>Of a kind that nobody has claimed.</summary>
    public static NeedLook None { get; } = new("", _ => null);

    /// <summary>The name of the thing itself, by its id.</summary>
    public Func<int, string> Name { get; init; } = _ => "";

    /// <summary>The picture of what yields it, if its own picture leaves that open.</summary>
    public Func<NeedItem, Sprite?>? Source { get; init; }

    /// <summary>The plant that it is or comes from; null for what no field yields.</summary>
    public Func<NeedItem, DataProduct?> Plant { get; init; } = _ => null;

    /// <summary>Whether it lies in a storage, whose stock a quest then tells.</summary>
    public bool IsStored { get; init; }

    /// <summary>Leads to the place where it is earned; null where there is no such way.</summary>
    public Func<NeedItem, Action?> Way { get; init; } = _ => null;

    /// <summary>Its line in the quest bubble, by how much of it is held; the bubble keeps silent about a kind without one.</summary>
    public Func<NeedItem, long, string>? Goal { get; init; }

    /// <summary>The line of what has a picture that texts can hold.</summary>
    public static string PicturedGoal(NeedItem need, long held) => GoalLine(CurrencyHelper.SpriteTag(need.Id), held, need.Amount);

    /// <summary>A thing, and how much of it there is and must be.</summary>
    public static string GoalLine(string thing, long held, long needed) =>
        $"{thing}  {CurrencyHelper.GetAmountFormated(held)} / {CurrencyHelper.GetAmountFormated(needed)}<br>";
}
