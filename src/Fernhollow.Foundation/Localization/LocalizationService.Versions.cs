using System.Globalization;
using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Localization;

public partial class LocalizationService
{
    private const int PartsOfAVersion = 3;
    private const long PartWeight = 1000;

    public static long GetVersionWeight(string version) =>
        version.Split('.').Aggregate(0L, (weight, part) => checked((weight * PartWeight) + long.Parse(part, CultureInfo.InvariantCulture)));

    /// <summary>The weight of the highest version that still belongs to a release such as "1.12".</summary>
    public static long GetNextWeight(string version)
    {
        var missingParts = Math.Max(PartsOfAVersion - version.Split('.').Length, 0);
        return GetVersionWeight(version + string.Concat(Enumerable.Repeat(".000", missingParts))) + PartWeight - 1;
    }

    /// <summary>The highest version that is not meant for a later release of the game.</summary>
    public VersionMeta GetLatestVersion(IEnumerable<VersionMeta> metas)
    {
        var limit = GetNextWeight(GameVersionUtilities.GetGameRelease());
        var latest = metas.Where(meta => Weight(meta) > 0 && Weight(meta) <= limit).MaxBy(Weight)
            ?? throw new InvalidOperationException("Impossible null ref exception!");
        this.LogInfo($"Highest valid version is {latest.Version}");
        return latest;

        static long Weight(VersionMeta? meta) => GetVersionWeight(meta?.Version ?? "");
    }

    public IEnumerator<Wait> GetVersionsMeta(Action<VersionMeta[]> onFinished) => SendRequest(VersionsUrl, text =>
    {
        if (ReadOrNull<VersionMeta[]>(text) is { } metas)
        {
            onFinished(metas);
        }
    });

    public void DownloadLatestMeta(Action<VersionMeta?> onFinished) => StartRoutine(GetVersionsMeta(metas => onFinished(Choose(metas))));

    /// <summary>Answers the version to use, if any, and whether its sheet came from the cache and is now the current one.</summary>
    public IEnumerator<Wait> GetLastTranslationRoutine(string languageCode, Action<VersionMeta?, bool> onFinished)
    {
        VersionMeta? version = null;
        yield return Wait.For(GetVersionsMeta(metas => version = Choose(metas)));
        onFinished(version, version is not null && TryUseCachedSheet(languageCode, version));
    }

    private string VersionsUrl => $"{LocaUrl}/versions";

    // A list with nothing usable in it must lead to the offline fallback, not end the start-up.
    private VersionMeta? Choose(VersionMeta[] metas)
    {
        try
        {
            return GetLatestVersion(metas);
        }
        catch (Exception exception) when (exception is InvalidOperationException or FormatException or OverflowException)
        {
            this.LogError($"Error while downloading version meta: {exception}");
            return null;
        }
    }

    private bool TryUseCachedSheet(string languageCode, VersionMeta version)
    {
        if (_cache.Find(LocaUrl + languageCode) is not { } sheet)
        {
            return false;
        }

        if (sheet.MetaData?.LastModified?.Date is not { } date || date != version.LastTranslationModification?.Date)
        {
            this.LogInfo("Loca chached, but newer version is available -> downloading");
            return false;
        }

        this.LogInfo("Cache is up to date..");
        CurrentTranslationSheet = sheet;
        return true;
    }
}
