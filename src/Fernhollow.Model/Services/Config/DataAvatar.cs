namespace Fernhollow.Model.Services.Config;

/// <summary>A portrait that a player can wear, as three sprites of the avatar atlas.</summary>
public sealed class DataAvatar
{
    public string Id { get; init; } = "";
    public string AvatarName { get; init; } = "";
    public string AvatarImage { get; init; } = "";
    public string BorderImage { get; init; } = "";
    public string BackgroundImage { get; init; } = "";

    public int? ReleaseFeature { get; init; }
}
