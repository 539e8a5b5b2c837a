using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Core.Player;

// Who books which kind of reward and requirement.
public sealed partial class PlayerManager
{
    public void AddReward(RewardData reward)
    {
        var (id, amount) = (reward.RewardId, reward.RewardAmount);
        switch (reward.RewardType)
        {
            case RewardType.Currency:
                Account.AddCurrency(id, amount);
                break;
            case RewardType.Product or RewardType.ProductUnlock:
                // TODO(store): a product unlock first refreshes the store with GetAvailable().
                GameManager.SubModuleProduct.AddProductAmount(id, amount);
                break;
            case RewardType.Seeds or RewardType.UpgradeCards:
                GameManager.SubmoduleResearch.AddSeeds(id, amount);
                break;
            case RewardType.Xp:
                AddXp(amount);
                break;
            case RewardType.Garden:
                GameManager.SubModuleGarden.AddGarden(id);
                break;
            case RewardType.GardenEvent or RewardType.WeedProtection or RewardType.AphidProtection:
                GameManager.SubModuleGarden.AddProtection($"{id}", TimeSpan.FromDays(amount));
                break;
            case RewardType.Avatar:
                Account.AddAvatar(id);
                break;
            case RewardType.FeatureUnlock:
                FeatureManager.Instance.AddFeatureUnlock((FeatureType)id);
                break;
            case RewardType.Biome:
                User.UnlockedBiomes.Add(id);
                break;
            case RewardType.Offer when reward.OfferId is { } offerId:
                GameManager.SubModuleInventory.AddInventoryItem(InventoryItemType.Offer, offerId, 1);
                GameManager.SubModuleInventory.Use(InventoryItemType.Offer, offerId, 1);
                break;
            case RewardType.BoostField:
                User.BoostFields += amount;
                PaymentManager.Instance.RaiseBoostFieldsAdded();
                break;
            case RewardType.AccountUpgrades:
                PaymentManager.Instance.AddAccountUpgrade((AccountUpgrades)id, amount);
                break;
            case RewardType.PremiumProduct:
                AddPremiumProduct(id, amount);
                break;
            case RewardType.Trophy or RewardType.GuildMemberCurrencies:
                // The server alone keeps these.
                break;
            default:
                AddRewardOfClosedFeature(reward);
                break;
        }
    }

    /// <summary>Takes away what was handed in. Requirements that are only conditions, such as a level, cost nothing.</summary>
    public void RemoveNeeded(IEnumerable<NeededData> needs)
    {
        foreach (var need in needs)
        {
            RemoveNeeded(need);
        }
    }

    private static void RemoveNeeded(NeededData need)
    {
        switch (need.NeededType)
        {
            case NeededType.Product:
                GameManager.SubModuleProduct.RemoveProductAmount(need.NeededId, need.NeededAmount);
                break;
            case NeededType.Currency:
                Account.RemoveCurrency(need.NeededId, need.NeededAmount);
                break;
            case NeededType.Drops:
                if (need.DropType is { } dropType)
                {
                    GameManager.SubModuleProduct.RemoveDropAmount(need.NeededId, need.NeededAmount, dropType);
                }

                break;
            case NeededType.AnimalProduct: // TODO(attractions): RemoveProductAmount.
            case NeededType.Herb or NeededType.Medicine: // TODO(dwarves): RemoveHerbAmount, RemoveMedicineAmount, as a hand-in.
            case NeededType.Customer or NeededType.MonsterPlant or NeededType.SingingDwarf:
                break;
            default:
                Log.Info($"Need {need.NeededType} not found");
                break;
        }
    }

    private static void AddPremiumProduct(int id, int amount)
    {
        if (!User.PlantLicense.Contains(id))
        {
            User.PlantLicense.Add(id);
        }

        User.Products.TryAdd(id, new Item());
        User.Products[id].Level = Math.Max(User.Products[id].Level, 1);
        User.Products[id].Amount += amount;
        PaymentManager.Instance.RaisePremiumPlantBought();
    }

    /// <summary>The client has no book yet for the features that are not open.</summary>
    private static void AddRewardOfClosedFeature(RewardData reward)
    {
        switch (reward.RewardType)
        {
            // TODO(park): AddParts, AddParkExtension, AddUnseenDecoration; AddParkRanger if Park is unlocked.
            case RewardType.DecorationPart or RewardType.ParkExtension or RewardType.ContestDecoration or RewardType.ParkRanger:
            // TODO(guild): the guild's Experience grows by the amount, its AdditionalMemberSlots by one.
            case RewardType.GuildPoints or RewardType.GuildMemberSlots:
            // TODO(monster plants): AddMonsterPlant, AddSingingDwarf; AddConductorDwarf if MonsterHouse is unlocked.
            case RewardType.MonsterPlant or RewardType.Dwarf or RewardType.Dirigent:
            // TODO(bees): AddHoney, AddBee; AddBeeKeeperDwarf if BeeHouse is unlocked. The trio is conductor, ranger and beekeeper.
            case RewardType.Honey or RewardType.Bee or RewardType.Beekeeper or RewardType.SpecialDwarfTrio:
            // TODO(attractions): AddSnail, AddLicense, AddSnailProductionDrop, AddAnimal, the wheel's Spins.
            case RewardType.Snail or RewardType.SnailraceLicense or RewardType.SnailProduction:
            case RewardType.Animal or RewardType.WheelOfFortuneTries:
            // TODO(dwarves): AddPharmacySlot, AddHospitalBed.
            case RewardType.PharmacyProductionSlot or RewardType.HospitalBed:
                break;
            default:
                Log.Error($"Reward {reward.RewardType} not found");
                break;
        }
    }
}
