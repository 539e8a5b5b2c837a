/*
 * Lets the shared garden code run the player's herb garden, and keeps the stock of herbs that
 * grows in it. The garden calls find the garden by the player rather than by the request and hand
 * over to GardenFeature, Removals or BatchReplay; Report turns a garden into the herb form for the
 * client. HerbCrops supplies the rules for herbs as a crop: a crop id is a herb id, and a harvest
 * goes into player.Herbs. The same stock answers needs for herbs.
 */
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Dwarves;

/// <summary>The herb garden, which is an ordinary garden with other crops, and the stock of herbs.</summary>
internal sealed class HerbFeature : ServerFeature, IOwner
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_DwarfHealer.BuyGarden, Buy);
        routes.Map(ApiCalls_DwarfHealer.LoadGarden, player => Report(player, GardenFeature.Load(player, new(Id(player)))));
        routes.Map(ApiCalls_DwarfHealer.GardenApply, Apply);
        routes.Map(ApiCalls_DwarfHealer.Summerrain, (player, request) => GardenFeature.Storm(player, new(Id(player), request.Currency)));
        routes.Map(ApiCalls_DwarfHealer.Remove, player => Removals.ClearAll(player, new(Id(player))));
        routes.Map(ApiCalls_DwarfHealer.Complete, (player, request) => Removals.Skip(player, new(request.FieldId, Id(player))));
        routes.Map(
            ApiCalls_DwarfHealer.BoostField,
            (player, request) => Report(player, GardenFeature.Boost(player, new(Id(player), request.FieldIds))));

        routes.Map(ApiCalls_DwarfHealer.DeleteProduct, (player, request) => player.Herbs.Take(request.HerbId, request.Amount));
        routes.Map(ApiCalls_DwarfHealer.UpgradeProduct, (player, request) => player.Herbs.Upgrade(request.HerbId, request.Currency));
    }

    public void Claim(Owners owners) =>
        owners.Need(NeededType.Herb, (player, need) => player.Herbs[need.Id], (player, need) => player.Herbs.Take(need.Id, need.Amount));

    public override void Repair(Player player)
    {
        // Unknown herbs go first, since the stock looks up a herb's storage with Known.
        player.Healer.Herbs.KeepKnown(player.Config.Herbs);
        player.Herbs.FitLevels();
    }

    /// <summary>
    /// Refuses a player without a herb garden, so the calls built on it need no check of their own.
    /// </summary>
    private static int Id(Player player) => player.HerbGarden?.Id ?? throw new Refusal("garden_not_owned");

    private static HerbGardenData Buy(Player player, CurrencyIdRequestData request)
    {
        player.Require(FeatureType.Pharmacy);
        Refuse.If(player.HerbGarden is not null, GardenFeature.AlreadyOwned);
        var garden = player.Config.Garden.Values.First(row => row.IsHerbGarden);
        player.BuyGarden(garden, request.Currency);
        // Puts the herbs within the healer's level into the stock, with an amount of 0.
        player.EquipHealer();
        return Report(player, GardenReport.Of(player, player.Garden(garden.Id)));
    }

    /// <summary>
    /// A group without a list becomes an empty one, and OfType drops null entries, before the
    /// actions are replayed as those of a common garden.
    /// </summary>
    private static void Apply(Player player, HerbFieldBulkData batch) => new BatchReplay(player, player.Garden(Id(player))).Replay(
        batch.Actions.ToDictionary(
            group => group.Key,
            group => (group.Value ?? []).OfType<HerbFieldAction>().Select(action => action.ToFieldAction()).ToList()));

    /// <summary>
    /// Without a crop the start time is left out. An event's id takes the place of the field's
    /// state, so State holds numbers of two kinds.
    /// </summary>
    private static HerbGardenData Report(Player player, Model.Garden.Garden garden) => new()
    {
        GardenId = garden.Id,
        BoostedFields = garden.BoostedFields,
        Fields = Array.ConvertAll(garden.Fields, field => new HerbFieldData
        {
            FieldId = field.FieldId,
            HerbId = field.ProductId,
            StartTime = field.ProductId is null ? null : field.StartTime,
            State = field.Event?.EventId ?? (int)field.State,
            EventEnd = player.Garden(garden.Id).Plots[field.FieldId].Blocker?.RemovedAt,
            PremiumBlockerId = field.Event?.Key,
        }),
    };
}

/// <summary>The herbs, which cost nothing to sow and yield one each.</summary>
internal sealed class HerbCrops : CropKind
{
    public override bool Exists(FernConfigData config, int cropId) => config.Herbs.ContainsKey(cropId);

    public override int Seconds(Player player, int cropId) => DataProduct.ForHerb(player.Config.Herbs[cropId]).HerbDuration;

    /// <summary>
    /// Takes nothing from the stock or the wallet; being unlocked is enough.
    /// </summary>
    public override bool TrySow(Player player, DataGarden garden, int cropId) => player.Herbs.IsUnlocked(cropId);

    public override bool HasRoom(Player player, int cropId, int multiplier) => player.Herbs.Room(cropId) >= multiplier;

    /// <summary>
    /// A multiplier of 2 on a herb with 3 experience gives 2 herbs and 6 experience.
    /// </summary>
    public override void Harvest(Player player, DataGarden garden, int cropId, int multiplier, DateTime time)
    {
        player.Herbs.Add(cropId, multiplier);
        player.AddExperience(player.Config.Herbs[cropId].HarvestXp * multiplier);
    }

    protected override bool GrowsIn(DataGarden garden) => garden.IsHerbGarden;
}
