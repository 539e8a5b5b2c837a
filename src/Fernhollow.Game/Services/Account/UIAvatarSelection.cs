/*
 * Lets the player pick an avatar from a grid. Initialize makes the buttons once and keeps them by
 * avatar id; OnOpened binds their clicks anew, so an avatar earned since the last opening can then
 * be chosen. Choosing one sends the change and waits: success logs it and closes the screen,
 * failure only ends the waiting.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Services.Account;

/// <summary>Chooses the player's avatar; a locked one tells how it is earned.</summary>
public sealed partial class UIAvatarSelection : Screen
{
    private const int HiddenAvatar = 1000, HintSize = 65;

    private readonly Dictionary<int, AvatarButton> _buttons = [];

    protected override void Initialize()
    {
        AddCloseButtonSound();
        GameManager.SaveModule.SubModulePlayer.OnAvatarUpdated += _ => HandleEditAvatar();
        GameManager.SaveModule.SubModulePlayer.OnAvatarUpdatedFail += _ => StopAwaiting();
        // This choice is made once, so an avatar released later gets no button until the screen is
        // initialized again.
        foreach (var (id, _) in ConfigManager.Config.Avatars.Where(avatar => avatar.Key != HiddenAvatar && Releases.IsOut(avatar.Value.ReleaseFeature)))
        {
            _buttons[id] = _avatars.Add(new AvatarButton().Sized(AvatarSide));
        }
    }

    protected override void OnOpened()
    {
        foreach (var (id, button) in _buttons)
        {
            button.SetAvatar(id, GameManager.User.AvailableAvatars.Contains(id) ? () => ChangeAvatar(id) : () => ShowHint(id, button));
        }
    }

    private static void ShowHint(int id, Node over) => FlyingTextService.Instance.SpawnFlyingText(
        ConfigManager.Instance.GetAvatarLockedText(id), over, HintSize, materialName: "troika OutlineBrown");

    private void ChangeAvatar(int id)
    {
        // The waiting begins before the request goes out, so that even an immediate answer finds
        // it to end.
        AwaitAnswer(showOverlay: false);
        GameManager.SaveModule.SubModulePlayer.EditAvatar(id);
    }

    private void HandleEditAvatar()
    {
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.User, LogTarget.Change, "Portrait");
        CloseOnAnswer();
    }
}
