using System.Globalization;
using System.Net.NetworkInformation;
using Fernhollow.Desktop.Installation;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>The desktop's locale, network, clipboard and browser.</summary>
/// <param name="server">The server that is played on; null for the local one.</param>
internal sealed class DesktopPlatform(Uri? server) : IPlatform
{
    public CultureInfo Locale => CultureInfo.CurrentCulture;

    public bool IsReachable => server is null or { IsLoopback: true } || NetworkInterface.GetIsNetworkAvailable();

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>The sound device, once one is open.</summary>
    public Speakers? Speakers { get; set; }

    /// <summary>The window, once it is open.</summary>
    public GameWindow? Window { get; set; }

    public void ShowNotification(LocalNotification? notification) =>
        Window?.AskForAttention(notification is null ? null : $"{notification.Title} - {notification.Body}");

    public void TidyMemory()
    {
        if (Speakers is null)
        {
            ProcessMemory.Tidy();
        }
        else
        {
            Speakers.PlayThrough(ProcessMemory.Tidy);
        }

        // The first call comes when all is loaded, and nothing else is in a hurry.
        WarmUp.Screens();
    }

    public void OpenUrl(Uri address)
    {
        // The reason is left out of the log, as it may quote an address that carries a key.
        if (!SDL_OpenURL(address.AbsoluteUri))
        {
            Log.Warning($"No browser opened for {address.Host}.");
        }
    }
}
