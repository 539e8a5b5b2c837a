namespace Fernhollow.Server.Hosting;

/// <summary>The server's settings, with their shipped defaults.</summary>
public sealed record ServerOptions : SharedSettings
{
    /// <summary>Where the store lies; null keeps it in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The folder that holds data/ and text/.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Whether players may grant themselves things.</summary>
    public bool DevMode { get; init; }

    /// <summary>Whether the computer-run neighbours move in and act.</summary>
    public bool Neighbours { get; init; } = true;

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>The game's chance; secrets never come from it.</summary>
    public Random Random { get; init; } = Random.Shared;

    /// <summary>Receives the server's own faults, from any thread.</summary>
    public Action<string> LogError { get; init; } = Console.Error.WriteLine;
}
