/*
 * Pairs each movement's animation name with a premium variant under one skin; a name that is not
 * set stays an empty string.
 */
namespace Fernhollow.Model.Garden.Config;

/// <summary>The skin and animation names of a helper dwarf.</summary>
public sealed class DataAnimation
{
    public int Id { get; init; }
    public string SkinName { get; init; } = "";
    public string Use { get; init; } = "";
    public string UsePremium { get; init; } = "";
    public string Walk { get; init; } = "";
    public string WalkPremium { get; init; } = "";
    public string WalkBack { get; init; } = "";
    public string WalkBackPremium { get; init; } = "";
}
