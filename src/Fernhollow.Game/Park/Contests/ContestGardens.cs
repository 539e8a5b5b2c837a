using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The garden of a running contest, which goes by the contest's id.</summary>
public sealed class ContestGardens(SubModule_Contest module) : BedKind
{
    public override GardenType Type => GardenType.Contest;
    public override SummerrainType RainType => SummerrainType.ContestGarden;
    public override string NameKey => "GardenSelection_Contest";
    public override bool IsKnown => Rows().Count > 0;
    public override int? CurrentId => module.ActualGarden?.ContestId;
    public override bool KeepsPlayer => true;
    public override Sprite? SeedIcon => FieldManager.SelectedProduct?.ProductIcon;

    // TODO(contests): OnContestGardenLoad → HandleLoadContestGarden; the answers to the rain → RaiseRain, RaiseRainFail.
    public override void Initialize() { }

    // TODO(contests): the sub-module's LoadGarden.
    public override void Enter(int gardenId) { }

    public override void Leave(GardenKind? next) => GardenStage.Instance.ContestFence.Active = false;

    public override void Flush() => module.SendFieldBulks();

    // TODO(contests): a row for the running garden or guild contest, from the level that unlocks contests.
    public override List<GardenEntryData> Rows() => [];

    public override ContestGardenData RecordOf(int gardenId) =>
        Gardens.ContestGardenSaveData.GetValueOrDefault(gardenId) ?? Gardens.SetContestGarden(gardenId);

    public override void RefreshRecord()
    {
        if (CurrentId is { } id && Gardens.ContestGardenSaveData.TryGetValue(id, out var record))
        {
            record.LastTimeActive = FernDateTime.UtcNow;
            if (IsOnBed)
            {
                record.RefreshFieldData();
            }
        }
    }

    public override IEnumerable<GardenCrop> Growing(int gardenId) =>
        OnFields(RecordOf(gardenId).PlantedProducts, id => Config.GardenContestData.Values.First(crop => crop.ContestId == id).ProductIcon);

    public override string DescribeRain(string time) => $"{time} {"Rainbow_Description_ContestGarden".Translate()}";

    // TODO(contests): the sub-module's rain.
    public override void BuyRain(int currency, int price) => RaiseRainFail("not_available");

    public void HandleLoadContestGarden(ContestGarden contestGarden)
    {
        Gardens.ShowBed(this, contestGarden.ContestId, "Contest", () => FieldManager.Instance.LoadFields(contestGarden));
        GardenStage.Instance.ContestFence.Active = true;
    }
}
