/*
 * Passes messages between the module and UICrossPromotion. Show sends the promoted apps out as
 * packed JSON, and the module's answer arrives in SetInstalledAppsBase64, which opens the screen
 * with Choose and Close as its callbacks.
 */
using Fernhollow.Foundation.CrossPromotion;
using Fernhollow.Game.Core;
using Newtonsoft.Json;

namespace Fernhollow.Game.Services.CrossPromotion;

/// <summary>Takes the place of a web page: it speaks the page's messages with the module, and shows a screen of the game.</summary>
internal sealed class PromotionPage : IPromotionView
{
    /// <summary>
    /// True from the arrival of the list until Hide, and Close sends its message only in that time.
    /// </summary>
    private bool _isShown;

    public event Action<string>? MessageReceived;

    public void Show(IReadOnlyList<App> apps) =>
        Send(new(nameof(CrossPromotionAction.GetInstalledApps)) { PromotedPackages = PageText.Pack(JsonConvert.SerializeObject(apps)) });

    public void SetInstalledAppsBase64(string apps)
    {
        _isShown = true;
        var list = JsonConvert.DeserializeObject<Apps>(PageText.Unpack(apps))!.Data;
        if (GameManager.OpenPopup<UICrossPromotion>(new CrossPromotionPopupData(list, Choose, Close)) is not UICrossPromotion)
        {
            // A screen that did not open cannot report its end, so the module is told here.
            Close();
        }
    }

    public void Hide()
    {
        // Cleared first, because closing the screen leads back into Close, which would otherwise
        // send the module a message about a closing it asked for itself.
        _isShown = false;
        GameManager.PopUpModule.GetPopupOfType<UICrossPromotion>()?.OnClickClose();
    }

    // The reward has a screen of its own.
    public void OnInstallRegistered(int targetGameId) { }

    /// <summary>
    /// Only an IsInstalled of exactly 1 asks for a launch; any other value asks for an
    /// installation.
    /// </summary>
    private void Choose(App app) => Send(new($"{(app.IsInstalled == 1 ? CrossPromotionAction.LaunchApp : CrossPromotionAction.InstallApp)}")
    {
        TargetGameId = app.Id,
        PackageName = app.Identifier,
        Url = Uri.EscapeDataString(app.LinkUrl ?? ""),
    });

    private void Close()
    {
        if (_isShown)
        {
            Send(new(nameof(CrossPromotionAction.Close)));
        }
    }

    private void Send(WebViewMessage message) => MessageReceived?.Invoke(JsonConvert.SerializeObject(message));
}
