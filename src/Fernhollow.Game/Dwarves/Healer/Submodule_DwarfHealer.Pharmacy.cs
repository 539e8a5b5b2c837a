/*
 * Keeps the player's pharmacy slots in step with the server. Starting, finishing and buying change
 * the slots, stocks and currency only when the answer arrives, so a refusal leaves them as they
 * were and just raises the matching fail event. On success the books are updated before the event
 * is raised, because listeners such as the pharmacy screen read them back at once.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Healer;

// The pharmacy's slots.
public sealed partial class Submodule_DwarfHealer
{
    public event Action? OnMedicineOverview;
    public event Action? OnMedicineStart;
    public event Action<string>? OnMedicineStartFail;

    /// <summary>A medicine was collected and stored: medicine and slot.</summary>
    public event Action<int, int>? OnMedicineEnd;

    public event Action<string>? OnMedicineEndFail;
    public event Action? OnBuySlot;
    public event Action<string>? OnBuySlotFail;

    /// <summary>This medicine cannot be collected for lack of room.</summary>
    public event Action<int>? OnMedicineStorageFull;

    /// <summary>
    /// Overviews and the answers to starting and buying replace the whole list, so look a slot up
    /// by its id when needed instead of holding on to its record.
    /// </summary>
    public List<MedicineProductionSlotData> ProductionSlots { get; private set; } = [];

    /// <summary>Null for a slot that the player does not own.</summary>
    public MedicineProductionSlotData? GetProductionSlot(int slotId) => ProductionSlots.Find(slot => slot.SlotId == slotId);

    /// <summary>
    /// An idle slot has no end, and comparing null gives false, so it never counts as finished.
    /// </summary>
    public bool IsProductionFinished() => ProductionSlots.Exists(slot => slot.End < FernDateTime.UtcNow);

    /// <summary>Whether the free herbs make up the recipe, which may name one herb twice.</summary>
    public bool IsStartable(DataMedicine medicine) =>
        medicine.Recipe().GroupBy(herb => herb.Id).All(herb => HerbAmount(herb.Key) >= herb.Sum(part => part.Amount));

    public void AddPharmacySlot(int slotId) => ProductionSlots.Add(new(slotId));

    public void GetMedicineProductionOverview() => Post(ApiCalls_DwarfHealer.MedicineProductionOverview, answer =>
    {
        (ProductionSlots, HasHerbGarden) = answer;
        OnMedicineOverview?.Invoke();
    });

    public void StartMedicineProduction(int slotId, int medicineId) => Post(
        ApiCalls_DwarfHealer.MedicineProductionStart, new(slotId, medicineId),
        answer =>
        {
            ProductionSlots = answer.Slots;
            // The handler books the herbs itself, part by part. A recipe naming herb 4 with 3 and
            // again with 2 takes 5 in all. Each herb must already have an entry in UserHerbs.
            Array.ForEach(Config.Medicine[medicineId].Recipe(), herb => RemoveHerbAmount(herb.Id, herb.Amount));
            OnMedicineStart?.Invoke();
        },
        error => OnMedicineStartFail?.Invoke(error));

    /// <returns>False if nothing was posted, because the storage has no room.</returns>
    public bool FinishMedicineProduction(int slotId, int medicineId, bool instant)
    {
        var stock = MedicineStorage.View(medicineId);
        // Checked before posting, for instant finishing too, so a full storage costs no gems. With
        // a capacity of 10, holding 9 goes ahead and holding 10 stops here.
        if (stock.Held.Amount >= stock.Capacity)
        {
            OnMedicineStorageFull?.Invoke(medicineId);
            return false;
        }

        Post(ApiCalls_DwarfHealer.MedicineProductionFinish, new(slotId, instant),
            charge =>
            {
                // The list may have been replaced while the call was under way, so the slot is
                // looked up again and may be missing. The answer is used only for its price, so
                // the slot is emptied here.
                GetProductionSlot(slotId)?.Empty();
                Pay(CurrencyIds.Premium, charge.Price);
                AddMedicineAmount(medicineId, 1);
                OnMedicineEnd?.Invoke(medicineId, slotId);
            },
            error => OnMedicineEndFail?.Invoke(error));
        // True only says that the call was posted; the outcome comes through OnMedicineEnd or
        // OnMedicineEndFail.
        return true;
    }

    public void BuySlot(int slotId, int currencyId, int amount) => Post(ApiCalls_DwarfHealer.MedicineProductionBuySlot, new(slotId),
        answer =>
        {
            ProductionSlots = answer.Slots;
            Pay(currencyId, amount);
            OnBuySlot?.Invoke();
        },
        error => OnBuySlotFail?.Invoke(error));
}
