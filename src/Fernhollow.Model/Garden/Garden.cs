namespace Fernhollow.Model.Garden;

/// <summary>A normal garden as the server tells it.</summary>
public sealed record Garden
{
    public int Id { get; init; }

    /// <summary>The fields that are planted or blocked; every other one is empty.</summary>
    public FieldData[] Fields { get; init; } = [];

    /// <summary>The end of the protection against all garden events at once.</summary>
    public DateTime ProtectedUntil { get; init; }

    public int[] BoostedFields { get; init; } = [];
}

/// <summary>What is on one field.</summary>
public sealed record FieldData
{
    public int FieldId { get; init; }

    /// <summary>The moment from which the product's full growing time counts; watering and rain move it back.</summary>
    public DateTime StartTime { get; init; }

    public int? ProductId { get; init; }
    public FieldState State { get; init; } = FieldState.Empty;
    public FieldEventData? Event { get; init; }
}

/// <summary>The blocker on a field.</summary>
public sealed record FieldEventData
{
    public int EventId { get; init; }

    /// <summary>When its removal began; the zero date while none has.</summary>
    public DateTime StartTime { get; init; }

    /// <summary>Whether the removal is the quick one, paid with a video or premium currency.</summary>
    public bool IsVideo { get; init; }

    public int Key { get; init; }
}
