/*
 * Lists what the player holds for the park, on one tab for whole pieces and one for parts.
 * Choosing a tab sets _showsParts and selects the first filter, whose callback RefreshView builds
 * the list; purchases, sales and merges build it again while the screen is showing. Choosing a
 * whole piece starts its placement, and the placement event closes the screen and marks it to
 * resume. During the lesson, _isHeldByLesson blocks closing and narrows the lists to a single
 * decoration.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Core;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Decorations;

/// <summary>What the player holds for the park: whole pieces, which a click places, and the parts of others.</summary>
public sealed partial class UIDecorationInventory : Screen, ILessonScreen
{
    private const int StorageTab = 0, PartsTab = 1;

    private DecorationInventoryType _filter;
    /// <summary>
    /// _isPlacing is set when a placement closes the open inventory and cleared at the next
    /// opening, which then keeps the tab and the filter.
    /// </summary>
    private bool _showsParts, _isHeldByLesson, _isPlacing;

    public DecorationEntry? FirstEntry => StorageList.CellAt(0);

    protected override bool CanClose => !_isHeldByLesson;

    // Whoever furnishes a park comes back for the next piece.
    protected override bool Resumes => _isPlacing;

    private static ParkManager Manager => ParkManager.Instance;

    /// <summary>Leaves only the lesson's decoration to be chosen, which closes the screen and ends the hold.</summary>
    public void OnTutorialActive()
    {
        Tabs.SelectTabEntry(StorageTab);
        Hold(true);
        // Comes after Hold, because Held reads the flag set there to leave out the other pieces.
        RefreshView(_filter);
    }

    /// <summary>Gives the player the run of the park again.</summary>
    public void OnTutorialComplete()
    {
        Hold(false);
        ParkStage.Instance.MainUi.UserUi.OnTutorialComplete();
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        RemovePathButton.Clicked.Add(Manager.OpenRemoveCell);
        ToShopButton.Clicked.Add(() => GameManager.OpenPopup<UIDecorationShop>());
        // The enum's values come in ascending order, so All is first and is what SelectFirst
        // picks.
        Filter.AddFilters(RefreshView, Enum.GetValues<DecorationInventoryType>());
        Tabs.AddTabEntry(() => OpenTab(parts: false), "icon_lager", "DecorationInventory_Tab_Storage".Translate());
        Tabs.AddTabEntry(() => OpenTab(parts: true), "Icon_teile", "DecorationInventory_Tab_Parts".Translate());
        SubModule_Park.Instance.EventSell += RefreshIfShown;
        SubModule_Park.Instance.EventMergeParts += RefreshIfShown;
        SubModule_Park.Instance.EventBuyDecoration += RefreshIfShown;
        Manager.EventPlacement += HandlePlacement;
    }

    protected override void OnOpened()
    {
        // After a placement the tab and filter stay as they were and only the rows are built
        // again, as the stock may have changed. Any other opening starts on the storage tab with
        // the first filter.
        if (_isPlacing)
        {
            _isPlacing = false;
            RefreshView(_filter);
        }
        else
        {
            Tabs.SelectTabEntry(StorageTab);
        }

        if (Manager.IsDecorationPartUnseen())
        {
            Tabs.TabButtonNotification(PartsTab);
        }

        TutorialPartPark.Report(ParkLessonCue.InventoryOpened);
    }

    protected override void OnHidden()
    {
        // HandlePlacement releases the hold before it closes the screen. If the hold is still on
        // here, the screen went away without a placement, and the lesson is abandoned.
        if (_isHeldByLesson)
        {
            ScreenLesson.Abandon(TutorialStep.Park, this);
        }
    }

    private static void Place(ParkPiece piece)
    {
        TutorialPartPark.Report(ParkLessonCue.PieceChosen);
        Manager.PlaceDecoration(piece);
    }

    private static void OpenParts(ParkPiece piece) => GameManager.OpenPopup<UIDecorationParts>(piece);

    /// <summary>
    /// Sets the flag and gives its opposite to three controls: Hold(true) makes _isHeldByLesson
    /// true and disables the tabs, the filter and the close button.
    /// </summary>
    private void Hold(bool isHeld) => Tabs.Interactable = Filter.Interactable = _dialog.CloseButton.Enabled = !(_isHeldByLesson = isHeld);

    private void HandlePlacement()
    {
        // Read before closing, while ActiveInScene still tells whether the inventory was open. The
        // hold has to end before OnClickClose, since CanClose is false as long as it lasts.
        _isPlacing |= ActiveInScene;
        Hold(false);
        OnClickClose();
    }

    private void OpenTab(bool parts)
    {
        // Must be set before SelectFirst, which leads to RefreshView, where the flag picks the
        // list and the count.
        _showsParts = parts;
        Filter.SelectFirst();
    }

    private void RefreshIfShown()
    {
        if (ActiveInScene)
        {
            RefreshView(_filter);
        }
    }

    private void RefreshView(DecorationInventoryType filter)
    {
        // ToList runs Held at once, so the count below and the rows come from the same pieces.
        var pieces = filter.Kinds().SelectMany(Held).ToList();
        _filter = filter;
        RemovePathButton.Active = filter == DecorationInventoryType.Path && !_showsParts;
        (_empty.Active, ToShopButton.Active) = (pieces.Count == 0, !_showsParts);
        (StorageList.Active, PartsList.Active) = (!_showsParts && !_empty.Active, _showsParts && !_empty.Active);
        _empty.Label.Text = (_showsParts ? "DecorationInventory_NoParts" : "DecorationInventory_Empty").Translate();
        // Gives each row its IsNew flag. Parts and whole pieces have separate records of what was
        // seen.
        Func<ParkPiece, bool> see = _showsParts ? Manager.AddSeenDecorationPart : Manager.DecorationSaveData.DecorationSaveDatas.See;
        (_showsParts ? PartsList : StorageList)
            .Show(pieces.Select(piece => (Piece: piece, IsNew: see(piece))), (entry, row) => entry.SetEntry(row.Piece, row.IsNew));
    }

    /// <summary>
    /// Goes by the count for the current tab: a piece with 4 parts and none stored appears only
    /// under parts.
    /// </summary>
    private IEnumerable<ParkPiece> Held(ParkDecorationType type) => ConfigManager.Config.OrderedDecorations[type].Values
        .Select(data => new ParkPiece(data, type))
        .Where(piece => (_showsParts ? piece.PartsHeld : piece.Stored) > 0)
        .Where(piece => !_isHeldByLesson || piece is { Type: ParkDecorationType.decoration, Id: ParkRules.FirstDecoration });
}
