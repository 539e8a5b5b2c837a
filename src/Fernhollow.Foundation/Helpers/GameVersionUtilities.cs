using System.Globalization;

namespace Fernhollow.Foundation.Helpers;

/// <summary>The numbers of the application's version.</summary>
public static class GameVersionUtilities
{
    public static int GetMajorRelease() => Number(0);

    public static int GetMinorRelease() => Number(1);

    public static int GetCurrentBuildNumber() => Number(2);

    /// <summary>The version without its build number, such as "2.14".</summary>
    public static string GetGameRelease() => $"{GetMajorRelease()}.{GetMinorRelease()}";

    private static int Number(int position) => int.Parse(Application.Version.Split('.')[position], CultureInfo.InvariantCulture);
}
