namespace Fernhollow.Model.Guild;

/// <summary>The three layers of a guild's emblem.</summary>
public enum GuildLogoCategory
{
    Main = 0,
    Border = 1,
    Background = 2,
}
