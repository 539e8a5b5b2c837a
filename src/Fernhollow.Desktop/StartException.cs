namespace Fernhollow.Desktop;

/// <summary>A reason why the game cannot start that the player can do something about, told in one line.</summary>
internal sealed class StartException(string message) : Exception(message);
