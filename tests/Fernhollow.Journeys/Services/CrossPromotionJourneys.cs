/*
 * Checks the list of promoted games and the reward for installing one of them. The list tests open
 * the screen through CrosspromoManager, with WithApps adding two entries to the server's data. The
 * reward tests run a second module with Phone as both its view and its record of installed apps:
 * Phone raises an install message, the module reports it, and the tests compare what was
 * registered with the player's gems.
 */
using Fernhollow.Foundation.CrossPromotion;
using Fernhollow.Game.Services.CrossPromotion;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Server.Content;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Services;

public class CrossPromotionJourneys
{
    /// <summary>
    /// Reward also gives the property in WithApps its name, so renaming the constant would change
    /// the JSON written there.
    /// </summary>
    private const int Pond = 7, Reward = 15;

    [Theory, BothLayouts]
    public void The_list_is_empty_as_shipped(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        CrosspromoManager.OpenCrosspromo();
        game.Screen<UICrossPromotion>();
        game.AssertShows("CrossPromotion_Empty".Translate());
        game.Snapshot("UICrossPromotion_empty");
    }

    [Theory, BothLayouts]
    public void A_game_is_new_five_times_and_its_link_opens_only_as_a_web_page(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape, data: WithApps);
        var novelty = new List<bool>();
        // Showings 0 to 4 have to mark the game as new and showing 5 must not, which gives five
        // times true and then false.
        for (var showing = 0; showing < 6; showing++)
        {
            CrosspromoManager.OpenCrosspromo();
            var screen = game.Screen<UICrossPromotion>();
            novelty.Add(screen.Data.Apps[0].IsNew);
            if (showing == 0)
            {
                game.Snapshot("UICrossPromotion");
                // Clicks the buttons of both entries, once in the whole test. The mill's link is a
                // file address and must not be opened, so the pond's page remains the single
                // opened URL.
                screen.FindAll<TextButton>().ForEach(button => game.Click(button));
            }

            game.Click("Close", screen);
            game.WaitUntilClosed<UICrossPromotion>();
        }

        Assert.Equal([true, true, true, true, true, false], novelty);
        Assert.Equal("https://pond.test/", Assert.Single(game.Platform.OpenedUrls).AbsoluteUri);
    }

    [Fact]
    public void The_list_opens_again_after_another_screen_has_dropped_it()
    {
        using var game = Play.AfterTutorial();
        CrosspromoManager.OpenCrosspromo();
        // Destroys the popup without its Close button, so the manager cannot rely on a regular
        // closing before it opens the list again.
        GameManager.PopUpModule.DestroyPopup(game.Screen<UICrossPromotion>());
        CrosspromoManager.OpenCrosspromo();
        game.Screen<UICrossPromotion>();
        game.Restart();
    }

    [Fact]
    public void An_installation_is_rewarded_once_however_long_the_reward_waits_behind_a_screen()
    {
        using var game = Play.AfterTutorial(data: WithApps);
        game.Wait(15);
        var gems = game.User.Money[CurrencyIds.Premium];
        // The open settings keep the reward popup waiting for the 110 seconds in which the
        // installation is reported twice.
        var settings = game.Open<UISettings>();
        var phone = new Phone(game, GameSettings.Current.CrossPromotionSecret);

        phone.Install();
        game.Wait(40);
        phone.Install();
        game.Wait(70);
        game.Click("Close", settings);
        game.ClickText("Okay", game.Screen<UIInfoPopup>());
        // Gives a second reward time to appear. Both reports are registered, but the gems may rise
        // by 15 and not by 30.
        game.Wait(70);

        Assert.Equal([Pond, Pond], phone.Registered);
        Assert.Equal(gems + Reward, game.User.Money[CurrencyIds.Premium]);
    }

    [Fact]
    public void An_installation_that_the_server_never_accepts_is_given_up_in_silence()
    {
        using var game = Play.AfterTutorial(data: WithApps);
        // The secret differs from the one in the settings, so the server turns the report down
        // each time. After 120 seconds the stored list has to be empty, or the report would be
        // tried again for good.
        var phone = new Phone(game, "another secret");

        phone.Install();
        game.Wait(120);

        Assert.Empty(phone.Registered);
        Assert.Equal("""{"Data":[]}""", Application.Settings.GetString("CrosspromoInstalls"));
    }

    /// <summary>
    /// The second entry has no reward and a link that is no web page, for the test that clicks
    /// every button.
    /// </summary>
    private static GameData WithApps(GameData data) => data.With("services/PromotedApps", apps =>
    {
        ((JArray)apps).Add(JObject.FromObject(
            new { Id = Pond, Identifier = "pond", Header = "Lily Pond", Text = "Raise frogs.", Url = "https://pond.test/", Reward }));
        ((JArray)apps).Add(JObject.FromObject(
            new { Id = 8, Identifier = "mill", Header = "Old Mill", Text = "Grind and bake.", Url = "file:///mill" }));
    });

    /// <summary>A second module, on a device that can tell what is installed.</summary>
    private sealed class Phone : IPromotionView, IInstalledApps
    {
        /// <summary>
        /// The game data has to be set before Open, and the wait lets the module settle before a
        /// test calls Install.
        /// </summary>
        public Phone(Play game, string secret)
        {
            var module = game.Add(new CrossPromotion2Module(GameSettings.Current.ServerUrl, secret, this, this));
            module.SetGameData(game.User.PaymentUserId, gameId: 1, currencySystem: 1);
            module.Open();
            game.Wait(1);
        }

        public event Action<string>? MessageReceived;

        public List<int> Registered { get; } = [];

        /// <summary>
        /// Sends the message a web view would send, with its URL percent-encoded. It reaches the
        /// module only through the event, so without a subscriber nothing happens.
        /// </summary>
        public void Install() => MessageReceived?.Invoke(JsonConvert.SerializeObject(
            new WebViewMessage("InstallApp") { TargetGameId = Pond, PackageName = "pond", Url = "https%3A%2F%2Fpond.test" }));

        /// <summary>
        /// Every app counts as installed, so a reported installation is confirmed at once.
        /// </summary>
        public bool IsAppInstalled(string identifier) => true;

        public void OnInstallRegistered(int targetGameId) => Registered.Add(targetGameId);

        public void LaunchApp(string identifier) { }

        public void Show(IReadOnlyList<App> apps) { }

        public void Hide() { }

        public void SetInstalledAppsBase64(string apps) { }
    }
}
