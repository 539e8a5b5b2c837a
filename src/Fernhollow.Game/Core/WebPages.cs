using Fernhollow.Foundation.Cryptography;
using Fernhollow.Foundation.Languages;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core;

/// <summary>Opens the server's web pages in the player's browser.</summary>
public static class WebPages
{
    private const string ServerNumber = "1";

    /// <summary>Opens one of the <see cref="Pages"/>.</summary>
    public static void Open(string page) => Application.OpenUrl(GameSettings.Current.ServerUrl + page);

    /// <summary>Opens the support page, with the hash by which it trusts the player's id.</summary>
    public static void OpenSupport()
    {
        var settings = GameSettings.Current;
        var language = TolvanLanguageTool.GetCodeByLanguage(LanguageHelper.DeviceLanguage.ToString());
        var paymentId = Credentials.PaymentId;
        var hash = MD5Helper.CalculateHash(settings.SupportSalt + language + paymentId + settings.GameNumber + ServerNumber);
        var page = $"{Pages.Support}{language}/index.php";

        // The query stays out of the log: its hash gives access to the player's support account.
        Log.Info(settings.ServerUrl + page);
        Open($"{page}?lang={language}&game={settings.GameNumber}&username={Uri.EscapeDataString(GameManager.User.UserName)}"
            + $"&user={Uri.EscapeDataString(paymentId)}&server={ServerNumber}&isApp=1&hash={hash}");
    }
}
