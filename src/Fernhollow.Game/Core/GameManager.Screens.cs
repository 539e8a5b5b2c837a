using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Core;

// Opening screens, and the screens that the backend's troubles lead to.
public sealed partial class GameManager
{
    /// <summary>Whether nothing has the player's attention: no screen, no lesson, no drag and no place that is still to come.</summary>
    /// <remarks>Screens that open by themselves want more than that: see <see cref="Announcements"/>.</remarks>
    public static bool IsStageFree => TutorialManager.IsQuiet && !TutorialManager.IsFollowed && !Pointer.IsHeld
        && Whereabouts.Instance is { Awaited: null, InView: not null };

    private static bool IsCutOff => SaveModule.Offline || SaveModule.Maintenance;

    /// <summary>Opens a screen on its configured layer. While the server is out of reach the error screen opens in its place.</summary>
    /// <param name="closeOthers">Drops the other screens of that layer at once.</param>
    /// <returns>The opened screen, which is a <typeparamref name="T"/> only while the server is within reach.</returns>
    public static IPopup? OpenPopup<T>(IPopupData? data = null, bool closeOthers = false, bool requireClickblocker = true)
        where T : Screen, new()
    {
        var path = PathAttribute.Of(typeof(T));
        return OpenPopup<T>(path.Path, data, closeOthers, requireClickblocker, path.DefaultLayer);
    }

    /// <summary>Opens the template of a name on the layer of <typeparamref name="T"/>.</summary>
    public static IPopup? OpenPopup<T>(
        string popupName, IPopupData? data, bool closeOthers, bool requireClickblocker = true, int defaultLayer = 0) where T : Screen
    {
        var layer = ConfigManager.Instance.GetDataPopupLayer(typeof(T).Name) is var configured and not 0 ? configured : defaultLayer;
        if (!IsCutOff || popupName is nameof(UIError) or nameof(UINeedReload))
        {
            var template = PopupTemplate.Load(PopupTemplate.Folder + popupName, typeof(T).Assembly);
            return Open(template, data, layer, closeOthers, requireClickblocker);
        }

        return PopUpModule.IsPopupActive<UIError>()
            ? null
            : Open(PopupTemplate.Of<UIError>(), new ErrorPopupData(), layer, closeOthers: true, requireClickblocker: true);
    }

    private static IPopup Open(PopupTemplate? template, IPopupData? data, int layer, bool closeOthers, bool requireClickblocker)
    {
        if (Instance.Loaded)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.PopupIn);
        }

        return PopUpModule.OpenPopup(template, data, layer, closeOthers, requireClickblocker);
    }

    private static void PrepareQuitScreen()
    {
        PopUpModule.CloseGamePopup = PopupTemplate.Of<UICloseApp>();
        PopUpModule.AutoClosePopupsOnEsc = false;
    }

    private static void RouteErrors(BackendCoreModule backend)
    {
        backend.OnCriticalError += HandleReload;
        backend.OnNeedReload += HandleReload;
        backend.OnError += HandleError;
        backend.OnAccountBanned += _ => HandleAccountBanned();
        backend.OnConnectionChanged += _ => HandleError("");
        backend.OnMaintenanceChanged += _ => HandleError("");
        backend.OnOneYearPassed += HandleOneYearPassed;
    }

    private static void HandleError(string errorText)
    {
        if (!PopUpModule.IsPopupActive<UIError>() && !PopUpModule.IsPopupActive<UINeedReload>())
        {
            OpenPopup<UIError>(new ErrorPopupData { ErrorMessage = errorText }, closeOthers: true);
        }
    }

    private static void HandleReload(string errorText)
    {
        if (!IsCutOff && !PopUpModule.IsPopupActive<UINeedReload>())
        {
            OpenPopup<UINeedReload>(new ErrorTextPopupData { ErrorText = errorText }, closeOthers: true);
        }
    }

    private static void HandleAccountBanned() => OpenPopup<UIAccountBanned>(closeOthers: true);

    private static void HandleOneYearPassed(int seconds) =>
        OpenPopup<UITimeCheat>(new TimeCheatPopupData { TimePassed = seconds }, closeOthers: true);
}
