/*
 * Sends the piggy bank's two requests to the server through Post and turns each answer into a
 * success or failure event. Listeners get only the package name or the error text, not the answer
 * itself. OnRegister also relays the notification module's piggy bank event, after adding the
 * notification's id to a batch.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Piggybank;

/// <summary>Opens a free box of the piggy bank, or has a paid one prepared for the store.</summary>
public sealed class SubModule_Piggybank : SubModule<SubModule_Piggybank>
{
    public event Action? OnPiggyBankNotification;
    public event Action? OnFreeBox;
    public event Action<string>? OnFreeBoxFail;

    /// <summary>Carries the store package to buy.</summary>
    public event Action<string>? OnBoxPrepared;
    public event Action<string>? OnBoxPreparedFail;

    public void PrepareBox(PiggybankRequestData request) => Post(ApiCalls_Piggybank.PrepareTransaction, request, answer =>
    {
        // A null or empty package name counts as a failure, so that a waiting screen is released.
        // This path raises the event directly and, unlike Fail, logs nothing.
        if (answer.PackageName is { Length: > 0 } package)
        {
            OnBoxPrepared?.Invoke(package);
        }
        else
        {
            OnBoxPreparedFail?.Invoke("response_empty");
        }
    }, error => Fail(OnBoxPreparedFail, error));

    public void BuyFreeBox(PiggybankRequestData request) =>
        Post(ApiCalls_Piggybank.FreeBox, request, _ => OnFreeBox?.Invoke(), error => Fail(OnFreeBoxFail, error));

    protected override void OnRegister()
    {
        SubModule_Notification.Instance.OnPiggyBankNotification += notification =>
        {
            SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
            OnPiggyBankNotification?.Invoke();
        };
        Initialized = true;
    }

    /// <summary>
    /// Receives the event's delegate as it stands when the error arrives, which is null if nobody
    /// has subscribed.
    /// </summary>
    private static void Fail(Action<string>? listeners, string error)
    {
        Log.Error($"Error: {error}");
        listeners?.Invoke(error);
    }
}
