/*
 * Offers the snails' productions to the product picker, keyed by product id. Ids lists the whole
 * configuration, owned or not, and FactsOf decides which entries are locked. The choice itself is
 * kept in FieldManager, so the picker and the garden share it.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>The snails' productions in the picker, by their products.</summary>
internal sealed class ProductionStock()
    : PickerStock(ProductSelectionType.SnailProduction, ProductInformationType.Snailproduction, "ProductSelection_SnailProduction")
{
    public override IEnumerable<int> Ids => Config.SnailProductions.Values.Select(row => row.ProductId);

    public override int? Chosen => FieldManager.SelectedSnailProductionId;

    private static FernConfigData Config => ConfigManager.Config;

    public override void Choose(int id) => FieldManager.ChangeSelectedSnailProductionProduct(id);

    public override EntryFacts FactsOf(int id)
    {
        // First throws if no row has this product, so the id must be one that Ids gives.
        var production = Config.SnailProductions.Values.First(row => row.ProductId == id);
        var picture = new Picture(production.ProductIcon, OnCog: true);
        // No level data means that the player lacks this production, and the entry then points to
        // the quest that unlocks it. Otherwise it counts as new while its statistic is missing or
        // zero, and its hours become seconds: 1.5 hours give 5400.
        return SubModule_SnailProduction.Instance.GetSnailProductionLevelConfigData(id) is not { } level
            ? EntryFacts.Locked(picture, Config.SnailProductionQuests, production.UnlockedByQuestId)
            : new(picture, IsUnlocked: true)
            {
                Name = Config.Products[id].TranslatedName,
                IsCurrent = id == Chosen,
                IsNew = GameManager.Instance.SnailProductionStatistics.GetValueOrDefault(id) <= 0,
                GrowingSeconds = (float)TimeSpan.FromHours(level.DurationHours).TotalSeconds,
            };
    }
}
