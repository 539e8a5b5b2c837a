/*
 * Plays through the settings, naming and avatar screens of a running game and checks what the
 * player sees, what the client holds and what the server has stored. Each test builds its own Play
 * and acts on it by clicks, typing and waits. A change counts as kept only once it is read back,
 * by asking the server or after a restart. Switches are turned through Flip, which finds them by
 * their caption.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Services.Account;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Journeys.Services;

public sealed class SettingsJourneys
{
    [Theory, BothLayouts]
    public void A_nameless_player_is_held_until_a_free_name_is_accepted(bool landscape)
    {
        // The first player takes the name and the second profile then meets it on the same server.
        // It is typed as "taken" later, so a name that differs only in case must be refused too.
        using var game = Play.AfterTutorial(player => player.Session.Players.Rename(player, "Taken"), landscape);
        game.Quit();
        game.SwitchProfile("second");
        // Stored between Quit and Start, so that the game starts with the empty name and opens
        // UINameUser without a click.
        game.StorePlayer(player => (player.User.UserName, player.User.UsernameChangeCount) = ("", 1));
        game.Start();
        var (screen, gems) = (game.Screen<UINameUser>(), game.Premium);
        screen.OnClickClose();
        Assert.False(screen.IsClosing);
        // Two letters are too few, so neither the button nor Enter may submit them. Enter must
        // also leave the field focused: "ma" is typed without naming a field and has to make "Al"
        // into "Alma".
        game.Type(screen.NameInput, "Al");
        Assert.False(screen.NameButton.IsUsable);
        game.PressKey(Engine.Input.Key.Enter);
        game.Type("ma");
        Assert.Equal("Alma", screen.NameInput.Text);

        game.Type(screen.NameInput, "taken");
        game.Snapshot(nameof(UINameUser));
        game.Click(screen.NameButton);
        game.ClickText("Button_OkayErrorPopup", game.Screen<UIError>());
        game.WaitUntilClosed<UIError>();
        game.AssertShows("name_already_taken".Translate(), screen);
        // The field must take the keyboard again within a second of the error closing, without
        // another click.
        game.WaitUntil(() => game.Host.Input.WantsText, seconds: 1);

        game.ChooseName("Rosa");
        Assert.Equal(("Rosa", gems), (game.OnServer(player => player.User.UserName), game.Premium));
    }

    [Theory, BothLayouts]
    public void Settings_name_and_avatar_survive_a_restart(bool landscape)
    {
        // The new name and the avatar together cost 10, which leaves the 15 expected after the
        // restart.
        using var game = Play.AfterTutorial(player => player.User.Money[CurrencyIds.Premium] = 25, landscape);
        var settings = game.OpenSettings();
        game.Snapshot(nameof(UISettings));
        Assert.False(game.Shows("Developer_Header".Translate()));
        game.Slide(game.Find<Slider>(), 0.5f);
        game.ClickSetting("Settings_ChangeName".Translate());
        // The field drops these characters and says so; with nothing left in it the button stays
        // locked.
        game.Type(game.Screen<UINameUser>().NameInput, "李小龙");
        game.Wait(0.5f);
        game.AssertShows("Input_LeftOut".Translate());
        game.Snapshot($"{nameof(UINameUser)}-left-out");
        Assert.False(game.Screen<UINameUser>().NameButton.IsUsable);
        // Enter on a valid name must not buy it: name and balance are still the old ones after
        // settling.
        game.Type(game.Screen<UINameUser>().NameInput, "Rosalind");
        game.PressKey(Engine.Input.Key.Enter);
        game.Settle();
        Assert.Equal((Play.PlayerName, 25), (game.User.UserName, game.Premium));
        game.ChooseName("Rosa");
        game.AssertShows("Rosa", settings);

        game.ClickSetting("Settings_ChangeAvatar".Translate());
        game.Screen<UIAvatarSelection>();
        game.Snapshot(nameof(UIAvatarSelection));
        // Avatar 5 is locked, so its click only brings up the reason. The selected avatar is
        // clicked next, and number 3 must still be there to be chosen after it.
        game.Click(game.Find<AvatarButton>(button => button.AvatarId == 5).Button);
        game.AssertShows(Game.Core.Config.ConfigManager.Instance.GetAvatarLockedText(5));
        game.Click(game.Find<AvatarButton>(button => button.IsSelected).Button);
        game.Click(game.Find<AvatarButton>(button => button.AvatarId == 3).Button);
        game.WaitUntilClosed<UIAvatarSelection>();

        Flip(game, "settings_music".Translate());
        // Has to come before the general switch, which hides this entry once notifications are
        // off.
        Flip(game, "settings_pushnotification_Fair".Translate());
        Flip(game, "settings_push_notifications".Translate());
        Assert.False(game.Shows("settings_pushnotification_Fair".Translate()));
        game.ClickSetting("Button_Terms".Translate());
        Assert.Equal("/pages/terms", Assert.Single(game.Platform.OpenedUrls).AbsolutePath);
        game.Snapshot($"{nameof(UISettings)}-account");
        game.Click("Close", settings);
        game.Settle();
        // Asked after the screen is closed and the game has settled, so that the change has had
        // time to arrive.
        Assert.False(game.OnServer(player => player.User.Settings.MusicActive));

        game.Restart();
        Assert.Equal(("Rosa", 3, 15), (game.User.UserName, game.User.EquippedAvatar, game.Premium));
        // The slider is dragged by pointer and lands only near the middle; 0.48 to 0.52 passes.
        Assert.Equal(0.5f, game.User.Settings.SoundVolume, 0.02f);
        Assert.True(game.User.Settings is { MusicActive: false, SoundsActive: true, DisableNotifications: true });
        // Only Fair is unwanted although all notifications are disabled, so IsWanted must answer
        // for the single kind and leave the general switch aside.
        var unwanted = Enum.GetValues<NotificationTypes>().Where(kind => !PushNotificationManager.Instance.IsWanted(kind));
        Assert.Equal([NotificationTypes.Fair], unwanted);
    }

    [Fact]
    public void A_development_server_adds_grants_and_feature_switches()
    {
        using var game = Play.AfterTutorial(dev: true);
        var coins = game.Coins;
        game.OpenSettings();
        var amount = game.Find<TextInput>("Developer_AddCurrency_Amount");
        // The click gives the field focus, which the next Type relies on since it names no field.
        game.ClickSetting(amount);
        game.Type("500");
        game.Snapshot($"{nameof(UISettings)}-developer");
        game.ClickSetting("Developer_AddCurrency".Translate());
        game.Settle();
        Assert.Equal(coins + 500, game.Coins);

        var experience = game.User.Experience;
        game.ClickSetting(game.Find<TextInput>("Developer_AddExperience_Amount"));
        game.Type("1");
        game.ClickSetting("Developer_AddExperience".Translate());
        game.Settle();
        Assert.Equal(experience + 1, game.User.Experience);

        Flip(game, nameof(FeatureType.Bank));
        Assert.True(FeatureManager.IsUnlocked(FeatureType.Bank));

        // Remembered before the save is deleted, because the reload brings in a player with
        // another id.
        var forgotten = game.User.Id;
        game.ClickSetting("Developer_DeleteSave".Translate());
        game.WaitForReload();
        Assert.NotEqual(forgotten, game.User.Id);
    }

    /// <summary>
    /// The caption must equal a whole text of the entry, not a part of it. A click reverses the
    /// switch, so the result depends on its state before.
    /// </summary>
    private static void Flip(Play game, string caption) =>
        game.ClickSetting(game.Find<ToggleEntry>(entry => game.ShownTexts(entry).Contains(caption)).Button);
}
