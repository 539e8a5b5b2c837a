using System.Globalization;
using System.Runtime.InteropServices;

namespace Fernhollow.Engine.Device;

/// <summary>The running program and the device under it.</summary>
public static class Application
{
    /// <summary>The name under which the program is packaged.</summary>
    public const string Identifier = "fernhollow";

    private const string DeviceIdKey = "DeviceId";

    /// <summary>Three numbers; the engine and the game are released together.</summary>
    public static string Version { get; } = typeof(Application).Assembly.GetName().Version!.ToString(3);

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    public static string DeviceType => "Desktop";

    public static string DeviceModel => RuntimeInformation.RuntimeIdentifier;

    /// <summary>A random id that is made once for the installation.</summary>
    public static string DeviceId
    {
        get
        {
            if (!ProtectedStorage.Has(DeviceIdKey))
            {
                ProtectedStorage.Set(DeviceIdKey, Guid.NewGuid().ToString("N"));
            }

            return ProtectedStorage.GetString(DeviceIdKey);
        }
    }

    /// <summary>The folder for caches and save files. The game may wipe it: settings and the server's store lie elsewhere.</summary>
    public static string DataFolder => GameHost.Current.DataFolder;

    /// <summary>The folder of the art, texts and sounds that ship with the game.</summary>
    public static string ContentFolder => GameHost.Current.Options.ContentFolder;

    public static StoredSettings Settings => GameHost.Current.Settings;

    /// <summary>Credentials and keys, kept apart from the plain settings in a file that only its owner can read.</summary>
    public static StoredSettings ProtectedStorage => GameHost.Current.ProtectedStorage;

    public static CultureInfo Locale => Platform.Locale;

    public static bool IsReachable => Platform.IsReachable;

    public static string Clipboard
    {
        get => Platform.Clipboard;
        set => Platform.Clipboard = value;
    }

    public static int TargetFrameRate
    {
        get => GameHost.Current.TargetFrameRate;
        set => GameHost.Current.TargetFrameRate = value;
    }

    private static IPlatform Platform => GameHost.Current.Options.Platform;

    /// <summary>Opens a web page. Any other kind of address could launch a file or a program, and is refused.</summary>
    public static bool OpenUrl(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || (uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps))
        {
            Log.Warning("Refused to open an address that is not a web page.");
            return false;
        }

        Platform.OpenUrl(uri);
        return true;
    }

    /// <summary>Asks the host's owner to end the program after this frame.</summary>
    public static void Quit() => GameHost.Current.QuitRequested = true;

    /// <inheritdoc cref="IPlatform.TidyMemory"/>
    public static void TidyMemory() => Platform.TidyMemory();
}
