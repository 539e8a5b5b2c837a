using System.Globalization;

namespace Fernhollow.Engine.Device;

/// <summary>What the engine asks of the machine it runs on.</summary>
public interface IPlatform
{
    /// <summary>The user's language and region; the invariant culture when the machine names none.</summary>
    CultureInfo Locale { get; }

    /// <summary>Whether the game's server may be within reach. For a local server it always is.</summary>
    bool IsReachable { get; }

    string Clipboard { get; set; }

    /// <summary>Shows a page in the user's browser. <see cref="Application.OpenUrl"/> has checked the address.</summary>
    void OpenUrl(Uri address);

    /// <summary>Draws the user's eye to the program and shows a notification there, in place of the last; null takes it down.</summary>
    void ShowNotification(LocalNotification? notification);

    /// <summary>Gives unused memory back, which may stop the program for a few frames.</summary>
    void TidyMemory();
}

/// <summary>A machine without a desktop, for runs without a window.</summary>
public sealed class HeadlessPlatform : IPlatform
{
    public CultureInfo Locale { get; set; } = CultureInfo.GetCultureInfo("en-GB");

    public bool IsReachable { get; set; } = true;

    public string Clipboard { get; set; } = "";

    public List<Uri> OpenedUrls { get; } = [];

    public LocalNotification? ShownNotification { get; private set; }

    public void OpenUrl(Uri address) => OpenedUrls.Add(address);

    public void ShowNotification(LocalNotification? notification) => ShownNotification = notification;

    public void TidyMemory() { }
}
