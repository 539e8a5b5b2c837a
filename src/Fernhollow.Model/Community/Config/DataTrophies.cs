/*
 * Describes one trophy as a configuration row, whose properties can be set only during
 * initialization, so later readers share fixed values.
 */
namespace Fernhollow.Model.Community.Config;

/// <summary>A trophy of the museum.</summary>
public sealed class DataTrophies
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int Slot { get; init; }
    public bool Tradeable { get; init; }
    public int Price { get; init; }
    public int Currency { get; init; }
    public int Icon { get; init; }
    public int? ReleaseFeature { get; init; }
}
