namespace Fernhollow.Model.Quests.Config;

/// <summary>A character who hands out quests or gives lessons.</summary>
public sealed class DataNPC
{
    public int Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>The name of the character's figure.</summary>
    public string File { get; init; } = "";

    public string SkinName { get; init; } = "default";
    public string AnimationName { get; init; } = "idle";
    public int? AvatarId { get; init; }
}
