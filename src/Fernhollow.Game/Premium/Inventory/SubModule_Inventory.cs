using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Inventory;

/// <summary>The offers that the player has bought and not used yet. Every answer of the server replaces this copy.</summary>
public sealed class SubModule_Inventory : SubModule<SubModule_Inventory>
{
    public event Action? OnOverview;

    /// <summary>Carries the answer, and the id, kind and number of the items used.</summary>
    public event Action<InventoryResponseData, string, InventoryItemType, int>? OnUse;
    public event Action<string>? OnUseFail;

    public Dictionary<InventoryItemType, Dictionary<string, InventoryItem>> Inventory { get; } = [];

    public void Overview() => Post(ApiCalls_Inventory.Overview,
        answer =>
        {
            Rebuild(answer);
            Initialized = true;
            OnOverview?.Invoke();
        },
        Backend.RaiseCriticalError);

    /// <summary>Whether there are enough is left to the server.</summary>
    public void Use(InventoryItemType type, string itemId, int amount)
    {
        if (GetInventoryItemAmount(type, itemId) == 0)
        {
            OnUseFail?.Invoke("item_not_usable");
            return;
        }

        Post(ApiCalls_Inventory.Use, new(itemId, amount, type.ToString().ToLowerInvariant()),
            answer =>
            {
                Rebuild(answer);
                OnUse?.Invoke(answer, itemId, type, amount);
            },
            error => OnUseFail?.Invoke(error));
    }

    /// <summary>Books what the server has already put into the inventory.</summary>
    public void AddInventoryItem(InventoryItemType type, string itemId, int amount)
    {
        Inventory.TryAdd(type, []);
        Inventory[type][itemId] = new InventoryItem(itemId, GetInventoryItemAmount(type, itemId) + amount, type);
    }

    public int GetInventoryItemAmount(InventoryItemType type, string itemId) =>
        Inventory.GetValueOrDefault(type)?.GetValueOrDefault(itemId)?.Amount ?? 0;

    protected override void OnRegister() => Backend.OnIdReceived += Overview;

    private void Rebuild(InventoryResponseData answer)
    {
        Inventory.Clear();
        foreach (var item in answer.Inventory)
        {
            AddInventoryItem(item.Type, item.ItemId, item.Amount);
        }
    }
}
