namespace Fernhollow.Game.Core;

/// <summary>Takes part in the start of the game and in every save, once given to <see cref="GameManager.AddISaveLoad"/>.</summary>
public interface ISaveLoad
{
    /// <summary>The game starts for a player who has a save game.</summary>
    void Load();

    /// <summary>Writes the state into the save blobs.</summary>
    void Save();

    /// <summary>The game starts for a new player.</summary>
    void Initialize();
}
