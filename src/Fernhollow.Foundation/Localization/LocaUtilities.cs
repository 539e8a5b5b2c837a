using System.Globalization;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Localization;

/// <summary>Translates through the registered <see cref="LocalizationService"/>.</summary>
public static class LocaUtilities
{
    private static LocalizationService Service => field.Exists() ? field : field = ServiceManager.GetService<LocalizationService>();

    public static string GetTranslation(string? key) => Service.GetTranslation(key);

    public static string GetTranslationFormated(string? key, params ReadOnlySpan<object?> args) =>
        string.Format(CultureInfo.CurrentCulture, GetTranslation(key), args);
}
