/*
 * Gives the field system its rules for herbs. Read turns the loaded garden data into the content
 * of one field; after that, Plant puts in the herb selected in FieldManager, and TryHarvest brings
 * in a field's crop. Both record their action, and a harvest may in turn change the selected herb.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Fields.Kinds;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>The fields of the herb garden, where planting is free and a harvest is one herb.</summary>
internal sealed class HerbFields : FieldKind
{
    public override FieldType Type => FieldType.Herb;

    protected override IBedModule Module => Submodule_DwarfHealer.Instance;

    public static FieldContent Read(HerbGardenData garden, int fieldId)
    {
        // A field that the garden data does not list is read from a new, default record, so the
        // search never leads to a null.
        var data = Array.Find(garden.Fields, field => field.FieldId == fieldId) ?? new();
        var crop = data.HerbId is { } herb ? DataProduct.ForHerb(Config.Herbs[herb]) : null;
        var content = new FieldContent(crop, (FieldState)data.State, data.StartTime) { IsBoosted = garden.BoostedFields.Contains(fieldId) };

        // A blocker's number takes the place of the crop's state, and only aphids leave the crop.
        return data.State < (int)FieldBlockedState.BlockedMole ? content : content with
        {
            State = data.State == (int)FieldBlockedState.BlockedAphids ? FieldState.Watered : FieldState.Empty,
            Blocker = (FieldBlockedState)data.State,
            BlockerKey = data.PremiumBlockerId ?? 0,
            BlockerEnd = data.EventEnd,
        };
    }

    public override float DurationOf(DataProduct product) => product.HerbDuration;

    public override DataProduct Plant(int fieldId)
    {
        var herb = Config.Herbs[FieldManager.SelectedHerbId];
        Module.AddFieldAction(FieldActionType.plant, fieldId, herb.Id);
        Count(GameManager.Instance.PlantedHerbStatistics, herb.Id);
        return DataProduct.ForHerb(herb);
    }

    public override bool TryHarvest(Field field, DataProduct product, int multiplier)
    {
        // Room is checked before the harvest is reported or any herb is added, so a refused
        // harvest leaves the stock as it was.
        if (!FieldManager.CheckHerbRoom(product.Id, product.StorageToUse, multiplier))
        {
            return false;
        }

        Report(FieldActionType.harvest, field.FieldId);
        FieldManager.AddToHerbStorage(product.Id, product.StorageToUse, field.WorldCenter, multiplier);
        // With this setting on, the harvested herb becomes the selected one, and the next call of
        // Plant puts the same herb back in.
        if (GameManager.User.Settings.ChangeProductOnHarvest)
        {
            FieldManager.ChangeSelectedHerb(product.Id);
        }

        return true;
    }
}
