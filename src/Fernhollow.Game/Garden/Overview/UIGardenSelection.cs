/*
 * Fills the garden list for the group picked in the menu and keeps it current. Initialize
 * subscribes to the managers' events; OnOpened rebuilds the menu, whose entries lead to the Show
 * overloads, and selects one. The last overload stores the purchase for the buy row, fills the
 * rows and refreshes the protections. The close button and the click blocker are switched as a
 * pair, so the dialog is either usable or locked.
 */
using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Buffs;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>Lists the player's gardens of every kind, to enter, name and add to them, above the running protections.</summary>
public sealed partial class UIGardenSelection : Screen<GardenSelectionPopUpData>
{
    private readonly List<BuffEntry> _buffEntries = [];
    /// <summary>
    /// Null when the shown view offers nothing to buy. Show then adds no buy row either, so row and
    /// purchase agree.
    /// </summary>
    private BuyGardenPopupData? _purchase;

    private static GardenManager Gardens => GardenManager.Instance;

    /// <summary>What the buy row of the present view does.</summary>
    public void BuyGardenAction() => GameManager.OpenPopup<UIBuyGarden>(_purchase);

    public void EnableButtons() => (_dialog.CloseButton.Active, _clickBlocker.Active) = (true, false);

    public void DisableButtons() => (_dialog.CloseButton.Active, _clickBlocker.Active) = (false, true);

    /// <summary>
    /// Looks only among the live cells; if none shows the garden, nothing happens.
    /// </summary>
    public void RefreshGardenEntry(int gardenId) => Rows.LiveCells.FirstOrDefault(row => row.GardenId == gardenId)?.Refresh();

    /// <summary>
    /// Fills the grid from the front, one entry for each protection and the customer entry after
    /// them. With two protections, position ends at 2, so the third entry is the customer's.
    /// </summary>
    public void RefreshGardenProtection()
    {
        var position = 0;
        foreach (var (eventId, end) in SubModule_Garden.Instance.Protections)
        {
            BuffEntryAt(position++).SetBuffEntry(int.Parse(eventId, CultureInfo.InvariantCulture), end);
        }

        BuffEntryAt(position).SetCustomerBuffEntry(OfferIds.CustomerBuff, SubModule_Customer.Instance.NoCooldownUntil);
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Whereabouts.Instance.OnAwaitedChanged += FollowTheWay;
        Whereabouts.Instance.OnArrived += OnClickClose;
        // A failed save gives the controls back, so a lock set before it does not outlast the
        // error.
        GameManager.SaveModule.OnError += _ => EnableButtons();
        SubModule_Garden.Instance.OnGardenUnlocked += RefreshGardenEntry;
        SubModule_Garden.Instance.OnProtectionAdded += (_, _) => RefreshGardenProtection();
        SubModule_Customer.Instance.OnNoCustomerCooldownAdded += RefreshGardenProtection;
        foreach (var kind in Gardens.Kinds)
        {
            kind.OnBuy += OnGardenBuy;
        }
    }

    protected override void OnOpened()
    {
        MainUI.Instance.NormalNotificationMarker.Active = false;
        Gardens.RefreshGardenData();

        // Built on every opening, so that a new biome is there at once.
        DropDownMenu.RemoveAllEntries();
        DropDownMenu.AddDropDownEntry(ShowAllGardens, "all_gardens".Translate());
        GardenGroup.Known().ForEach(group => DropDownMenu.AddDropDownEntry(() => Show(group), group.Key.Translate()));
        // Normal and contest gardens and unknown kinds open on the first entry, which lists all
        // gardens; the other kinds open on their own group.
        if (Data.GardenType is GardenType.Normal or GardenType.Contest || !Gardens.KindOf(Data.GardenType).IsKnown)
        {
            DropDownMenu.SelectFirst();
        }
        else
        {
            // The menu finds an entry by its translated text, so the key must be translated here
            // just as it was when the entry was added.
            DropDownMenu.SelectByText(GardenGroup.Of(Data.GardenType).Key.Translate());
        }

        EnableButtons();
    }

    /// <summary>Locks the list while the player is on the way, unless they are let down.</summary>
    private void FollowTheWay()
    {
        if (Whereabouts.Instance.Awaited is null)
        {
            EnableButtons();
        }
        else
        {
            DisableButtons();
        }
    }

    private void OnGardenBuy(string groupKey)
    {
        // A purchase may be reported while the screen is not in the scene. It is then ignored,
        // since OnOpened builds the menu anew anyway.
        if (ActiveInScene)
        {
            EnableButtons();
            DropDownMenu.SelectByText(groupKey.Translate());
        }
    }

    private void ShowAllGardens() => Show(
        [.. Gardens.Kinds.SelectMany(kind => kind.Rows())],
        Gardens.GetAllUnboughtGardens().Count > 0 ? new BuyGardenPopupData { IsShowAll = true } : null);

    private void Show(GardenGroup group) => Show(
        group.Rows(),
        group.Offer() is null ? null : new BuyGardenPopupData { GardenType = group.Kind.Type, BiomeId = group.Biome?.Id ?? 0 });

    private void Show(List<GardenEntryData> gardens, BuyGardenPopupData? purchase)
    {
        _purchase = purchase;
        List<GardenEntryData> rows = purchase is null ? [] : [new(0, GardenType.None) { IsBuyNewGarden = true }];
        // False sorts before true and OrderBy is stable: A, locked B, C becomes A, C, B, below the
        // buy row if there is one.
        rows.AddRange(gardens.OrderBy(garden => garden.Locked));
        Rows.Show(rows, (cell, row) => cell.SetEntry(row, this));
        RefreshGardenProtection();

        // Searched in rows, not in gardens, so that the buy row is counted. If the active garden
        // is not in this view, the index is -1 and the list scrolls to 0.
        var current = rows.FindIndex(row => row.GardenType == Gardens.ActiveGardenType && row.Id == Gardens.ActualGardenId);
        After(Wait.EndOfFrame, () => Rows.ScrollToIndex(Math.Max(0, current), centered: true));
    }

    private BuffEntry BuffEntryAt(int position)
    {
        // Grows by one entry when the position equals the count, so positions must be asked for
        // from 0 without gaps. Existing entries are reused.
        if (position == _buffEntries.Count)
        {
            var entry = new BuffEntry();
            _buffEntries.Add(entry);
            _buffs.Add(new Column { Spacing = Gap.Tiny, Children = [entry.Caption, entry.Stretch()] });
        }

        return _buffEntries[position];
    }
}
