using Fernhollow.Foundation.Portal.Popups;
using Fernhollow.Game.Services.Account;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Ui.Hud;

namespace Fernhollow.Journeys.Services;

/// <summary>What a player does with the name screen, the settings and the portal.</summary>
public static class AccountVerbs
{
    private const double SpringSeconds = 0.4;

    extension(Play game)
    {
        /// <summary>Fills in the open name screen and leaves it.</summary>
        public void ChooseName(string name = Play.PlayerName)
        {
            var screen = game.Screen<UINameUser>();
            game.Type(screen.NameInput, name);
            game.Click(screen.NameButton);
            game.ClickText("NameCheck_Button_success", screen);
            game.WaitUntilClosed<UINameUser>();
        }

        public UISettings OpenSettings()
        {
            game.Click(MainUI.Instance.SettingsButton);
            return game.Screen<UISettings>();
        }

        /// <summary>Clicks a control of the open settings, scrolling to it first.</summary>
        public void ClickSetting(Node control)
        {
            game.FindAll<ScrollView>(game.Screen<UISettings>()).Find(view => game.FindAll<Node>(view).Contains(control))?.CenterOn(control);
            game.Step(2);
            game.Click(control);
        }

        public void ClickSetting(string text) => game.ClickSetting(game.Find<Button>(button => game.ShownTexts(button).Contains(text)));

        /// <summary>Waits until a view that is no screen has sprung open.</summary>
        public T View<T>() where T : Node
        {
            var view = game.Find<T>();
            game.Wait(SpringSeconds);
            return view;
        }

        public void LogInAtPortal(string name, string password)
        {
            game.ClickSetting("Portal_PortalConnectButtonText".Translate());
            var form = game.View<PortalLoginPopup>();
            game.Type(form.Username, name);
            game.Type(form.Password, password);
            game.Click(form.LoginButton);
        }

        /// <summary>Quits, and starts on another device; a name first gives that device a stored player.</summary>
        public void MoveToDevice(string device, string? newPlayer = null)
        {
            game.Quit();
            game.SwitchProfile(device);
            if (newPlayer is not null)
            {
                game.StorePlayer(name: newPlayer);
            }

            game.Start();
        }
    }
}
