using Fernhollow.Model.Dwarves;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Dwarves;

/// <summary>A player's herbs and medicine, pharmacy and hospital.</summary>
public sealed class HealerState : IPlayerState
{
    public static string Key => "healer";

    public Dictionary<int, Item> Herbs { get; init; } = [];
    public Dictionary<int, Item> Medicine { get; init; } = [];
    public List<MedicineProductionSlotData> Slots { get; init; } = [];
    public TreatmentResponseData Hospital { get; init; } = new();
}

/// <summary>The stock of herbs or that of medicine, which never falls below zero.</summary>
public sealed class HealerStock : Shelf
{
    private readonly Func<int, int> _storageOf;

    internal HealerStock(Player player, Dictionary<int, Item> items, Func<int, int> storageOf) : base(player, items) =>
        _storageOf = storageOf;

    protected override int StorageOf(int id) => _storageOf(id);
}

/// <summary>What other rules ask of the healer's things.</summary>
public static class PlayerHealer
{
    extension(Player player)
    {
        public HealerState Healer => player.State<HealerState>();

        public HealerStock Herbs => new(player, player.Healer.Herbs, id => player.Config.Herbs.Known(id).StorageToUse);

        public HealerStock Medicine => new(player, player.Healer.Medicine, id => player.Config.Medicine.Known(id).StorageToUse);

        /// <summary>Gives what comes free with the pharmacy, and what the healer's level has brought by now.</summary>
        public void EquipHealer()
        {
            if (!player.MayUse(FeatureType.Pharmacy) && !player.MayUse(FeatureType.DwarfHealer))
            {
                return;
            }

            var config = player.Config;
            var hospital = player.Healer.Hospital;
            Each(config.Herbs, herb => herb.NeededHealerLevel <= hospital.HealerLevel, id => player.Herbs.Add(id, 0));
            Each(config.Medicine, medicine => !(medicine.NeededHealerLevel > hospital.HealerLevel), id => player.Medicine.Add(id, 0));
            Each(config.MedicineProductionSlots, slot => slot.IsFree, player.AddSlot);
            Each(config.HospitalBeds, bed => bed.IsFree, player.AddBed);

            // The client shows a purchase only of a booster that is listed.
            Each(config.HospitalBooster, booster => hospital.Booster(booster.Id) is null, id => hospital.Boosters.Add(new(id)));
        }

        internal void AddSlot(int slotId)
        {
            if (!player.Healer.Slots.Exists(slot => slot.SlotId == slotId))
            {
                player.Healer.Slots.Add(new(slotId));
            }
        }

        internal void AddBed(int bedId)
        {
            if (player.Healer.Hospital.Bed(bedId) is null)
            {
                player.Healer.Hospital.Beds.Add(new(bedId));
            }
        }

        /// <summary>Charges for a slot or a bed, of which a quest's reward is not for sale.</summary>
        internal void PayForPlace(bool isOwned, int? quest, int? price)
        {
            Refuse.If(isOwned || quest is not null || price is null, Errors.NotAvailable);
            player.Wallet.Pay(CurrencyIds.Premium, price.Value);
        }
    }

    private static void Each<T>(Dictionary<int, T> table, Func<T, bool> applies, Action<int> give) =>
        table.Where(row => applies(row.Value)).ToList().ForEach(row => give(row.Key));
}
