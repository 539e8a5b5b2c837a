using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Healer;

// The hospital. The answers to assigning, treating and feeding replace its whole record.
public sealed partial class Submodule_DwarfHealer
{
    public event Action? OnHospitalOverview;
    public event Action? OnPatientOverview;
    public event Action? OnBuyBed;
    public event Action? OnBoosterBuy;
    public event Action<string>? OnBoosterBuyFail;

    /// <summary>A patient was laid down: bed, his former place in the line, and the dwarf whom he looks like.</summary>
    public event Action<int, int, int>? OnAssignPatient;

    public event Action? OnStartTreatment;

    /// <summary>A patient is cured; the bed is given as it was during the treatment.</summary>
    public event Action<BedData>? OnEndTreatment;

    public event Action? OnFeedHealer;

    /// <summary>A call that was made from the ward was refused.</summary>
    public event Action<string>? OnWardFail;

    public TreatmentResponseData HospitalData { get; private set; } = new();

    public List<int> GetOccupiedBedIds() => [.. HospitalData.Beds.Where(bed => bed.Occupied).Select(bed => bed.Id)];

    public bool IsBedFinished() => HospitalData.Beds.Exists(bed => bed.End < FernDateTime.UtcNow);

    public int GetBoosterUsesLeft(int boosterId) => HospitalData.Booster(boosterId)?.UsesLeft ?? 0;

    public bool HasMedicineFor(DataSickness sickness) => MedicineAmount(sickness.NeededMedicineId) >= sickness.NeededMedicineAmount;

    public void AddHospitalBed(int bedId) => HospitalData.Beds.Add(new(bedId));

    public void GetOverview()
    {
        GetHospitalOverview();
        GetMedicineProductionOverview();
    }

    // Its figures replace the stocks, so they must include every harvest that is booked here.
    public void GetHospitalOverview()
    {
        SendFieldBulks();
        Post(ApiCalls_DwarfHealer.HospitalOverview, answer =>
        {
            (HospitalData, HerbLicenses, ProductionSlots) = (answer, answer.HerbLicenses, answer.ProductionSlots);
            answer.Herbs.ToList().ForEach(herb => UserHerbs[herb.Key] = herb.Value);
            answer.Medicine.ToList().ForEach(medicine => UserMedicine[medicine.Key] = medicine.Value);
            OnHospitalOverview?.Invoke();
        });
    }

    /// <summary>Ignored while the last such question is unanswered.</summary>
    public void GetPatientOverview()
    {
        if (!Backend.IsPending(ApiCalls_DwarfHealer.PatientOverview))
        {
            Post(ApiCalls_DwarfHealer.PatientOverview, answer =>
            {
                (HospitalData.Patients, HospitalData.LastPatient) = answer;
                OnPatientOverview?.Invoke();
            });
        }
    }

    public void BuyBed(int bedId, int currencyId, int amount) => Post(ApiCalls_DwarfHealer.BuyBed, new(bedId),
        _ =>
        {
            AddHospitalBed(bedId);
            Pay(currencyId, amount);
            OnBuyBed?.Invoke();
        },
        FailWard);

    public void BuyBooster(DataHospitalBooster booster) => Post(ApiCalls_DwarfHealer.BuyBooster, new(booster.Id),
        _ =>
        {
            HospitalData.Booster(booster.Id)?.UsesLeft = booster.Uses;
            Pay(booster.Currency, booster.Price);
            OnBoosterBuy?.Invoke();
        },
        error => OnBoosterBuyFail?.Invoke(error));

    public void AssignPatient(int bedId, int patientId, int dwarfSkinId) => Post(ApiCalls_DwarfHealer.AssignPatient, new(bedId, patientId),
        hospital =>
        {
            HospitalData = hospital;
            OnAssignPatient?.Invoke(bedId, patientId, dwarfSkinId);
        },
        error =>
        {
            Backend.RaiseCriticalError(error);
            FailWard(error);
        });

    public void StartTreatment(int bedId, DataSickness sickness) => Post(ApiCalls_DwarfHealer.StartTreatment, new(bedId, sickness.Id),
        hospital =>
        {
            HospitalData = hospital;
            RemoveMedicineAmount(sickness.NeededMedicineId, sickness.NeededMedicineAmount);
            OnStartTreatment?.Invoke();
        },
        FailWard);

    public void EndTreatment(BedData bed) => Post(ApiCalls_DwarfHealer.EndTreatment, new(bed.Id),
        hospital =>
        {
            TakeLesson(hospital);
            OnEndTreatment?.Invoke(bed);
        },
        FailWard);

    public void FeedHealer(int productId, int amount) => Post(ApiCalls_DwarfHealer.FeedHealer,
        hospital =>
        {
            TakeLesson(hospital);
            SubModule_Product.Instance.RemoveProductAmount(productId, amount);
            OnFeedHealer?.Invoke();
        },
        FailWard);

    /// <summary>The healer has learnt something; what a new level has brought is in the overview.</summary>
    private void TakeLesson(TreatmentResponseData hospital)
    {
        if (hospital.HealerLevel != HospitalData.HealerLevel)
        {
            GetHospitalOverview();
        }

        HospitalData = hospital;
    }

    private void FailWard(string error) => OnWardFail?.Invoke(error);
}
