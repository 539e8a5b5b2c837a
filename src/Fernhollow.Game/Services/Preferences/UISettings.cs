/*
 * Connects the settings dialog with the player's data. Initialize wires the buttons, switches and
 * events, and OnOpened brings the name, volume and reminder card up to date. A switch of the game
 * card or the volume slider goes through SetSettings, which edits the settings, marks them as
 * changed and tells the rest of the game; OnClosing then has them sent. The switches for single
 * reminders go to PushNotificationManager instead.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services.Account;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Preferences;

/// <summary>The player's preferences, and the way to all that concerns the account. Changes act at once and are sent on closing.</summary>
public sealed partial class UISettings : Screen
{
    protected override bool AllowsInputOnClose => false;

    /// <summary>
    /// Looked up at each use, so that the callbacks wired in Initialize edit the settings of the
    /// user who is current when they run.
    /// </summary>
    private static Settings Settings => GameManager.User.Settings;

    private static PushNotificationManager Reminders => PushNotificationManager.Instance;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        WireButtons();
        AddToggles();
        // The range is set here, before OnOpened puts a value on the slider.
        _volume.SetRange(Settings.QuietestVolume, Settings.FullVolume);
        _volume.ValueChanged.Set(volume => SetSettings(settings => settings.SoundVolume = volume));
        GameManager.SaveModule.SubModulePlayer.OnNameUpdated += ShowPlayer;
        GameManager.SaveModule.SubModulePlayer.OnAvatarUpdated += _ => ShowPlayer();
    }

    protected override void OnOpened()
    {
        ShowPlayer();
        _developerMenu?.RefreshFeatureToggles();
        _reminders.Active = !Settings.DisableNotifications;
        // Comes before the slider reads the volume, so that it shows the normalized value.
        Settings.NormalizeVolume();
        // A notification would run SetSettings and mark the settings as changed though the player
        // has touched nothing.
        _volume.SetValueWithoutNotify(Settings.SoundVolume);
        // Moves the tutorial on if it has a part for this screen; without one, nothing happens.
        TutorialManager.Instance.TutorialParts.GetValueOrDefault(TutorialStep.Settings)?.NextStep();
    }

    protected override void OnClosing() => GameManager.SaveModule.SubModulePlayer.UpdateSettings();

    private static void SetReminder(NotificationTypes kind, bool wanted)
    {
        if (wanted)
        {
            Reminders.AddNotificationEntry(kind);
        }
        else
        {
            Reminders.RemoveNotificationEntry(kind);
        }
    }

    private void WireButtons()
    {
        _nameButton.Clicked.Add(() => GameManager.OpenPopup<UINameUser>());
        _avatarButton.Clicked.Add(() => GameManager.OpenPopup<UIAvatarSelection>());
        _transferButton.Clicked.Add(() => GameManager.OpenPopup<UIAccountTransfer>());
        _consentButton.Clicked.Add(GameManager.ConsentService.ShowConsentPopup);
        // The service gets the label too, since the button was built without a caption.
        GameManager.AccountDeletionService.SetUpDeleteButton(_deleteButton, _deleteButton.Label);
        _boosterLogButton.Clicked.Add(() => GameManager.OpenPopup<UIBoosterLog>());
    }

    /// <summary>
    /// Reads the starting positions once, during Initialize. The reminder switches come from the
    /// enum, so a new kind gets one by itself but needs a text under its key, such as
    /// settings_pushnotification_CustomerFull.
    /// </summary>
    private void AddToggles()
    {
        foreach (var toggle in SettingToggle.All)
        {
            var caption = toggle.Key.Translate();
            _toggles.AddSwitch(caption, toggle.IconName, toggle.Read(Settings), on => SetSettings(all => toggle.Write(all, on)));
        }

        foreach (var kind in Enum.GetValues<NotificationTypes>())
        {
            var caption = $"settings_pushnotification_{kind}".Translate();
            _reminders.AddSwitch(caption, SettingToggle.ReminderIcon, Reminders.IsWanted(kind), on => SetReminder(kind, on));
        }
    }

    /// <summary>
    /// The edit has to come first, as the reminder card and the listeners go by the new values.
    /// Switching push notifications off, for example, sets DisableNotifications to true, and the
    /// next line then hides the card with the single reminders.
    /// </summary>
    private void SetSettings(Action<Settings> edit)
    {
        edit(Settings);
        _reminders.Active = !Settings.DisableNotifications;
        GameManager.User.SettingsChanged = true;
        GameManager.Instance.RaiseSettingsChanged();
    }

    /// <summary>
    /// Runs at each opening and again when the name or avatar is updated, so a change made in a
    /// pop-up above this screen shows at once.
    /// </summary>
    private void ShowPlayer()
    {
        _name.Text = GameManager.User.UserName;
        _avatar.SetAvatar(GameManager.User.EquippedAvatar);
    }
}
