/*
 * Offers the groups that suit the picker's mode and lists the entries of the chosen one.
 * OfferGroups decides: a mode with a stock of its own gets that single group, Product and Donate
 * get two tabs if there are drops, and the rest get the biomes. Each way leads to Offer, which
 * rebuilds the menu from the groups and selects one; a group's List action then passes its kind
 * and ids on to List.
 */
using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Garden.Picker;

// The groups that the tabs and the drop-down offer in each mode. They are built on every opening, so that a new biome is there at once.
public sealed partial class UIProductSelection
{
    /// <summary>
    /// The biome listed last, or -1 before the first. ContractAdd returns to it, while other modes
    /// start from the biome of the fields.
    /// </summary>
    private int _actualBiome = -1;

    private static FernConfigData Config => ConfigManager.Config;

    private void OfferGroups()
    {
        _tabs.ClearTabEntries();
        // The pattern covers both modes before the && applies, so Product and Donate alike need at
        // least one drop group to get tabs.
        _tabs.Active = ActualProductType is ProductSelectionType.Product or ProductSelectionType.Donate && DropGroups().Any();
        // Shown again first, because an earlier opening for a single stock may have hidden it.
        DropDownMenu.ShowExpandButton();
        if (Stock is { } stock)
        {
            DropDownMenu.HideExpandButton();
            Offer([GroupOf(stock)]);
        }
        else if (_tabs.Active)
        {
            _tabs.AddTabEntry(OfferBiomes, "", "normal_storage".Translate());
            _tabs.AddTabEntry(() => Offer(DropGroups()), "", "drop_storage".Translate());
            _tabs.SelectTabEntry(0);
        }
        else
        {
            OfferBiomes();
        }
    }

    /// <summary>
    /// Selected is an index into the groups in the order given. The menu is emptied first, so that
    /// index counts from the first group.
    /// </summary>
    private void Offer(IEnumerable<Group> groups, int selected = 0)
    {
        DropDownMenu.RemoveAllEntries();
        foreach (var group in groups)
        {
            DropDownMenu.AddDropDownEntry(group.List, group.Key.Translate());
        }

        DropDownMenu.Select(selected);
    }

    private void OfferBiomes()
    {
        var biomes = GardenManager.UnlockedBiomes;
        var groups = biomes.ConvertAll(biome => new Group(biome.Name, () => ListBiome(biome.Id)));
        // The market modes also offer herbs, once the player has one above level 0. They are added
        // last, so that the biomes keep their positions for the selection below.
        if (ActualProductType is ProductSelectionType.MarketAdd or ProductSelectionType.MarketSearch
            && Submodule_DwarfHealer.Instance.UserHerbs.Values.Any(herb => herb.Level > 0)
            && PickerStock.For(ProductSelectionType.Herb) is { } herbs)
        {
            groups.Add(GroupOf(herbs));
        }

        var wanted = ActualProductType == ProductSelectionType.ContractAdd ? _actualBiome : FieldManager.ActualBiome.Id;
        // Groups and biomes share their indices: the third biome, at index 2, selects group 2. A
        // biome that is not unlocked gives -1, which becomes the first group.
        Offer(groups, Math.Max(0, biomes.FindIndex(biome => biome.Id == wanted)));
    }

    private void ListBiome(int biomeId)
    {
        _actualBiome = biomeId;
        // A biome without products in the config gives an empty list.
        List(ProductInformationType.Product, Released(Config.BiomeProducts.GetValueOrDefault(biomeId) ?? []));
    }

    private IEnumerable<Group> DropGroups()
    {
        (int Type, string Key)[] kinds =
        [
            (Config.MonsterPlantDropType, "droptype_MonsterPlant"),
            (Config.HoneyDropType, "droptype_Honey"),
            (Config.SnailProductionDropType, "droptype_Snailproduction"),
        ];
        // Offers only kinds of drop that the player's inventory has a key for, which ListDrops
        // relies on. The query is lazy, so each use checks the inventory anew.
        var groups = kinds.Where(kind => User.DropInventory.ContainsKey(kind.Type))
            .Select(kind => new Group(kind.Key, () => ListDrops(kind.Type)));

        // No building takes what animals give.
        return ActualProductType == ProductSelectionType.Donate || SubModule_Animals.Instance.Inventory.Count == 0
            ? groups
            : groups.Append(new("droptype_Animal", () => List(ProductInformationType.Animal, Config.Animals.Keys)));
    }

    /// <summary>
    /// Keeps the released products that have an entry under this drop type. The type must be in
    /// DropInventory, as DropGroups has made sure.
    /// </summary>
    private void ListDrops(int dropType) => List(
        ProductInformationType.Drop,
        Released(Config.Products.Values).Where(User.DropInventory[dropType].StoredDrops.ContainsKey),
        dropType);

    /// <summary>
    /// The ids are read when the group is listed, not when it is offered.
    /// </summary>
    private Group GroupOf(PickerStock stock) => new(stock.NameKey, () => List(stock.Entries, stock.Ids));

    private static IEnumerable<int> Released(IEnumerable<DataProduct> products) =>
        products.Where(FieldManager.IsReleased).Select(product => product.Id);

    /// <summary>
    /// Key is untranslated; Offer translates it for the menu.
    /// </summary>
    private sealed record Group(string Key, Action List);
}
