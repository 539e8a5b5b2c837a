namespace Fernhollow.Model.Community.Config;

/// <summary>A trophy of the museum.</summary>
public sealed class DataTrophies
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int Slot { get; init; }
    public int Icon { get; init; }
    public int? ReleaseFeature { get; init; }
}
