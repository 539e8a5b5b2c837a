using Fernhollow.Foundation.Services.Modules;
using Fernhollow.Foundation.Ui.Popups.Library;

namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>The registered face of the <see cref="PopupModule"/>: it adds opening on top or by address, and a queue.</summary>
public sealed partial class PopupService : ModuleService<PopupModule>
{
    private readonly HashSet<object> _exitGameBlockers = [];

    public Node? PopupRoot { get; init; }

    public Func<Node> LayerBlockerPrefab { get; init; } = PopupModule.InvisibleBlocker;

    public bool UseCanvasSorting { get; init; }

    public bool CloseAppWhenPressingEscOrBackIfCloseAppPopupIsOpen { get; init; }

    public int CloseAppPopupMinLayer { get; init; } = 1;

    public bool UseCloseGamePopup { get; init; }

    public PopupTemplate? CloseGamePopup { get; init; }

    /// <summary>Answers an address with its template, or with null when there is none.</summary>
    public Func<string, PopupTemplate?> LoadTemplate { get; init; } = _ => null;

    public PopupQueue Queue { get => field ?? throw new InvalidOperationException("The pop-up service is not registered."); private set; }

    public int CurrentMaxLayer => Module.CurrentMaxLayer;

    /// <summary>Closes a pop-up; with force, a library pop-up closes even if it is uncloseable.</summary>
    public static void ClosePopup(IPopup? popup, bool force)
    {
        if (force && popup is BasePopup library)
        {
            library.Close();
        }
        else
        {
            popup?.OnClickClose();
        }
    }

    public PopupModule GetModule() => Module;

    /// <summary>Opens a pop-up, without a layer above all others.</summary>
    public T ShowPopup<T>(
        PopupTemplate? template, IPopupData? data, int? layer = null, bool closeOtherPopupsOnSameLayer = false, bool useLayerBlocker = true)
        where T : IPopup =>
        (T)Module.OpenPopup(template, data, layer ?? CurrentMaxLayer + 1, closeOtherPopupsOnSameLayer, useLayerBlocker);

    /// <summary>Opens the pop-up at an address or, with <paramref name="reuseDuplicates"/>, refills a shown one of its kind.</summary>
    public void ShowAddressablePopup<T>(
        string address,
        IPopupData? data,
        Action<T>? onOpened = null,
        int? layer = null,
        bool closeOtherPopupsOnSameLayer = false,
        bool useLayerBlocker = true,
        bool reuseDuplicates = false)
        where T : IPopup
    {
        if (reuseDuplicates && Module.ActivePopups.OfType<T>().FirstOrDefault() is { } shown)
        {
            shown.OnOpen(data);
            onOpened?.Invoke(shown);
            return;
        }

        var opened = ShowPopup<T>(LoadTemplate(address), data, layer, closeOtherPopupsOnSameLayer, useLayerBlocker);
        onOpened?.Invoke(opened);
    }

    public bool IsOpen<T>() => Module.ActivePopups.OfType<T>().Any();

    public IEnumerable<IPopup> GetDisplayedPopups() => Module.ActivePopups;

    /// <summary>The opened pop-ups that have not announced their closing.</summary>
    public IEnumerable<IPopup> GetOpenPopups() => Module.OpenedPopups.Where(popup => popup is not IAnimatedPopup { IsClosing: true });

    public void CloseCurrentPopup(bool force) => ClosePopup(Module.CurrentPopup, force);

    public void CloseAllPopups(bool force) => Module.CloseAllPopups(popup => ClosePopup(popup, force));

    /// <summary>Keeps the back key from offering to quit until every blocker is removed again.</summary>
    public void AddExitGameBlocker(object blocker)
    {
        _exitGameBlockers.Add(blocker);
        Module.UseCloseGamePopup = false;
    }

    public void RemoveExitGameBlocker(object blocker)
    {
        _exitGameBlockers.Remove(blocker);
        if (_exitGameBlockers.Count == 0)
        {
            Module.UseCloseGamePopup = UseCloseGamePopup;
        }
    }

    protected override void PreRegisterModule()
    {
        Module.PopupRoot = PopupRoot ?? Node;
        Module.LayerBlockerPrefab = LayerBlockerPrefab;
        Module.UseCanvasSorting = UseCanvasSorting;
        Module.CloseAppWhenPressingEscOrBackIfCloseAppPopupIsOpen = CloseAppWhenPressingEscOrBackIfCloseAppPopupIsOpen;
        Module.CloseAppPopupMinLayer = CloseAppPopupMinLayer;
        Module.UseCloseGamePopup = UseCloseGamePopup;
        Module.CloseGamePopup = CloseGamePopup;
    }

    protected override void OnRegisterService() => Queue = new PopupQueue(this);
}
