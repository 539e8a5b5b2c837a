/*
 * Offers the running contest's garden and puts it on the stage. Enter asks the module for the
 * garden, and the answer comes back through the event that Initialize subscribes to; its handler
 * then tidies the save, shows the bed and fills the fields through a ContestFields. The current id
 * is read from the module's garden, so it is null while there is none.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The garden of a running contest, which goes by the contest's id.</summary>
public sealed class ContestGardens(SubModule_Contest module) : BedKind
{
    public override GardenType Type => GardenType.Contest;
    public override SummerrainType? RainType => SummerrainType.ContestGarden;
    public override string NameKey => "GardenSelection_Contest";
    public override bool IsKnown => Rows().Count > 0;
    public override int? CurrentId => module.ActualGarden?.ContestId;
    public override ProductSelectionType? Stock => null;
    public override ShownStock ShownStock => new(SeedIcon);
    public override Sprite? SeedIcon => Config.GetContestGardenConfig(CurrentId ?? 0)?.ProductIcon;

    public override void Initialize()
    {
        module.OnContestGardenLoad += HandleLoadContestGarden;
        module.OnSummerStorm += RaiseRain;
        module.OnSummerStormFail += RaiseRainFail;
    }

    public override void Hide()
    {
        base.Hide();
        // The handler below switches the fence on when the garden is shown, so it must go off
        // here, or it would stay on the stage after the garden is left.
        GardenStage.Instance.ContestFence.Active = false;
    }

    public override void Flush() => module.SendFieldBulks();

    /// <summary>
    /// Gives one row at most, and only if a contest is running, has a garden and the player has
    /// reached the contest level. IsKnown rests on this too.
    /// </summary>
    public override List<GardenEntryData> Rows() =>
        ContestManager.GetActiveContest() is { } contest && contest.HasGarden && ContestManager.HasContestLevel
            ? [new(contest.Id, Type)]
            : [];

    /// <summary>
    /// An id without a saved record gets one from SetContestGarden, so callers need not check
    /// first.
    /// </summary>
    public override ContestGardenData RecordOf(int gardenId) =>
        Gardens.ContestGardenSaveData.GetValueOrDefault(gardenId) ?? Gardens.SetContestGarden(gardenId);

    public override void RefreshRecord()
    {
        if (CurrentId is { } id)
        {
            var record = RecordOf(id);
            record.LastTimeActive = FernDateTime.UtcNow;
            record.RefreshFieldData();
        }
    }

    public override IEnumerable<GardenCrop> Growing(int gardenId) =>
        OnFields(RecordOf(gardenId).PlantedProducts, id => Config.GetContestGardenConfig(id)?.ProductIcon);

    public override string DescribeRain(string time) => $"{time} {"Rainbow_Description_ContestGarden".Translate()}";

    public override void BuyRain(int currency, int price) => module.StartSummerStorm(currency, price);

    protected override void Enter(int gardenId) => Ask(() => module.LoadGarden(gardenId));

    private void HandleLoadContestGarden(ContestGarden contestGarden)
    {
        if (!TakeAnswer())
        {
            return;
        }

        // The calendar never ends, and the save must not grow with it.
        var records = Gardens.ContestGardenSaveData;
        // Drops records whose contest has left the config: with 3, 4 and 5 saved and 4, 5 and 6
        // configured, 3 goes. ToList gathers the ids first, so that nothing is removed from a
        // collection still being read.
        records.Keys.Except(Config.ParkContest.Keys).ToList().ForEach(gone => records.Remove(gone));
        ShowBed("Contest", () =>
        {
            GardenStage.Instance.ContestFence.Active = true;
            // One kind serves all the fields of this load, so they share its product and read from
            // the same answer.
            var kind = new ContestFields(contestGarden.ContestId);
            FieldManager.Instance.LoadFields(kind, field => kind.Read(contestGarden, field));
        });
    }
}
