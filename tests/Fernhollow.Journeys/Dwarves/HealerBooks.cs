/*
 * Writes the state of the dwarf healer as lines of text, from the client's module or from the
 * server's player, so that both can be compared. The two methods differ in where they fetch the
 * five parts; the shared Entries method fixes wording and order. A field that is not written there
 * cannot show up as a difference.
 */
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Model.Dwarves;
using Fernhollow.Server.Core;
using Fernhollow.Server.Dwarves;

namespace Fernhollow.Journeys.Dwarves;

/// <summary>Herbs, medicine, slots, beds, boosters and the healer's level.</summary>
internal sealed class HealerBooks : IBooks
{
    public IEnumerable<string> OnClient(Play game)
    {
        var module = Submodule_DwarfHealer.Instance;
        return Entries(module.UserHerbs, module.UserMedicine, module.ProductionSlots, module.HospitalData);
    }

    public IEnumerable<string> OnServer(Player player) =>
        Entries(player.Healer.Herbs, player.Healer.Medicine, player.Healer.Slots, player.Healer.Hospital);

    /// <summary>
    /// Boosters are written by their own ToString, so what counts as a difference there is decided
    /// by that type. A bed contributes whether it is occupied and its treatment, but not its end
    /// time.
    /// </summary>
    private static IEnumerable<string> Entries(
        Dictionary<int, Item> herbs, Dictionary<int, Item> medicine, List<MedicineProductionSlotData> slots,
        TreatmentResponseData hospital) =>
    [
        .. Stock("herb", herbs),
        .. Stock("medicine", medicine),
        .. slots.Select(slot => $"slot {slot.SlotId}: {slot.MedicineId}"),
        .. hospital.Beds.Select(bed => $"bed {bed.Id}: {bed.Occupied} {bed.Treatment}"),
        .. hospital.Boosters.Select(booster => $"{booster}"),
        $"healer {hospital.HealerLevel}: {hospital.HealerExperience}",
    ];

    /// <summary>
    /// Level 0 marks a herb or medicine that is left out, even if it has an amount. From level 1 on
    /// an empty stock is listed too, as in 0 + 0 at level 1; the second number is the reserved
    /// amount.
    /// </summary>
    private static IEnumerable<string> Stock(string kind, Dictionary<int, Item> stock) => stock.Where(entry => entry.Value.Level > 0)
        .Select(entry => $"{kind} {entry.Key}: {entry.Value.Amount} + {entry.Value.Locked} at level {entry.Value.Level}");
}
