using Fernhollow.Game.Garden.Fields;

namespace Fernhollow.Game.Garden.Records;

/// <summary>One product growing in a garden, and when the first of its fields is ripe.</summary>
public sealed record GardenFieldData(int ProductId, DateTime EndDate)
{
    /// <summary>A member of the stored form; a record always has its date.</summary>
    public bool EndDateSet => true;

    /// <param name="productOf">What a field grows, or -1.</param>
    internal static Dictionary<int, GardenFieldData> Summarise(Func<Field, int> productOf) => FieldManager.Instance.Fields
        .GroupBy(productOf)
        .Where(fields => fields.Key >= 0)
        .ToDictionary(fields => fields.Key, fields => new GardenFieldData(fields.Key, fields.Min(each => each.GetEndTime())));
}
