namespace Fernhollow.Foundation.Consent.Bridges;

/// <summary>The dialog that asks for consent and writes the answer to <see cref="StoredConsent"/>.</summary>
public interface IConsentLayer
{
    /// <summary>The layer has closed, or has found no need to open. One of the two follows every request.</summary>
    event Action? Finished;

    /// <summary>Opens only if the player still has to be asked.</summary>
    void OpenOnCheck();

    void Open();
}

/// <summary>The bridge to a consent layer. Choices reach the services as purposes, so no party is refused as a whole.</summary>
public sealed class ConsentLayerBridge : IPlatformBridge
{
    private readonly IConsentLayer _layer;
    private Action? _afterPopup;

    public ConsentLayerBridge(IConsentLayer layer)
    {
        _layer = layer;

        // Taken out first: a callback that opens the layer again waits for the next report.
        layer.Finished += () =>
        {
            var afterPopup = _afterPopup;
            _afterPopup = null;
            afterPopup?.Invoke();
        };
    }

    public IEnumerator<Wait> Initialize()
    {
        var closed = false;
        _afterPopup += () => closed = true;
        _layer.OpenOnCheck();
        yield return Wait.Until(() => closed);
    }

    public bool TryShowConsentPopup(Action closedCallback)
    {
        _afterPopup += closedCallback;
        _layer.Open();
        return true;
    }

    public bool? HasUserAllowedToTrackNullable(SDKIdentifier identifier) => true;

    public IReadOnlyDictionary<ConsentType, ConsentStatus> GetGoogleConsent() => StoredConsent.Purposes;

    public bool IsEea() => StoredConsent.GdprApplies;
}
