/*
 * Delays the start until the age gate and the platform's consent bridge are done, and answers
 * consent questions by passing them to that bridge. Initialize shows the age view if needed, then
 * runs the bridge, and only then sets IsInitialized. A popup opened later ends in OnPopupClosed,
 * which has the registered consent services apply the new answer.
 */
using Fernhollow.Foundation.Consent.Age;
using Fernhollow.Foundation.Consent.Bridges;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Localization;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Consent;

/// <summary>Holds the start for the age gate and the consent layer, and then tells the tracking services what they may do.</summary>
public sealed class SDKConsentService : Component, IInitializeableService, IConsentProvider, ILanguageConstraint
{
    public const string KeyAge = $"tolvan_{Application.Identifier}_givenAge";
    public const int MinimumAge = 13;

    /// <summary>The layer that <see cref="ShowConsentPopup"/> opened has closed, and every consent service has been told.</summary>
    public event Action? EventPopupClosed;

    public IPlatformBridge PlatformBridge { get; init; } = new NullPlatformBridge();

    /// <summary>Makes the age view, which is shown in this service's node.</summary>
    public Func<AgeVerificationView>? AgeVerificationPopup { get; init; }

    public PopupLanguageAsset LanguageEntries { get => field ?? throw new MissingReferenceException("The age view has no texts."); init; }

    public bool IsInitialized { get; private set; }

    public float Progress => IsInitialized ? 1 : 0;

    public string InitializeMessage => "Checking Consent";

    public GameInitializingPriorities Priority => GameInitializingPriorities.PreInitialization;

    /// <summary>
    /// Without a stored age the default equals the minimum, and 13 &lt; 13 is false, so an unasked
    /// player does not count as under age; a stored 12 does.
    /// </summary>
    public static bool IsUnderAge => Application.Settings.GetInt(KeyAge, MinimumAge) < MinimumAge;

    /// <summary>
    /// A stored age, even one that is too low, ends the asking here; IsUnderAge then keeps the gate
    /// shut.
    /// </summary>
    public static bool ShouldCheckAge() => !Application.Settings.Has(KeyAge) && DeviceRegion.IsUsa;

    public static List<IConsentService> GetSDKServicesInProject() => ServiceManager.GetServices<IConsentService>();

    public static List<SDKIdentifier> GetSDKsInProject() => GetSDKServicesInProject().ConvertAll(static service => service.Identifier);

    public void OnAllRegistered()
    {
        // An equal priority is reported too, since it does not guarantee that consent is settled
        // first. The start goes on regardless.
        foreach (var early in GetSDKServicesInProject().OfType<IInitializeableService>().Where(service => service.Priority <= Priority))
        {
            this.LogError($"IConsentService {early.GetType().FullName} ({early.Priority}) has initialization priority before "
                + $"{nameof(SDKConsentService)} ({Priority}). This should be avoided");
        }
    }

    public IEnumerator<Wait> Initialize()
    {
        if (IsUnderAge || ShouldCheckAge())
        {
            // The view never lets a child pass, so for one the start ends here.
            var passed = false;
            ShowAgeCheck(() => passed = true);
            yield return Wait.Until(() => passed);
        }

        // The bridge runs after the age gate, so a player held there is never asked for consent.
        yield return Wait.For(PlatformBridge.Initialize());
        IsInitialized = true;
    }

    public void ShowAgeCheck(Action callback)
    {
        // Throws both when no factory was set and when the factory returns null.
        var view = AgeVerificationPopup?.Invoke() ?? throw new MissingReferenceException("Failed to load ios sdk consent popup");
        Node.Add(view).Setup(LanguageEntries.GetForCurrentLanguage(), callback);
    }

    /// <summary>
    /// If the bridge opens nothing, it never runs the callback, so EventPopupClosed stays silent.
    /// </summary>
    public void ShowConsentPopup() => PlatformBridge.TryShowConsentPopup(OnPopupClosed);

    public bool? HasUserAllowedToTrackNullable(SDKIdentifier identifier) => PlatformBridge.HasUserAllowedToTrackNullable(identifier);

    public IReadOnlyDictionary<ConsentType, ConsentStatus> GetGoogleConsent() => PlatformBridge.GetGoogleConsent();

    public bool IsEea() => PlatformBridge.IsEea();

    public void GetValidLanguages(Action<IReadOnlyCollection<SystemLanguage>> onCompletion) =>
        onCompletion([.. LanguageEntries.SupportedLanguages]);

    private void OnPopupClosed()
    {
        // A popup that closes before the start has finished notifies nobody.
        if (IsInitialized)
        {
            // The services come first, so that listeners of the event find the new consent already
            // applied.
            GetSDKServicesInProject().ForEach(static service => service.OnConsentChanged());
            EventPopupClosed?.Invoke();
        }
    }
}
