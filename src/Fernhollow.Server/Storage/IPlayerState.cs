namespace Fernhollow.Server.Storage;

/// <summary>A feature's piece of a player's stored state: plain data kept as JSON, reached with <see cref="Player.State{T}"/>.</summary>
public interface IPlayerState
{
    /// <summary>The name that it is stored under, which must never change.</summary>
    static abstract string Key { get; }
}
