using Fernhollow.Model.Core;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Model.Guild;

/// <summary>The grid of the contest board, and what its fields take.</summary>
public static class BoardRules
{
    public const int Columns = 3;

    /// <summary>Where a dwarf or a snail says that it is while it stands on the board.</summary>
    public const int OnBoard = -1;

    /// <summary>The strength of a dwarf or a bee that adds one per cent.</summary>
    public const float StrengthForPercent = 20;

    extension(DataGuildContestField field)
    {
        public bool IsBooster() =>
            field.FieldType is GuildContestFieldType.Bee or GuildContestFieldType.Snail or GuildContestFieldType.Dwarf;

        /// <summary>The field's kind as a donation names it.</summary>
        public string TypeName() => $"{field.FieldType}".ToLowerInvariant();

        public NeedItem Need(int amount) => field.FieldType switch
        {
            GuildContestFieldType.Money => new(NeededType.Currency, (int)field.Currency, amount),
            GuildContestFieldType.Drops => new(NeededType.Drops, field.ProductId, amount) { DropType = field.DropType },
            _ => new(NeededType.Product, field.ProductId, amount),
        };
    }

    /// <summary>The premium currency that opens a field early; null if nothing does.</summary>
    public static int? PriceOf(this DataGuildContestMap map, int position) =>
        Array.IndexOf(map.HCUnlocks, position) is >= 0 and var index ? map.HCUnlockAmounts[index] : null;

    /// <summary>One step on the board, whose rows count downwards.</summary>
    public static (int Column, int Row) Step(this FieldDirection direction) => direction switch
    {
        FieldDirection.Left => (-1, 0),
        FieldDirection.Right => (1, 0),
        FieldDirection.Up => (0, -1),
        FieldDirection.Down => (0, 1),
        FieldDirection.LeftUp => (-1, -1),
        FieldDirection.RightUp => (1, -1),
        FieldDirection.RightBottom => (1, 1),
        _ => (-1, 1),
    };

    /// <summary>Where one position lies as seen from another; null unless they touch.</summary>
    public static FieldDirection? DirectionOf(int position, int from) => Enum.GetValues<FieldDirection>().Cast<FieldDirection?>()
        .FirstOrDefault(way => way?.Step() == (position % Columns - from % Columns, position / Columns - from / Columns));
}
