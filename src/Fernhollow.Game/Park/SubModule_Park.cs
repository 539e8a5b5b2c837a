using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

/// <summary>The park's calls, and what its screens share: the owned parks, the inventory, the well and the popularity.</summary>
public sealed partial class SubModule_Park : SubModule<SubModule_Park>
{
    /// <summary>What changes that the server has yet to confirm add to the popularity that it tells.</summary>
    private float _unconfirmedPopularity;

    public event Action<ParkRecord>? EventParkLoad;

    public event Action<string>? EventParkLoadFail;

    public event Action<ParkRecord>? EventParkAdd;

    public event Action<string>? EventParkAddFail;

    public event Action<ParkExtendResponse>? EventParkExtend;

    public event Action<string>? EventParkExtendFail;

    /// <summary>The well has paid this many coins.</summary>
    public event Action<int>? EventCollect;

    public event Action<string>? EventCollectFail;

    public event Action? EventUpgrade;

    public event Action<string>? EventUpgradeFail;

    /// <summary>The server has taken a change, and names the decorations that were placed or moved.</summary>
    public event Action<IEnumerable<ParkDecoration>>? EventUpdate;

    /// <summary>The player's own park that was loaded last; a visit does not change it.</summary>
    public int ActualParkId { get; private set; }

    public List<int> ParkIds { get; private set; } = [];

    /// <summary>Answers replace it, so nobody keeps it or its items.</summary>
    public ParkInventory Inventory { get; private set; } = new();

    /// <summary>Absent until the overview has arrived.</summary>
    public ParkWishingWell? WishingWell { get; private set; }

    /// <summary>The popularity of all the player's parks together.</summary>
    public float HighestPopularity { get; private set; }

    public bool ShowNotificationMarker => WishingWell?.CheckIsFull() == true;

    private SubModule_Player Account => Backend.SubModulePlayer;

    public void LoadPark(int parkId) => Post(
        ApiCalls_Park.View,
        new(parkId),
        park =>
        {
            HighestPopularity = park.TotalPopularity + _unconfirmedPopularity;
            ActualParkId = park.ParkConfigId;
            EventParkLoad?.Invoke(park);
        },
        error => EventParkLoadFail?.Invoke(error));

    public void AddPark(int parkId, int currency, int price) => Post(
        ApiCalls_Park.Add,
        new(parkId),
        park =>
        {
            ParkIds.Add(park.ParkConfigId);
            Pay(currency, price, LogTarget.Add, $"{parkId}");
            EventParkAdd?.Invoke(park);
        },
        error => EventParkAddFail?.Invoke(error));

    public void ExtendPark(int extensionId, int currency, int price) => Post(
        ApiCalls_Park.Extend,
        new(extensionId, currency),
        answer =>
        {
            Pay(currency, price, LogTarget.Extend, $"{extensionId}");
            EventParkExtend?.Invoke(answer);
        },
        error => EventParkExtendFail?.Invoke(error));

    /// <summary>Fetches the well alone: the rest of an overview may be behind what the player has changed since.</summary>
    public void GetWishingWell() =>
        Post(ApiCalls_Park.Overview, new(NewSystem: true), overview => WishingWell = overview.WishingWell);

    public void Collect() => Post(
        ApiCalls_Park.Collect,
        new(Overflow: false),
        answer =>
        {
            WishingWell = answer.WishingWell;
            Earn(CurrencyIds.Money, answer.CollectAmount ?? 0, LogTarget.Collected);
            EventCollect?.Invoke(answer.CollectAmount ?? 0);
        },
        error => EventCollectFail?.Invoke(error));

    public void Upgrade(int currency, int price) => Post(
        ApiCalls_Park.Upgrade,
        answer =>
        {
            WishingWell = answer.WishingWell;
            Pay(currency, price, LogTarget.Upgrade, $"{answer.WishingWell.Level}");
            EventUpgrade?.Invoke();
        },
        error => EventUpgradeFail?.Invoke(error));

    /// <summary>Sends a cell that is shown and booked already, so a refusal can only be mended by a reload.</summary>
    /// <param name="popularity">What the change adds to the park.</param>
    public void SetCell(ParkCell cell, int popularity)
    {
        AddPopularity(popularity);
        Post(ApiCalls_Park.SetCells, new(ActualParkId, [cell]), _ => _unconfirmedPopularity -= popularity, Backend.RaiseCriticalError);
    }

    /// <summary>Books a change to a decoration at once and sends it; a refusal can only be mended by a reload.</summary>
    public void Update(ParkAction action, ParkDecorationType type, int popularity)
    {
        var placed = action.Action switch { ParkUpdateType.place => 1, ParkUpdateType.remove => -1, _ => 0 };
        AddPopularity(placed * popularity);
        Inventory.GetItem(action.Decoration, type).AmountStored -= placed;
        Post(
            ApiCalls_Park.Update,
            new(ActualParkId, new() { [FernDateTime.UtcNow] = action }, type == ParkDecorationType.contestdecoration),
            answer =>
            {
                _unconfirmedPopularity -= placed * popularity;
                WishingWell = answer.WishingWell;
                HighestPopularity = (answer.TotalPopularity ?? 0) + _unconfirmedPopularity;
                EventUpdate?.Invoke([.. answer.Decorations ?? [], .. answer.ContestDecorations ?? []]);
            },
            Backend.RaiseCriticalError);
    }

    public void AddParkRanger(int amount) => WishingWell?.ParkRangerLevel = (WishingWell.ParkRangerLevel ?? 0) + amount;

    protected override void OnRegister()
    {
        SubModule_Notification.Instance.OnParkNotfication += HandleNotifications;
        FeatureManager.WhenUnlocked(FeatureType.Park, GetOverview);
        Initialized = true;
    }

    private static void Record(int pieces, int currency, int amount, LogTarget target, string item) =>
        GameManager.GameStats.LoggingHandler.Log(pieces, amount, currency, LogAction.Park, target, item);

    private void GetOverview() => Post(
        ApiCalls_Park.Overview,
        new(NewSystem: true),
        overview =>
        {
            ParkIds = overview.Parks ?? [];
            Inventory = overview.Inventory ?? new();
            WishingWell = overview.WishingWell;
            ParkContests = overview.Contests ?? [];
            HighestPopularity = overview.Popuplarity ?? 0;
            ParkManager.Instance.CheckForWishingWellFull();
        },
        Backend.RaiseCriticalError);

    // The well goes on at its new rate, but keeps what has flowed in at the old one.
    private void AddPopularity(int amount)
    {
        WishingWell?.Settle(FernDateTime.UtcNow, ParkManager.GetActualPopuplationData().Amount);
        HighestPopularity += amount;
        _unconfirmedPopularity += amount;
    }

    private void Pay(int currency, int price, LogTarget target, string item, int pieces = 1)
    {
        Account.RemoveCurrency(currency, price);
        Record(pieces, currency, price, target, item);
    }

    private void Earn(int currency, int amount, LogTarget target, string item = nameof(LogItem.Default), int pieces = 1)
    {
        Account.AddCurrency(currency, amount);
        Record(pieces, currency, amount, target, item);
    }
}
