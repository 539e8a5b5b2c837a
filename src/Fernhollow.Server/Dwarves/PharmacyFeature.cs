/*
 * Brews medicine in slots that are kept in the player's HealerState. Start takes the herbs of a
 * recipe and writes medicine, start and end into an idle slot; Finish puts one medicine into the
 * stock and empties the slot, either after the end or at once for premium currency. Nothing runs
 * in between, as readiness is judged from the stored end when Finish is called. Slots come free,
 * by purchase or as a reward, and the stock also serves needs for medicine.
 */
using Fernhollow.Model.Dwarves;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Dwarves;

/// <summary>The pharmacy, whose slots brew one medicine at a time out of two herbs, and the stock of medicine.</summary>
internal sealed class PharmacyFeature : ServerFeature, IOwner
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_DwarfHealer.MedicineProductionOverview, Overview);
        routes.Map(ApiCalls_DwarfHealer.MedicineProductionStart, Start);
        routes.Map(ApiCalls_DwarfHealer.MedicineProductionFinish, Finish);
        routes.Map(ApiCalls_DwarfHealer.MedicineProductionBuySlot, BuySlot);
        routes.Map(ApiCalls_DwarfHealer.MedicineStorageDelete, (player, waste) => player.Medicine.Take(waste.MedicineId, waste.Amount));
        routes.Map(
            ApiCalls_DwarfHealer.MedicineStorageUpgrade,
            (player, request) => player.Medicine.Upgrade(request.MedicineId, request.Currency));
    }

    public void Claim(Owners owners)
    {
        owners.Reward(
            RewardType.PharmacyProductionSlot, (player, slot) => player.AddSlot(slot.Id), config => config.MedicineProductionSlots.Keys);
        owners.Need(
            NeededType.Medicine, (player, need) => player.Medicine[need.Id], (player, need) => player.Medicine.Take(need.Id, need.Amount));
    }

    public override void Repair(Player player)
    {
        var state = player.Healer;
        var config = player.Config;
        state.Medicine.KeepKnown(config.Medicine);
        player.Medicine.FitLevels();
        state.Slots.RemoveAll(slot => !config.MedicineProductionSlots.ContainsKey(slot.SlotId));
        // A slot that brews a medicine no longer in the tables is kept but emptied; the herbs are
        // not given back.
        state.Slots.FindAll(slot => slot.MedicineId is { } id && !config.Medicine.ContainsKey(id)).ForEach(slot => slot.Empty());
    }

    private static MedicineProductionResponseData Overview(Player player)
    {
        player.EquipHealer();
        return new(player.Healer.Slots, player.HerbGarden is not null);
    }

    /// <summary>
    /// Finds a slot that the player owns; an id that exists only in the tables is refused.
    /// </summary>
    private static MedicineProductionSlotData Slot(Player player, int id)
    {
        player.Require(FeatureType.Pharmacy);
        return player.Healer.Slots.Find(slot => slot.SlotId == id) ?? throw new Refusal(Errors.NotAvailable);
    }

    private static MedicineProductionResponseData Start(Player player, StartMedicineProductionRequestData request)
    {
        var slot = Slot(player, request.SlotId);
        var medicine = player.Config.Medicine.Known(request.MedicineId);
        Refuse.If(slot.MedicineId is not null, "slot_in_use");
        // Called for its check, as the result is not used; it comes before any herb is taken.
        player.Medicine.Unlocked(medicine.Id);
        Array.ForEach(medicine.Recipe(), herb => player.Herbs.Take(herb.Id, herb.Amount));
        (slot.MedicineId, slot.Start, slot.End) = (medicine.Id, player.Now, player.Now.AddMinutes(medicine.DurationMinutes));
        return Overview(player);
    }

    private static MedicineEndProductionResponseData Finish(Player player, MedicineEndProductionRequestData request)
    {
        var slot = Slot(player, request.SlotId);
        if (slot is not { MedicineId: { } medicineId, End: { } end })
        {
            throw new Refusal("slot_is_idle");
        }

        // An end 4 seconds away lies within the five seconds of grace and counts as 0 seconds to
        // skip. The lower bound of 0 matters because Pay refuses a negative price.
        var price = Math.Max(player.Config.SkipPrice(FeatureType.Pharmacy, player.SecondsToSkip(end)), 0);
        Refuse.Unless(request.Instant || player.HasReached(end), Errors.NotReadyYet);
        // Room is checked before paying, so with a full store nothing is charged and the brew
        // stays in its slot.
        Refuse.If(player.Medicine.Room(medicineId) < 1, "not_enough_storage");
        // Without Instant the wallet is still called, with a price of 0.
        price = request.Instant ? price : 0;
        player.Wallet.Pay(CurrencyIds.Premium, price);
        player.Medicine.Add(medicineId, 1);
        player.Count(Deed.Medicines);
        slot.Empty();
        return new(price);
    }

    private static MedicineProductionResponseData BuySlot(Player player, MedicineSlotRequestData request)
    {
        player.Require(FeatureType.Pharmacy);
        var row = player.Config.MedicineProductionSlots.Known(request.SlotId);
        // Refuses an owned slot, one tied to a quest and one without a price before it charges.
        player.PayForPlace(player.Healer.Slots.Exists(slot => slot.SlotId == row.Id), row.UnlockedByQuestId, row.UnlockPriceHC);
        player.AddSlot(row.Id);
        return Overview(player);
    }
}
