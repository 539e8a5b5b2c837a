namespace Fernhollow.Model.Dwarves;

/// <summary>A slot of the pharmacy that the player owns; an idle one has only its id.</summary>
public sealed record MedicineProductionSlotData(int SlotId)
{
    public DateTime? Start { get; set; }
    public DateTime? End { get; set; }
    public int? MedicineId { get; set; }

    public void Empty() => (Start, End, MedicineId) = (null, null, null);
}

/// <summary>The pharmacy's slots, and whether the herb garden has been bought.</summary>
public sealed record MedicineProductionResponseData(List<MedicineProductionSlotData> Slots, bool HasHerbGarden);

/// <summary>Starts brewing one medicine.</summary>
public sealed record StartMedicineProductionRequestData(int SlotId, int MedicineId);

/// <summary>Collects a slot's medicine; an instant end pays for the time that is left.</summary>
public sealed record MedicineEndProductionRequestData(int SlotId, bool Instant);

/// <summary>The premium currency that an end took; it falls with time, so only the server knows it exactly.</summary>
public sealed record MedicineEndProductionResponseData(int Price);

/// <summary>Names the slot to buy.</summary>
public sealed record MedicineSlotRequestData(int SlotId);
