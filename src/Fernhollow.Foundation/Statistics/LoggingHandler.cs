using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Statistics.Records;

namespace Fernhollow.Foundation.Statistics;

/// <summary>The one entry for game statistics. Every call queues a record; it is safe to call before the player is known.</summary>
public sealed class LoggingHandler(GameStats stats)
{
    public string PlayerId => stats.PlayerId;

    public string SupportKey => stats.SupportKey;

    public int PlayerRole { get; set; }

    public string? Referer { get; set; }

    /// <summary>Logs an action. Its three words may hold letters, digits and <c>_@()+,=;!*'%-</c>; the action has three or more.</summary>
    public void Log(int value, int currencyValue, int currencyId, string action, string target, string item, bool forced = false) => Queue(
        new LogRequest(new()
        {
            Value = value,
            CurrencyValue = currencyValue,
            CurrencyId = currencyId,
            Action = action,
            Target = target,
            Item = item,
        }),
        forced);

    public void LogLevel(int value, bool forced = false) => Queue(new LogLevelRequest(new() { Value = value }), forced);

    public void LogPayment(
        string packageIdentifier, string packageType, string paymentStore, string paidCurrencyIsoCode, int coinsValue, bool forced = false)
    {
        var payment = new LogPaymentRequestData
        {
            Identifier = packageIdentifier,
            Type = packageType,
            Store = paymentStore,
            Currency = paidCurrencyIsoCode,
            Coins = coinsValue,
        };
        Queue(new LogPaymentRequest(payment), forced);
    }

    public void LogFilter(string key, int value, bool forced = false) =>
        Queue(new LogCustomRequest(new() { Key = key, Value = value }), forced);

    /// <summary>The older name of <see cref="LogFilter"/>.</summary>
    public void LogCustom(string key, int value, bool forced = false) => LogFilter(key, value, forced);

    public void LogAchievement(string name, int level, bool forced = false) =>
        Queue(new LogAchievementRequest(new() { Name = name, Level = level }), forced);

    public void LogTutorial(int number, string name, int step, int userLevel, int softCurrency, int hardCurrency, bool forced = false)
    {
        var tutorial = new LogTutorialRequestData
        {
            TutorialNumber = number,
            TutorialName = name,
            TutorialStep = step,
            UserSoftCurrency = softCurrency,
            UserHardCurrency = hardCurrency,
        };
        Queue(new LogTutorialRequest(tutorial), forced, userLevel);
    }

    public void LogCurrency(IReadOnlyDictionary<int, int> currencies, bool forced = false) =>
        Queue(new LogCurrencyUpdateRequest(new() { Currency = new(currencies) }), forced);

    public void EditPlayerRole(int role, bool forced = false)
    {
        PlayerRole = role;
        Queue(new EditPlayerRoleRequest(new() { Role = role }), forced);
    }

    public void LogLanguage() =>
        Queue(new LogLanguageRequest(new() { Language = LanguageHelper.DeviceLanguage.ToString().ToLowerInvariant() }));

    public void LogDevice() => Queue(new LogDeviceRequest(new()
    {
        Model = Application.DeviceModel,
        OperatingSystem = Application.OperatingSystem,
        Platform = Environment.OSVersion.Platform.ToString(),
        Type = Application.DeviceType,
    }));

    /// <summary>Logs nothing when the locale names no region.</summary>
    public void LogRegion()
    {
        if (DeviceRegion.Current?.ThreeLetterISORegionName is { Length: > 0 } region)
        {
            Queue(new LogRegionRequest(new() { Region = region }));
        }
    }

    public void LogSession() => Queue(stats.CreateSessionRequest());

    /// <summary>Sets what the player record of every upload says.</summary>
    public void LogPlayer(string referer, int role) => (Referer, PlayerRole) = (referer, role);

    public void PlayerLoggedByServer()
    {
        GameStatsPrefs.Set($"{Application.Identifier}_player_logged", PlayerId, autoReplace: true);
        stats.OneTimeLogs();
    }

    private void Queue(IRequest request, bool forced = false, int? userLevel = null)
    {
        request.GetContent()?.IsForced = forced;
        stats.WhenRunning(() => stats.AddRequest(stats.Sign(request, userLevel)));
    }
}
