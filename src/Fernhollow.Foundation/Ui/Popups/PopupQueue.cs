/*
 * Opens a request at once when no pop-up is displayed or the current one is stackable, and
 * otherwise stores it as a closure. The constructor subscribes to the module's closing event,
 * which takes out one stored request each time.
 */
namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>Requests for pop-ups that wait until the screen is free; each closing lets the oldest one through.</summary>
public sealed class PopupQueue
{
    private readonly Queue<Action> _waiting = new();
    private readonly PopupService _service;

    internal PopupQueue(PopupService service)
    {
        _service = service;
        service.GetModule().EventPopupClosed += _ => OpenNextInQueue();
    }

    public bool CanOpenImmediately() => !_service.GetDisplayedPopups().Any() || _service.GetModule().CurrentPopup is IStackablePopup;

    public void AddPopupToQueue<TPopup>(
        string address,
        IPopupData? data,
        Action<TPopup>? onOpened = null,
        int? layer = null,
        bool closeOtherPopupsOnSameLayer = false,
        bool useLayerBlocker = true,
        bool reuseDuplicates = false)
        where TPopup : IPopup
    {
        if (CanOpenImmediately())
        {
            Open();
        }
        else
        {
            _waiting.Enqueue(Open);
        }

        // A null layer is resolved when this runs: queued at a highest layer of 3 but opened at 0,
        // the pop-up gets layer 1.
        void Open() =>
            _service.ShowAddressablePopup(address, data, onOpened, layer, closeOtherPopupsOnSameLayer, useLayerBlocker, reuseDuplicates);
    }

    public void OpenNextInQueue()
    {
        if (_waiting.TryDequeue(out var open))
        {
            open();
        }
    }
}
