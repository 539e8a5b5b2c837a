using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>What a reward's picture is framed or marked with.</summary>
public enum RewardFrame { None, SeedPacket, Portrait, PuzzlePiece, Recipe }

/// <summary>How a kind of reward looks, as its owner states it.</summary>
/// <param name="Picture">Null for a thing that cannot be shown. An id that does not exist may throw.</param>
public sealed record RewardLook(Func<RewardItem, Sprite?> Picture)
{
    /// <summary>Of the kinds that have no look of their own.</summary>
    public static RewardLook None { get; } = new(_ => null);

    /// <summary>The name of the thing itself, by its id.</summary>
    public Func<int, string> Name { get; init; } = _ => "";

    /// <summary>What a tile's bubble says, by the thing's id.</summary>
    public Func<int, string> Hint { get; init; } = _ => "";

    /// <summary>What a tile writes for an amount.</summary>
    public Func<int, string> Amount { get; init; } = amount => CurrencyHelper.GetAmountFormated(amount);

    /// <summary>The words with which a chest announces it, in place of an amount.</summary>
    public string? NewsKey { get; init; }

    /// <summary>Whether tiles give it a ribbon and its name, as something that is now open to the player.</summary>
    public bool IsUnlock { get; init; }

    /// <summary>What that ribbon says, by the thing's id.</summary>
    public Func<int, string> News { get; init; } = _ => "levelup_unlocked".Translate();

    public RewardFrame Frame { get; init; }

    /// <summary>Whether lists of rewards show it.</summary>
    public Func<RewardItem, bool> IsForShow { get; init; } = _ => true;

    /// <summary>The kind as which it is shown, if that is another.</summary>
    public RewardType? ShownAs { get; init; }

    /// <summary>Whether tables name the thing by a text rather than by a number.</summary>
    public bool IsNamedByText { get; init; }

    /// <summary>The id of the one thing of this kind, whatever a table says.</summary>
    public int? OnlyId { get; init; }

    /// <summary>The amount that counts, whatever a table says.</summary>
    public int? OnlyAmount { get; init; }

    /// <summary>The group of decorations to which an id belongs if a table does not tell.</summary>
    public ParkDecorationType DecorationType { get; init; }

    /// <summary>An amount without separators, for what comes in small numbers.</summary>
    public static string Plain(int amount) => $"{amount}";

    /// <summary>No amount, for what there is only one of.</summary>
    public static string Single(int amount) => "";
}
