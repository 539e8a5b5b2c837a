/*
 * Puts together the node tree of the running game: Build hangs one branch after another under a
 * single root that fills its parent. The garden, HUD, popup and effects branches go through Layer,
 * which gives each a name and a sorting order. Some branches share objects: the popup layer is
 * also handed to the popup service, and the loading views to the managers that drive them. The
 * class keeps no state, but building has a side effect, since constructing a manager makes it the
 * Instance of its type.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Foundation.Ui.Popups.Library;
using Fernhollow.Game.Attractions.Wheel;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Reporting;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Dwarves.Favours;
using Fernhollow.Game.Dwarves.Wanderers;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Buffs;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Premium.OfferCalendar;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Premium.Reminders;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Challenge;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Services.CrossPromotion;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Game.Core;

/// <summary>Everything that exists from the first frame of the game; a reload builds it anew.</summary>
public static class MainScene
{
    // The least canvas width of each layout. A narrower window shrinks the picture, so that no view has to fit in less.
    public const float PortraitWidth = 1080;
    /// <summary>
    /// Views are measured against these widths. The loading logo, for one, is 1600 wide here but
    /// 1040 upright, which leaves only 40 of the 1080 units, so a smaller value means checking such
    /// fixed sizes.
    /// </summary>
    public const float LandscapeWidth = 3072;

    /// <summary>
    /// Takes the layout as an argument instead of reading the settings. Build does not use it: its
    /// root is called "Main" in both layouts.
    /// </summary>
    public static string NameFor(bool landscape) => landscape ? "Main_Landscape" : "Main_Portrait";

    /// <summary>
    /// Branches are constructed in the order written, the loading managers before those in
    /// Managers(). A constructor that asks for the Instance of a manager further down would throw
    /// on the first build, and after a reload would get the one from the former scene. Such lookups
    /// belong in OnStart or later.
    /// </summary>
    public static Node Build()
    {
        // Kept in a variable because the same node is needed twice: as a child of the root and as
        // the PopupRoot of the popup service. A second call to Layer would give the service a node
        // outside the tree.
        var popups = Layer("Popups", SortingOrders.Popups);
        return new Node("Main")
        {
            Garden(),
            Hud(),
            new ParkStage(),
            popups,
            Effects(),
            Loading(),
            Services(popups),
            AdvertSetup.Build(),
            AccountServices.Build(),
            Managers(),
        }.Fill();
    }

    private static Node Garden() => Layer("Garden", SortingOrders.Garden).With(
    [
        new GardenStage(),
    ]);

    private static Node Hud() => Layer("Hud", SortingOrders.Hud).With(
    [
        new MainUI(),
        new BoostFieldsUI(),
        new PiggybankInfo(),
        new NewAchievementInfo(),
        InformationOverlaySystem.Build(),
    ]);

    private static Node Effects() => Layer("Effects", SortingOrders.Effects).With(
    [
        new SpawnFlyingIconsService(),
        new FlyingTextService(),
    ]);

    /// <summary>
    /// The loading manager is made here because its constructor needs the screen. It begins in the
    /// loading state, so the first arrival at a place can fade the screen out without an earlier
    /// call to Load.
    /// </summary>
    private static Node Loading()
    {
        var screen = new LoadingScreen { SortingOrder = SortingOrders.LoadingScreen };
        // The two views have sorting orders of their own, as the node around them sets none.
        var overlay = new PleaseWaitOverlay { SortingOrder = SortingOrders.PleaseWait };
        return new Node("Loading") { screen, overlay, new LoadingManager(screen), new FernLoadingService(overlay) }.Fill();
    }

    /// <summary>The services that need settings; the game manager's registration finds them here and makes the others itself.</summary>
    private static Node Services(Node popupRoot) => new Node("Configured services").With(
    [
        new LocalizationService { LiveUrl = GameSettings.Current.ServerUrl, TranslationApiKey = GameSettings.Current.TranslationKey },
        new FernExceptionHandler(),
        new LocalStore(),
        new PopupService
        {
            PopupRoot = popupRoot,
            UseCanvasSorting = true,
            SimplePopupPrefab = new PopupTemplate(() => new SimplePopup(LibraryPopupView.Create())),
            LoadTemplate = address => PopupTemplate.Load(PopupTemplate.Folder + address, typeof(MainScene).Assembly),
        },
    ]);

    /// <summary>The order is that of loading and saving: a manager may rely on those above it.</summary>
    private static Node Managers() => new Node("Managers").With(
    [
        new GameManager(),
        new ConfigManager(),
        new Whereabouts(),
        new SpriteService(),
        new SoundManager(),
        new FeatureManager(),
        new PlayerManager(),
        new Celebrations(),
        new Announcements(),
        new InputManager(),
        new EventManager(),
        new FieldManager(),
        new GardenManager(),
        new BuffManager(),
        new ParkManager(),
        new TutorialManager(),
        new TimeChallengeManager(),
        new QuestManager(),
        new DonationManager(),
        new PaymentManager(),
        new PremiumShopManager(),
        new PremiumOfferTriggerManager(),
        new AbsenceBonusTriggerManager(),
        new PiggybankManager(),
        new OfferCalendarManager(),
        new MuseumManager(),
        new GuildManager(),
        new ContestManager(),

        // After the payment manager, which must hear first that its visitor was sent away.
        new CustomerManager(),
        new MessengerManager(),
        new AdManager(),
        new PushNotificationManager(),
        new DwarvenFavourManager(),
        new RandomDwarfManager(),
        new CrosspromoManager(),
        new WheelOfFortuneManger(),
    ]);

    /// <summary>
    /// Children are left to the caller; the popup layer gets none here.
    /// </summary>
    private static Node Layer(string name, int order) => new Node(name) { SortingOrder = order }.Fill();
}
