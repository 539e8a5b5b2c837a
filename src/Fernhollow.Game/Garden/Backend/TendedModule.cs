using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

/// <summary>The sub-module of a garden in which blockers come up: protection, paid removals and boost fields.</summary>
public abstract class TendedModule<TSelf>() : BedModule<TSelf>(BatchIntervalSeconds), ITendedModule
    where TSelf : TendedModule<TSelf>
{
    private const int BatchIntervalSeconds = 20;

    private bool _isCompleting;

    public event Action<int, int>? OnComplete;
    public event Action<string>? OnCompleteFail;
    public event Action<int>? OnRemove;
    public event Action<string>? OnRemoveFail;
    public event Action? OnPlaceBoostFields;

    /// <summary>The end of the garden's protection against every blocker.</summary>
    protected abstract DateTime? ProtectedUntil { get; }

    /// <summary>Whether the garden is protected against every blocker.</summary>
    public bool CheckGardenProtection() => FernDateTime.UtcNow <= ProtectedUntil;

    public bool GetProtectionStatus(int eventId) => CheckGardenProtection()
        || SubModule_Garden.Instance.Protections.GetValueOrDefault($"{eventId}") > FernDateTime.UtcNow;

    public void Complete(int fieldId)
    {
        if (_isCompleting)
        {
            return;
        }

        _isCompleting = true;
        SendFieldBulks();
        PostComplete(fieldId,
            charge =>
            {
                _isCompleting = false;
                Pay(charge);
                OnComplete?.Invoke(fieldId, charge.Price);
            },
            error =>
            {
                _isCompleting = false;
                OnCompleteFail?.Invoke(error);
            });
    }

    public void Remove()
    {
        SendFieldBulks();
        PostRemove(
            charge =>
            {
                Pay(charge);
                OnRemove?.Invoke(charge.Price);
            },
            error => OnRemoveFail?.Invoke(error));
    }

    public void PlaceBoostFields(int[] fieldIds)
    {
        // Or the server would take earlier harvests for boosted ones.
        SendFieldBulks();
        PostBoostFields(fieldIds, () =>
        {
            User.BoostFields -= fieldIds.Length;
            OnPlaceBoostFields?.Invoke();
        });
    }

    protected abstract void PostComplete(int fieldId, Action<RemovalChargeData> answered, Action<string> failed);

    protected abstract void PostRemove(Action<RemovalChargeData> answered, Action<string> failed);

    /// <summary>Posts the choice and keeps the garden that is answered; a refusal is a critical error.</summary>
    protected abstract void PostBoostFields(int[] fieldIds, Action answered);

    private void Pay(RemovalChargeData charge) => Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, charge.Price);
}
