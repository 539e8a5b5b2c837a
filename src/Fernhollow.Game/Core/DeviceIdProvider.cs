namespace Fernhollow.Game.Core;

/// <summary>Names this installation towards the server and the error reporter.</summary>
public static class DeviceIdProvider
{
    public static string DeviceId => Application.DeviceId;
}
