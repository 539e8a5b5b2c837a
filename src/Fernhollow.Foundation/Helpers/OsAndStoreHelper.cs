namespace Fernhollow.Foundation.Helpers;

/// <summary>An app store: its name on the wire, its web address and the scheme of its own links.</summary>
public sealed record AppStoreObject(string Name, string Url, string Scheme);

/// <summary>The names under which servers know this device's operating system and store.</summary>
public static class OsAndStoreHelper
{
    // The game is in no store, so the web addresses are reserved names that lead nowhere.
    public static readonly AppStoreObject AmazonStore = new("amazon", "https://amazon.store.invalid/", "amzn://");
    public static readonly AppStoreObject AppleStore = new("apple", "https://apple.store.invalid/", "itms-apps://");
    public static readonly AppStoreObject GoogleStore = new("google", "https://google.store.invalid/", "market://");
    public static readonly AppStoreObject SteamStore = new("steam", "https://steam.store.invalid/", "steam://");

    /// <summary>Every desktop counts as "windows".</summary>
    public static string OS => OperatingSystem.IsIOS() ? "ios" : OperatingSystem.IsAndroid() ? "android" : "windows";

    public static AppStoreObject AppStore => Application.DeviceModel.Contains("Amazon") ? AmazonStore : GoogleStore;
}
