/*
 * Books work on herb beds through the healer module, using the counter and report helpers of the
 * base class. Plant takes the herb selected in FieldManager, reports it and returns it wrapped as
 * a DataProduct. TryHarvest uses its product's Id as the herb id and checks for room before it
 * books anything.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Fields.Kinds;

/// <summary>The fields of the herb garden, where planting is free and a harvest is one herb.</summary>
internal sealed class HerbFields : FieldKind
{
    public override FieldType Type => FieldType.Herb;

    protected override IBedModule Module => Submodule_DwarfHealer.Instance;

    public override float DurationOf(DataProduct product) => product.HerbDuration;

    public override DataProduct Plant(int fieldId)
    {
        var herb = Config.Herbs[FieldManager.SelectedHerbId];
        // Calls the module directly, since Report has no parameter for the herb's id.
        Module.AddFieldAction(FieldActionType.plant, fieldId, herb.Id);
        Count(GameManager.Instance.PlantedHerbStatistics, herb.Id);
        return DataProduct.ForHerb(herb);
    }

    public override bool TryHarvest(Field field, DataProduct product, int multiplier)
    {
        if (!FieldManager.CheckHerbRoom(product.Id, product.StorageToUse, multiplier))
        {
            return false;
        }

        Report(FieldActionType.harvest, field.FieldId);
        FieldManager.AddToHerbStorage(product.Id, product.StorageToUse, field.WorldCenter, multiplier);
        if (GameManager.User.Settings.ChangeProductOnHarvest)
        {
            FieldManager.ChangeSelectedHerb(product.Id);
        }

        return true;
    }
}
