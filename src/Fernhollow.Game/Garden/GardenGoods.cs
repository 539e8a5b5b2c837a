/*
 * Registers how garden goods look, are granted and are spent. Claim gives the Owners registry a
 * look and a grant action for each reward type, and for each need type a look, a count of what is
 * held and an action that takes it. The helpers serve as those callbacks: they look ids up in the
 * product configuration and pass changes on to the product and garden modules.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden;

/// <summary>Products, drops, gardens and protections as rewards and needs.</summary>
internal sealed class GardenGoods : IOwner
{
    private static FernConfigData Config => ConfigManager.Config;

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Product, new(PictureOf), AddProduct);
        owners.Reward(
            RewardType.ProductUnlock,
            new(PictureOf)
            {
                Amount = RewardLook.Single,
                Name = NameOf,
                Hint = id => (NeedsLicence(id) ? "RewardEntry_Tooltip_Licence" : "RewardEntry_Tooltip_ProductUnlock").Translate(),
                NewsKey = "Reward_ProductUnlocked",
                IsUnlock = true,
                News = id => (NeedsLicence(id) ? "Reward_ForSale" : "levelup_unlocked").Translate(),
            },
            reward =>
            {
                SubModule_Shop.Instance.GetAvailable();
                // The unlock also credits the reward's amount to the stock, by the same path as a
                // plain product reward.
                AddProduct(reward);
            });
        // The grant reads only the id, not the amount, so one reward adds the one garden it names.
        owners.Reward(
            RewardType.Garden,
            new(_ => SpriteService.IconOf(CurrencyIds.Garden))
            {
                OnlyAmount = 1,
                Amount = RewardLook.Single,
                Name = _ => "Reward_Garden".Translate(),
                Hint = _ => "RewardEntry_Tooltip_Garden".Translate(),
                NewsKey = "Reward_NewGarden",
                IsUnlock = true,
            },
            reward => SubModule_Garden.Instance.AddGarden(reward.Id));
        // These kinds share one look and one grant action. The id selects both picture and
        // protection: id 3 takes icon_3_on.
        foreach (var kind in new[] { RewardType.GardenEvent, RewardType.WeedProtection, RewardType.AphidProtection })
        {
            owners.Reward(kind, new(reward => Art.Get($"MainElementsAtlas/icon_{reward.Id}_on")), AddProtection);
        }

        owners.Need(
            NeededType.Product,
            new("Quest_TargetStorage", PictureOf)
            {
                Name = NameOf,
                Plant = PlantOf,
                IsStored = true,
                Way = need => () => QuestShortcuts.ToProduct(need.Id),
                Goal = NeedLook.PicturedGoal,
            },
            Held,
            need => SubModule_Product.Instance.RemoveProductAmount(need.Id, need.Amount));
        // The main picture is the drop type's icon, or null if the need names no type; the product
        // supplies Source and Plant.
        owners.Need(
            NeededType.Drops,
            new("Quest_TargetDrop", need => need.DropType is { } type ? Config.DropTypes[type].IconSprite : null)
            {
                Name = NameOf,
                Source = PictureOf,
                Plant = PlantOf,
                IsStored = true,
                Way = _ => QuestShortcuts.ToDrops,
            },
            Held,
            TakeDrops);
    }

    private static Sprite? PictureOf(RewardItem reward) => Config.Products[reward.Id].ProductIcon;

    private static Sprite? PictureOf(NeedItem need) => PlantOf(need).ProductIcon;

    /// <summary>
    /// An id that is not in the configuration throws here, so needs must name configured products.
    /// </summary>
    private static DataProduct PlantOf(NeedItem need) => Config.Products[need.Id];

    private static bool NeedsLicence(int id) => GameManager.User.LacksLicence(Config.Products[id]);

    private static string NameOf(int id) => Config.Products[id].TranslatedName;

    private static long Held(NeedItem need) => GameManager.User.Held(need);

    private static void AddProduct(RewardItem reward) =>
        SubModule_Product.Instance.AddProductAmount(reward.Id, reward.Amount);

    /// <summary>
    /// The amount counts days, not pieces: 3 gives 72 hours. The id is passed on as text.
    /// </summary>
    private static void AddProtection(RewardItem reward) =>
        SubModule_Garden.Instance.AddProtection($"{reward.Id}", TimeSpan.FromDays(reward.Amount));

    /// <summary>
    /// Drops are removed by product and drop type together, so a need without a type removes
    /// nothing.
    /// </summary>
    private static void TakeDrops(NeedItem need)
    {
        if (need.DropType is { } dropType)
        {
            SubModule_Product.Instance.RemoveDropAmount(need.Id, need.Amount, dropType);
        }
    }
}
