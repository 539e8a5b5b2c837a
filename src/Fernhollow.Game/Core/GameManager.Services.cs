/*
 * Registers the game's services and hands them out through static properties, which throw
 * MissingReferenceException when read before their service is set. OnCreate calls RegisterServices
 * once for each scene, and Reload unregisters the services before it loads the next scene. From
 * there the start is driven by events: localisation leads to InitializeSaveModule, and the end of
 * registration sets the LoadingService going, for whose completion CheckForStart waits before the
 * game begins.
 */
using System.Globalization;
using Fernhollow.Foundation.Adverts;
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Reporting;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Tracking.Analytics;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services.Deletion;
using Fernhollow.Game.Services.News;
using Fernhollow.Game.Services.Portal;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core;

// The services, in the order of their registration.
public sealed partial class GameManager
{
    /// <summary>
    /// Set at the end of OnCreate from the device's language, so on the first start code that runs
    /// inside RegisterServices still reads the invariant culture.
    /// </summary>
    public static CultureInfo CurrentCulture { get; private set; } = CultureInfo.InvariantCulture;

    /// <summary>The player's book. It is an empty record until the save game has loaded.</summary>
    public static User User => SaveModule.ActualUser;

    /// <summary>
    /// User and IsCutOff read through this property, so both throw as well until RegisterServices
    /// has made its first assignment.
    /// </summary>
    public static BackendCoreModule SaveModule { get => Registered(field); private set; }

    public static LocalizationService TranslationModule { get => Registered(field); private set; }

    public static ForceAwaitUserLoadService ForceAwaitUserLoadService { get => Registered(field); private set; }

    public static LanguageService LanguageService { get => Registered(field); private set; }

    public static FernPortalService PortalService { get => Registered(field); private set; }

    public static DefaultExceptionService ExceptionHandlerService { get => Registered(field); private set; }

    public static PopupService PopUpService { get => Registered(field); private set; }

    public static FernPaymentService PaymentService { get => Registered(field); private set; }

    public static VideoAdService AdService { get => Registered(field); private set; }

    public static FernGameStatsService GameStats { get => Registered(field); private set; }

    public static FirebaseService FirebaseService { get => Registered(field); private set; }

    public static FernAdjustService Attribution { get => Registered(field); private set; }

    public static FernNewsService NewsService { get => Registered(field); private set; }

    public static SDKConsentService ConsentService { get => Registered(field); private set; }

    public static FernUserAccountDeletionService AccountDeletionService { get => Registered(field); private set; }

    /// <summary>
    /// Asks PopUpService anew at each read. OnCreate therefore calls PrepareQuitScreen, which sets
    /// the quit screen on this module, only after RegisterServices.
    /// </summary>
    public static PopupModule PopUpModule => PopUpService.GetModule();

    // The accessors keep their services until the next scene replaces them, so that the old scene's clean-up still finds them.
    private static T Registered<T>(T? service) where T : class =>
        service ?? throw new MissingReferenceException($"Service {typeof(T).Name} NOT registered!");

    private void RegisterServices()
    {
        // Comes before the localisation handler is attached, because InitializeSaveModule reads
        // SaveModule as its first step and would throw without it.
        SaveModule = ServiceManager.Register<BackendCoreModule>();
        TranslationModule = ServiceManager.Register<LocalizationService>();
        TranslationModule.EventLocalizationInitialized += InitializeSaveModule;
        ForceAwaitUserLoadService = ServiceManager.Register<ForceAwaitUserLoadService>();
        LanguageService = ServiceManager.Register<LanguageService>();
        PortalService = ServiceManager.Register<FernPortalService>();
        AdService = ServiceManager.Register<VideoAdService>();
        // The landscape name is passed whatever the run's own layout, so portrait and landscape
        // runs give the service the same scene name. Reload, by contrast, picks its scene by
        // Landscape.
        ServiceManager.Register<SerializationService>().SharedScene = MainScene.NameFor(landscape: true);
        // Kept in a local only; CheckForStart fetches it again from ServiceManager.
        var loading = ServiceManager.Register<LoadingService>();
        NewsService = ServiceManager.Register<FernNewsService>();
        NewsService.EventLoadNewsSuccess += TryOpenNews;
        AccountDeletionService = ServiceManager.Register<FernUserAccountDeletionService>();
        ExceptionHandlerService = ServiceManager.Register<DefaultExceptionService>();
        ConsentService = ServiceManager.Register<SDKConsentService>();
        Attribution = ServiceManager.Register<FernAdjustService>();
        GameStats = ServiceManager.Register<FernGameStatsService>();
        PopUpService = ServiceManager.Register<PopupService>();
        PaymentService = ServiceManager.Register<FernPaymentService>();
        FirebaseService = ServiceManager.Register<FirebaseService>();

        // Picks 30 or 60 frames a second by the player's performance mode and leaves a target of
        // 10000 alone. Later changes arrive through EventSettingsChanged, to which StartGame
        // subscribes the same method.
        loading.EventEverythingInitialized += CheckPerformanceSettings;
        loading.EventEverythingInitialized += () => Log.Info("Success");
        loading.EventInitializationFailed += () => Log.Info("Error occured");
        // Attached before OnRegisteredAll is called, so that an event raised during that call
        // already finds its handler.
        ServiceManager.EventAllRegistered += () => loading.InitializeLocation(splitLoading: false);
        ServiceManager.OnRegisteredAll();
    }

    /// <summary>Has the loaded news announced after the tutorial, which ends with the first daily gift.</summary>
    private void TryOpenNews() => After(
        Wait.Until(() => LoadingManager.Instance.GetIsFinishedLoading() && TutorialManager.IsComplete(TutorialStep.DailyLogin)),
        () => Announcements.Instance.Add(Occasion.News, $"News {Time.UtcNow:yyyy-MM-dd}", () => true, () => NewsService.OpenNewsManually()));
}
