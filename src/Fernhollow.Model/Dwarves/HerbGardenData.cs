using Fernhollow.Model.Garden;

namespace Fernhollow.Model.Dwarves;

/// <summary>The herb garden as the server tells it.</summary>
public sealed record HerbGardenData
{
    public int GardenId { get; init; }
    public HerbFieldData[] Fields { get; init; } = [];
    public int[] BoostedFields { get; init; } = [];

    /// <summary>The end of the protection against all garden events at once.</summary>
    public DateTime? ProtectedUntil { get; init; }
}

/// <summary>What is on one field of the herb garden.</summary>
public sealed record HerbFieldData
{
    public int FieldId { get; init; }
    public int? HerbId { get; init; }
    public DateTime? StartTime { get; init; }

    /// <summary>The growth state, or from 1000 up the blocker.</summary>
    public int State { get; init; }

    /// <summary>The end of the blocker's removal.</summary>
    public DateTime? EventEnd { get; init; }

    public int? PremiumBlockerId { get; init; }
}

/// <summary>One thing done to one field of the herb garden; only a paid removal names a currency.</summary>
public sealed record HerbFieldAction(int FieldId, FieldActionType Action, int EventId = -1, int HerbId = -1, int? Currency = null)
{
    public static HerbFieldAction Of(FieldAction action) =>
        new(action.FieldId, action.Action, action.EventId, action.ProductId, action.Currency);

    public FieldAction ToFieldAction() => new(FieldId, Action, EventId, HerbId, Currency);
}

/// <summary>A batch of the herb garden's actions, by the time at which they were done.</summary>
public sealed record HerbFieldBulkData(Dictionary<DateTime, List<HerbFieldAction>> Actions);

/// <summary>Names the currency to pay with.</summary>
public sealed record CurrencyIdRequestData(int Currency);

/// <summary>Names a field of the herb garden.</summary>
public sealed record FieldIdRequestData(int FieldId);

/// <summary>Spends boost fields in the herb garden.</summary>
public sealed record PlaceHerbBoostFieldRequestData(int[] FieldIds);
