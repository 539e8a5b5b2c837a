using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Localization;

/// <summary>Reads language assets in the language that the game speaks.</summary>
public static class LanguageAssetExtensions
{
    public static LanguageService Service => ServiceManager.GetService<LanguageService>();

    public static T GetForCurrentLanguage<T>(this LanguageAsset<T> asset) => asset.Get(Service.CurrentLanguage);
}
