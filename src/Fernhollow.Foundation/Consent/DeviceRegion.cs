using System.Globalization;

namespace Fernhollow.Foundation.Consent;

/// <summary>Which rules the device's region puts the player under. A locale may name no region at all.</summary>
public static class DeviceRegion
{
    // The European Economic Area, and the United Kingdom and Switzerland, whose laws follow it.
    private static readonly string[] s_consentRegions =
        "AT BE BG CH CY CZ DE DK EE ES FI FR GB GR HR HU IE IS IT LI LT LU LV MT NL NO PL PT RO SE SI SK".Split(' ');

    public static bool IsUsa => Code == "US";

    public static bool RequiresConsent => s_consentRegions.Contains(Code);

    /// <summary>Null for a locale without a region, or with one that the system does not know.</summary>
    public static RegionInfo? Current
    {
        get
        {
            try
            {
                return Application.Locale is { IsNeutralCulture: false } locale ? new RegionInfo(locale.Name) : null;
            }
            catch (ArgumentException)
            {
                return null;
            }
        }
    }

    private static string? Code => Current?.TwoLetterISORegionName;
}
