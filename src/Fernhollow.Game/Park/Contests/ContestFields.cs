/*
 * Connects the garden's fields to one contest: states are read from the loaded garden, planting
 * and harvesting are reported by field, and a harvest scores through ContestManager.
 */
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Fields.Kinds;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The fields of a contest garden, whose one crop yields points and needs no storage.</summary>
internal sealed class ContestFields(int contestId) : FieldKind
{
    public override FieldType Type => FieldType.Contest;

    /// <summary>
    /// Built once with the kind; First throws if the config has no garden row for this contest.
    /// </summary>
    public DataProduct Product { get; } = Config.GardenContestData.Values
        .Where(contest => contest.ContestId == contestId)
        .Select(contest => DataProduct.ForContest(contest.ProductName, contest.HarvestXP, contest.Duration))
        .First();

    protected override IBedModule Module => SubModule_Contest.Instance;

    /// <summary>
    /// A missing list, an unknown field and an empty one all give empty content.
    /// </summary>
    public FieldContent Read(ContestGarden garden, int fieldId) =>
        garden.Fields?.FirstOrDefault(field => field.FieldId == fieldId) is { State: > FieldState.Empty } data
            ? new(Product, data.State, data.StartTime)
            : new();

    public override int IdOf(DataProduct crop) => contestId;

    public override float DurationOf(DataProduct product) => product.ContestDuration;

    public override DataProduct Plant(int fieldId)
    {
        Report(FieldActionType.plant, fieldId);
        return Product;
    }

    public override bool TryHarvest(Field field, DataProduct product, int multiplier)
    {
        Report(FieldActionType.harvest, field.FieldId);
        // The garden can outlast its contest. If garden 7 is harvested while contest 8 runs, the
        // harvest is reported and succeeds, but scores nothing for 8.
        if (ContestManager.GetActiveContest() is { } contest && contest.Id == contestId)
        {
            ContestManager.ScoreActions(contest.ContestType, 1, field.WorldCenter);
        }

        return true;
    }
}
