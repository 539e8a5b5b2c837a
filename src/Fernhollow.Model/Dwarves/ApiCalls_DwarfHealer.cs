/*
 * Declares endpoints as static data: each Call field ties a route to the type sent and the type
 * answered, with None where a direction has no record, and nothing here sends a request. The
 * fields are readonly and shared, and a few request records at the end supply their payloads. The
 * quest line works differently: HerbQuests hands its routes and configuration key to the
 * SpecialQuestCalls base and supplies only the rows itself.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Dwarves;

/// <summary>The calls of the herb garden, its stocks, the pharmacy, the hospital and the healer's quest line.</summary>
public static class ApiCalls_DwarfHealer
{
    public static readonly Call<None, HerbGardenData> LoadGarden = new("api/herbs/garden/load");
    /// <summary>
    /// The one call here that sets these two options. Wire.ToObject has a matching switch,
    /// omitNulls, which leaves null members out of the JSON altogether.
    /// </summary>
    public static readonly Call<HerbFieldBulkData, None> GardenApply = new("api/herbs/garden/apply") { OmitsNulls = true, IsReport = true };
    public static readonly Call<CurrencyIdRequestData, HerbGardenData> BuyGarden = new("api/herbs/garden/buy", Currency);
    /// <summary>
    /// Unlike BuyGarden, this is typed to answer None, so a caller gets no new garden state from
    /// it.
    /// </summary>
    public static readonly Call<CurrencyIdRequestData, None> Summerrain = new("api/herbs/garden/summerrain", Currency);
    public static readonly Call<PlaceHerbBoostFieldRequestData, HerbGardenData> BoostField = new("api/herbs/garden/boostfield");
    public static readonly Call<None, RemovalChargeData> Remove = new("api/herbs/garden/remove");
    public static readonly Call<FieldIdRequestData, RemovalChargeData> Complete = new("api/herbs/garden/complete", "FieldId");

    public static readonly Call<DeleteHerbRequestData, None> DeleteProduct = new("api/herbs/storage/delete", "HerbId");
    public static readonly Call<HerbStorageUpgradeRequestData, None> UpgradeProduct = new("api/herbs/storage/upgrade", Currency);
    /// <summary>
    /// Names Amount, where the herb deletion names HerbId. Both are plain literals matching a
    /// property of their request record, so renaming that property does not carry over to the
    /// string.
    /// </summary>
    public static readonly Call<DeleteMedicineRequestData, None> MedicineStorageDelete = new("api/medicine/storage/delete", "Amount");

    public static readonly Call<MedicineStorageUpgradeRequestData, None> MedicineStorageUpgrade =
        new("api/medicine/storage/upgrade", Currency);

    public static readonly Call<None, MedicineProductionResponseData> MedicineProductionOverview = new("api/medicine/production/overview");

    public static readonly Call<StartMedicineProductionRequestData, MedicineProductionResponseData> MedicineProductionStart =
        new("api/medicine/production/start", SlotId);

    /// <summary>
    /// Finishing has its own answer type; the overview, start and slot purchase share
    /// MedicineProductionResponseData.
    /// </summary>
    public static readonly Call<MedicineEndProductionRequestData, MedicineEndProductionResponseData> MedicineProductionFinish =
        new("api/medicine/production/finish", SlotId);

    public static readonly Call<MedicineSlotRequestData, MedicineProductionResponseData> MedicineProductionBuySlot =
        new("api/medicine/production/slot/buy", SlotId);

    public static readonly Call<None, HospitalOverviewResponseData> HospitalOverview = new("api/hospital/overview");
    public static readonly Call<BedIdRequestData, None> BuyBed = new("api/hospital/bed/buy", BedId);
    public static readonly Call<BuyHospitalBoosterRequestData, None> BuyBooster = new("api/hospital/booster/buy", "BoosterId");
    /// <summary>
    /// TreatmentResponseData also answers the start and end of a treatment and the feeding of the
    /// healer, so a change to it reaches all four calls.
    /// </summary>
    public static readonly Call<AssignPatientRequestData, TreatmentResponseData> AssignPatient = new("api/hospital/patient/assign", BedId);
    public static readonly Call<None, PatientOverviewResponseData> PatientOverview = new("api/hospital/patient/overview");
    public static readonly Call<BedIdRequestData, TreatmentResponseData> EndTreatment = new("api/hospital/patient/treatment/end", BedId);
    public static readonly Call<None, TreatmentResponseData> FeedHealer = new("api/hospital/healer/feed");

    public static readonly Call<StartTreatmentRequestData, TreatmentResponseData> StartTreatment =
        new("api/hospital/patient/treatment/start", BedId);

    /// <summary>
    /// Each constant holds its own name, so SlotId is "SlotId", and renaming one changes the text
    /// passed above. They must stay const: static readonly fields initialise in textual order, and
    /// the calls above would then receive null.
    /// </summary>
    private const string Currency = nameof(Currency), SlotId = nameof(SlotId), BedId = nameof(BedId);
}

/// <summary>The healer's quests, which bring beds and production slots.</summary>
public sealed class HerbQuests() : SpecialQuestCalls(
    SpecialQuestType.Herb, HerbQuestLineId, FeatureType.Pharmacy, nameof(FernConfigData.HerbQuests),
    "api/herbsquest/complete", "api/herbsquest/startnext")
{
    /// <summary>
    /// A const can be passed to the base constructor, which an instance member could not.
    /// </summary>
    public const int HerbQuestLineId = 19;

    /// <summary>
    /// Must read the same collection that the constructor names with nameof; switch both together.
    /// Rows come unfiltered and unsorted.
    /// </summary>
    public override IEnumerable<DataSpecialQuests> Rows(FernConfigData config) => config.HerbQuests.Values;
}

/// <summary>Throws herbs away.</summary>
public sealed record DeleteHerbRequestData(int HerbId, int Amount);

/// <summary>Throws medicine away.</summary>
public sealed record DeleteMedicineRequestData(int MedicineId, int Amount);

/// <summary>Raises a herb's storage by one level.</summary>
public sealed record HerbStorageUpgradeRequestData(int HerbId, int Currency);

/// <summary>Raises a medicine's storage by one level.</summary>
public sealed record MedicineStorageUpgradeRequestData(int MedicineId, int Currency);
