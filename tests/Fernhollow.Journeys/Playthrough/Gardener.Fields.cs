using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;

namespace Fernhollow.Journeys.Playthrough;

// Planting what is wanted, watering and harvesting.
internal sealed partial class Gardener
{
    /// <summary>What is kept of every plant for customers who have not come yet.</summary>
    private const int Larder = 12;

    /// <summary>No slow crop takes more than this many fields while the player is there to tend quick ones.</summary>
    private const int MostSlowFields = 6;

    // What was planted in the gardens out of sight.
    private readonly Dictionary<int, List<int>> _crops = [];

    private IEnumerable<DataProduct> Plants => Config.Products.Values
        .Where(plant => !plant.IsPremium && game.User.Products.GetValueOrDefault(plant.Id) is { Level: > 0 });

    private List<Field> FieldsThatAre(FieldState state) => [.. game.Fields.Where(field => field.IsFree && field.FieldState == state)];

    private int FieldsOf(int plant) => game.Fields.Count(field => field.GetPlantedProduct() == plant)
        + _crops.Where(garden => garden.Key != Gardens.ActualGardenId).Sum(garden => garden.Value.Count(crop => crop == plant));

    private Move? Harvest() =>
        Sweep("harvest", FieldsThatAre(FieldState.Finished).FindAll(field => HasRoom(Config.Products[field.GetPlantedProduct()])));

    private Move? Water() => Sweep("water", FieldsThatAre(FieldState.Dry));

    private static bool HasRoom(DataProduct plant) => plant.FreeStorageAmount >= plant.HarvestAmount;

    private Move? Sweep(string deed, List<Field> fields) => fields is [] ? null : new(deed, () => Sweep(fields), fields[0].FieldId);

    /// <summary>Drags along each run of neighbours, so that no other field is touched, until something opens.</summary>
    private void Sweep(List<Field> fields)
    {
        var runs = fields.Index().GroupBy(each => (each.Item.FieldId - each.Index, each.Item.WorldCenter.Y), each => each.Item.WorldCenter);
        foreach (var run in runs.TakeWhile(_ => !IsInterrupted))
        {
            game.Drag(run.First(), run.Skip(1));
            game.Step(Thought / 2);
        }
    }

    private Move? Plant()
    {
        var empty = FieldsThatAre(FieldState.Empty);
        if (empty is [] || NextCrop() is not var (plant, count))
        {
            return null;
        }

        return FieldManager.SelectedProduct == plant ? Sweep("plant", [.. empty.Take(count)]) : new("pick", () => Pick(plant), plant.Id);
    }

    /// <summary>First what somebody is waiting for, then whatever teaches most and still fits into the storage.</summary>
    private (DataProduct Plant, int Fields)? NextCrop()
    {
        var isLeaving = SecondsLeft <= 0;
        var local = Plants.Where(plant => plant.Biome == FieldManager.ActualBiome.Id && Sowable(plant) > 0)
            .OrderBy(plant => isLeaving ? -plant.Duration : plant.Duration).ToList();
        var wanted = local.Select(plant => (plant, Fields: Math.Min(Lacking(plant), isLeaving ? int.MaxValue : Allowance(plant))));
        var spare = local.Where(plant => isLeaving || plant.Duration < SecondsLeft).OrderByDescending(plant => plant.HarvestXp)
            .Select(plant => (plant, Fields: Sowable(plant)));
        return wanted.Concat(spare).Where(crop => crop.Fields > 0).Cast<(DataProduct, int)?>().FirstOrDefault();

        int Allowance(DataProduct plant) => plant.Duration < SecondsLeft ? int.MaxValue : MostSlowFields - FieldsOf(plant.Id);
    }

    private int Lacking(DataProduct plant)
    {
        var units = Larder + WantedOf(plant.Id) - game.Stock(plant.Id) - (FieldsOf(plant.Id) * plant.HarvestAmount);
        return Math.Min((int)Math.Ceiling((double)units / Gain(plant)), Sowable(plant));
    }

    /// <summary>The fields that there are seeds for, and room for the harvest of.</summary>
    private int Sowable(DataProduct plant) => (int)Math.Min(
        plant.PlantingCost > 0 ? game.Stock(plant.Id) / plant.PlantingCost : int.MaxValue,
        (plant.FreeStorageAmount - (FieldsOf(plant.Id) * plant.HarvestAmount)) / Gain(plant));

    private static int Gain(DataProduct plant) => plant.HarvestAmount - plant.PlantingCost;

    private void Pick(DataProduct plant)
    {
        game.Click(StorageRow(plant));
        game.WaitUntilClosed<UIProductSelection>();
    }

    private OneLineButton StorageRow(DataProduct plant)
    {
        game.Click(MainUI.Instance.StorageButton);
        return game.ScrollUntil<OneLineButton>(
            game.Screen<UIProductSelection>().CurrentList, row => row.GetProductInformation()?.Id == plant.Id);
    }
}
