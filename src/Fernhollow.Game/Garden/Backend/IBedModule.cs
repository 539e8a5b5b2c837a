using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

/// <summary>The wire of a kind of garden that lies in the shared bed.</summary>
public interface IBedModule
{
    /// <summary>A storm was confirmed and paid.</summary>
    event Action? OnSummerStorm;
    event Action<string>? OnSummerStormFail;

    /// <summary>Queues what was done on a field.</summary>
    /// <param name="currencyId">What a removal is paid with; other actions ignore it.</param>
    void AddFieldAction(FieldActionType type, int fieldId, int productId = -1, int eventId = -1, int currencyId = 0);

    /// <summary>Sends the queued actions, before a call whose result depends on them.</summary>
    void SendFieldBulks();

    void StartSummerStorm(int currencyId, int price);
}

/// <summary>The wire of a kind of garden in which blockers come up and boost fields can be placed.</summary>
public interface ITendedModule : IBedModule
{
    /// <summary>The skip of a removal was confirmed and paid: field and price.</summary>
    event Action<int, int>? OnComplete;
    event Action<string>? OnCompleteFail;

    /// <summary>Clearing all blockers was confirmed and paid at this price; the listener clears the fields.</summary>
    event Action<int>? OnRemove;
    event Action<string>? OnRemoveFail;

    event Action? OnPlaceBoostFields;

    /// <summary>Whether the garden is protected against this blocker, or against all of them.</summary>
    bool GetProtectionStatus(int eventId);

    /// <summary>Pays to finish a field's removal at once; ignored while another skip is under way.</summary>
    void Complete(int fieldId);

    /// <summary>Asks to clear all blockers of the garden.</summary>
    void Remove();

    void PlaceBoostFields(int[] fieldIds);
}
