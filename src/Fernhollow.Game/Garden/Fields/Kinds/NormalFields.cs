/*
 * Turns the player's product selection and storage into plantings and harvests. Read converts a
 * garden's saved entry for one field into the FieldContent to be loaded. Objection and Plant test
 * the same two conditions, biome and seeds, the first to explain and the second to act. Planting,
 * watering and harvesting each report to the garden module and raise a statistics counter;
 * planting and harvesting also move stock through FieldManager.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Fields.Kinds;

/// <summary>The fields of a normal garden, which grow the products of its biome.</summary>
internal sealed class NormalFields : FieldKind
{
    public override FieldType Type => FieldType.Normal;
    public override DataBiome Biome => FieldManager.ActualBiome;

    /// <summary>
    /// The arms are tried in order, so a product of another biome is named as such even if its
    /// seeds are missing too. With no product selected there is no objection, and Plant just
    /// returns null.
    /// </summary>
    public override string? Objection => FieldManager.SelectedProduct switch
    {
        { } product when product.Biome != Biome.Id =>
            "field_other_landscape".TranslateFormatted(product.TranslatedName, Config.Biomes[product.Biome].TranslatedName),
        { } product when !FieldManager.CheckStorage(product.Id, product.PlantingCost) =>
            (FeatureManager.IsUnlocked(FeatureType.Shop) ? "field_seeds_in_store" : "field_no_seeds").TranslateFormatted(product.TranslatedName),
        _ => null,
    };

    protected override IBedModule Module => SubModule_Garden.Instance;

    public static FieldContent Read(GardenRecord garden, int fieldId)
    {
        // Boosts are listed apart from the field entries, so a field without an entry can still be
        // boosted.
        var isBoosted = garden.BoostedFields.Contains(fieldId);
        if (Array.Find(garden.Fields, field => field.FieldId == fieldId) is not { } data)
        {
            return new() { IsBoosted = isBoosted };
        }

        var crop = data.ProductId is { } product ? Config.Products[product] : null;
        var content = new FieldContent(crop, data.State, data.StartTime) { IsBoosted = isBoosted };
        // A blocker whose StartTime is the default gets no end. Otherwise the end is the start
        // plus the removal seconds: 12:00:00 and 90 seconds give 12:01:30.
        return data.Event is not { } blocker ? content : content with
        {
            Blocker = (FieldBlockedState)blocker.EventId,
            BlockerKey = blocker.Key,
            BlockerEnd = blocker.StartTime == default ? null : blocker.StartTime.AddSeconds(
                Config.RemovalSeconds((FieldBlockedState)blocker.EventId, GameManager.User, blocker.IsVideo)),
        };
    }

    public override float DurationOf(DataProduct product) => product.Duration;

    public override DataProduct? Plant(int fieldId)
    {
        if (FieldManager.SelectedProduct is not { } product || product.Biome != Biome.Id)
        {
            return null;
        }

        // Payment comes first: if the storage cannot cover the planting cost, nothing is reported
        // or counted.
        if (!FieldManager.RemoveFromStorage(product.Id, product.PlantingCost))
        {
            SoundManager.Instance.PlayNormalSound(SoundName.NoSeeds);
            return null;
        }

        Module.AddFieldAction(FieldActionType.plant, fieldId, product.Id);
        Count(GameManager.Instance.Statistics, "FieldsPlant");
        Count(GameManager.Instance.PlantedProductsStatistics, product.Id);
        return product;
    }

    public override void Water(int fieldId)
    {
        base.Water(fieldId);
        Count(GameManager.Instance.Statistics, "FieldsWatered");
    }

    public override bool TryHarvest(Field field, DataProduct product, int multiplier)
    {
        // Room is needed for the multiplied yield: an amount of 4 with a multiplier of 2 needs
        // room for 8.
        if (!FieldManager.CheckRoom(product.Id, product.HarvestAmount * multiplier))
        {
            return false;
        }

        // Reported first: the experience may bring a level, which sends the batch.
        Report(FieldActionType.harvest, field.FieldId);
        FieldManager.AddToStorage(product.Id, product.HarvestAmount, field.WorldCenter, multiplier, addXp: true);
        Count(GameManager.Instance.Statistics, "FieldsHarvested");
        if (GameManager.User.Settings.ChangeProductOnHarvest)
        {
            FieldManager.ChangeSelectedProduct(product);
        }

        PiggybankManager.Instance.TryToDropCoin(field.WorldCenter);
        return true;
    }
}
