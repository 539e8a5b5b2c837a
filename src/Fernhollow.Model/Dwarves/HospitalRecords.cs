using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Dwarves;

/// <summary>The hospital: its healer, beds, boosters and waiting line.</summary>
public record TreatmentResponseData
{
    public int HealerLevel { get; set; } = 1;

    /// <summary>What has been gathered at the present level.</summary>
    public int HealerExperience { get; set; }

    public List<BedData> Beds { get; init; } = [];
    public List<HospitalBoosterData> Boosters { get; init; } = [];

    /// <summary>Null while the healer is not hungry.</summary>
    public HealerFeedingData? Feeding { get; set; }

    public List<PatientData> Patients { get; set; } = [];
    public DateTime LastPatient { get; set; }

    public BedData? Bed(int id) => Beds.Find(bed => bed.Id == id);

    public HospitalBoosterData? Booster(int id) => Boosters.Find(booster => booster.Id == id);

    /// <summary>When the next patient comes; null while the waiting line is full.</summary>
    public DateTime? NextPatient(FernConfigData config) =>
        Patients.Count < config.MaxCustomers ? LastPatient.AddSeconds(config.BaseCooldown) : null;
}

/// <summary>The hospital together with the pharmacy's slots and both stocks.</summary>
public sealed record HospitalOverviewResponseData : TreatmentResponseData
{
    public HospitalOverviewResponseData() { }

    public HospitalOverviewResponseData(TreatmentResponseData hospital) : base(hospital) { }

    public List<MedicineProductionSlotData> ProductionSlots { get; init; } = [];
    public Dictionary<int, Item> Herbs { get; init; } = [];
    public Dictionary<int, Item> Medicine { get; init; } = [];
    public List<int> HerbLicenses { get; init; } = [];
}

/// <summary>A bed that the player owns: free, with a waiting patient, or with a treatment that runs or has run out.</summary>
public sealed record BedData(int Id)
{
    public bool Occupied { get; init; }

    /// <summary>What the patient suffers from; the first is treated next.</summary>
    public int[] Sickness { get; init; } = [];

    /// <summary>The boosters that act on the running treatment.</summary>
    public int[] Boosters { get; init; } = [];

    public DateTime? End { get; init; }

    /// <summary>The sickness under treatment.</summary>
    public int? Treatment { get; init; }
}

/// <summary>How many more treatments a booster acts on.</summary>
public sealed record HospitalBoosterData(int Id)
{
    public int UsesLeft { get; set; }
}

/// <summary>What the hungry healer asks for from the storage, and what he learns for it.</summary>
public sealed record HealerFeedingData(int ProductId, int Amount, int HealerXp);

/// <summary>A waiting patient, whose id is his place in the line, counted from 0.</summary>
public sealed record PatientData(int PatientId, int[] Sickness);

/// <summary>The waiting line.</summary>
public sealed record PatientOverviewResponseData(List<PatientData> Patients, DateTime LastPatient);

/// <summary>Names a bed.</summary>
public sealed record BedIdRequestData(int BedId);

/// <summary>Names the booster to buy.</summary>
public sealed record BuyHospitalBoosterRequestData(int BoosterId);

/// <summary>Lays a waiting patient into a free bed.</summary>
public sealed record AssignPatientRequestData(int BedId, int PatientId);

/// <summary>Gives the patient in a bed his medicine.</summary>
public sealed record StartTreatmentRequestData(int BedId, int Sickness);
