namespace Fernhollow.Server.Content;

/// <summary>Game data that the server will not start with; the message names the file and the row.</summary>
public sealed class ContentException(string file, string problem) : IOException($"{file}: {problem}");
