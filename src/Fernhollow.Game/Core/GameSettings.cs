using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core;

/// <summary>What a run of the game is told from outside: its server, its keys and its layout.</summary>
public sealed record GameSettings : SharedSettings
{
    private static GameSettings? s_current;

    /// <summary>The settings that the running game was started with.</summary>
    public static GameSettings Current
    {
        get => s_current ?? throw new InvalidOperationException("The game has not been started.");
        set => s_current = value;
    }

    /// <summary>The server's base address; it always ends in a slash.</summary>
    public required string ServerUrl { get; init => field = value.TrimEnd('/') + "/"; }

    /// <summary>The game's number for news and attribution.</summary>
    public int TitleId { get; init; } = 1;

    /// <summary>False for a development server, which adds the developer's tools.</summary>
    public bool UseLive { get; init; } = true;

    public bool Landscape { get; init; } = true;

    /// <summary>The game's number on the support site.</summary>
    public string GameNumber { get; init; } = "1";

    /// <summary>The eight characters with which the support site checks its links.</summary>
    public string SupportSalt { get; init; } = "f3rnh0ll";
}
