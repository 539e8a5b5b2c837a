using System.Text;

namespace Fernhollow.Foundation.CrossPromotion;

/// <summary>The page that lists the promoted games, however a platform shows it.</summary>
public interface IPromotionView
{
    /// <summary>The page sends a <see cref="WebViewMessage"/> as JSON.</summary>
    event Action<string>? MessageReceived;

    void Show(IReadOnlyList<App> apps);

    void Hide();

    /// <summary>Answers the page's question for the state of its games, with <see cref="PageText"/> of an <see cref="Apps"/>.</summary>
    void SetInstalledAppsBase64(string apps);

    void OnInstallRegistered(int targetGameId);
}

/// <summary>The other programs on the device.</summary>
public interface IInstalledApps
{
    bool IsAppInstalled(string identifier);

    void LaunchApp(string identifier);
}

/// <summary>The packing in which JSON travels between module and page: escaped, then Base64.</summary>
public static class PageText
{
    public static string Pack(string json) => Convert.ToBase64String(Encoding.UTF8.GetBytes(Uri.EscapeDataString(json)));

    public static string Unpack(string packed) => Uri.UnescapeDataString(Encoding.UTF8.GetString(Convert.FromBase64String(packed)));
}
