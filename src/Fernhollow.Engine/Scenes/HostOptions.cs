namespace Fernhollow.Engine.Scenes;

/// <summary>Everything that a host takes from the world outside. The window passes the real things, tests their own.</summary>
public sealed record HostOptions
{
    public static string ShippedContent => Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Where this installation keeps its stored settings, its protected values and, in "data", the data folder.</summary>
    public required string ProfileFolder { get; init; }

    public string ContentFolder { get; init; } = ShippedContent;

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>A longer frame was none: the program or the computer stood still, and no game time has passed.</summary>
    public TimeSpan LongestFrame { get; init; } = TimeSpan.FromSeconds(10);

    /// <summary>What <see cref="Chance"/> draws from.</summary>
    public Random Random { get; init; } = new();

    /// <summary>Carries the web requests; without one they go over the network.</summary>
    public HttpMessageHandler? Http { get; init; }

    public IPlatform Platform { get; init; } = new HeadlessPlatform();

    public int PixelWidth { get; init; } = 1280;

    public int PixelHeight { get; init; } = 720;
}
