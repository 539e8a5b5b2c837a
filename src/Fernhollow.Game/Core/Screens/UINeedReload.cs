using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Services.Account;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Screens;

/// <summary>Tells why the game cannot go on, and offers the one thing that helps.</summary>
public sealed partial class UINeedReload : Screen<ErrorTextPopupData>
{
    protected override SoundName? ClosingSound => null;

    // Features close all screens for reasons of their own, and the game behind this one must not be played on.
    protected override bool CanClose => GameManager.Instance.IsReloading;

    protected override void Initialize()
    {
        _restartButton.Clicked.Add(() => GameManager.Instance.ReloadScene(save: true));
        _closeAppButton.Clicked.Add(Application.Quit);

        // The screen stays: behind it there is only a loading screen that will never end.
        _shopButton.Clicked.Add(() => WebPages.Open(Pages.Store));
    }

    protected override void OnOpened()
    {
        GameManager.SaveModule.Save();
        var reason = (UIAccountTransfer.Explains(Data.ErrorText) ? "Transfer_GardenLeft" : Data.ErrorText).Translate();
        var (picture, text, button) = Data.ErrorText switch
        {
            ConfigManager.VersionTooOld => (NoticePicture.Wilted, reason, _shopButton),
            BackendErrors.WrongTime => (NoticePicture.Asleep, reason, _closeAppButton),
            _ => (NoticePicture.Blooming, $"{reason}<br><br>{"Description_ReloadGame".Translate()}", _restartButton),
        };
        _notice.Show(picture, "Header_ReloadGame".Translate(), text);
        _notice.ShowOnly(button);
    }
}
