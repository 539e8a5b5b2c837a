namespace Fernhollow.Game.Core;

/// <summary>The heart of the main scene: it starts, saves and reloads the game, and is the way to every service and screen.</summary>
// TODO(core): the start-up, saving and reloading follow; don't add to this file.
public sealed partial class GameManager : Manager<GameManager>
{
    private readonly List<ISaveLoad> _participants = [];

    public bool FirstStart { get; set; }

    public bool UseLive { get; } = GameSettings.Current.UseLive;

    public static void AddISaveLoad(ISaveLoad participant) => Instance._participants.Add(participant);

    public void ReloadScene(bool save) => throw new NotImplementedException();
}
