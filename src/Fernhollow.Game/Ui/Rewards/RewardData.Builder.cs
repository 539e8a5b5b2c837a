using System.Globalization;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Ui.Rewards;

// How a kind, an id and an amount become a record with its picture.
public partial class RewardData
{
    private static Model.Core.Config.FernConfigData Config => ConfigManager.Config;

    /// <summary>Builds a reward as tables and server answers name it. An id that does not exist throws.</summary>
    /// <returns>Null for a kind that has no record, and for an unknown contest decoration.</returns>
    public static RewardData? GetRewardData(RewardType rewardType, string id, int amount) => rewardType switch
    {
        RewardType.Currency or RewardType.Seeds or RewardType.Trophy or RewardType.GardenEvent => new(rewardType, Number(id), amount),
        RewardType.Garden or RewardType.Avatar => new(rewardType, Number(id), 1),
        RewardType.Product or RewardType.PremiumProduct =>
            new(RewardType.Product, Number(id), amount, Config.Products[Number(id)].ProductIcon),
        RewardType.ProductUnlock => new(rewardType, Number(id), amount, Config.Products[Number(id)].ProductIcon),
        RewardType.Xp => Points(rewardType, CurrencyIds.Experience, amount),
        RewardType.GuildPoints => Points(rewardType, CurrencyIds.GuildPoints, amount),
        RewardType.GuildMemberSlots => Points(rewardType, CurrencyIds.GuildMemberSlots, amount),
        RewardType.FeatureUnlock => Feature((FeatureType)Number(id)),
        RewardType.DecorationPart => DecorationParts(ParkDecorationType.decoration, Number(id), amount),
        RewardType.ContestDecoration => ContestDecoration(id, amount),
        RewardType.ParkExtension => new(rewardType, Number(id), 1, Element("Icon_grid")),
        RewardType.Offer => new(rewardType, id, OfferSprite(id)),
        RewardType.Biome => new(rewardType, Number(id), 1, BiomeSprite(Number(id))),
        RewardType.PiggybankCoins => new(rewardType, Number(id), amount, Config.Currencies[CurrencyIds.Premium].CurrencySprite),
        RewardType.MonsterPlant => new(rewardType, Number(id), amount, Config.GetMonsterPlantIconById(Number(id))),
        RewardType.Honey => new(rewardType, Number(id), amount, Config.GetHoneyIconById(Number(id))),
        RewardType.SnailProduction => new(rewardType, Number(id), amount, Config.SnailProductionIcon(Number(id))),
        RewardType.Dwarf => new(rewardType, Number(id), amount, Wardrobe.OfDwarf(Number(id)).Portrait),
        RewardType.Bee => new(rewardType, Number(id), amount, Wardrobe.OfBee(Number(id)).Portrait),
        RewardType.Snail => new(rewardType, Number(id), amount, Wardrobe.OfSnail(Number(id)).Portrait),
        RewardType.BoostField => new(rewardType, id, amount, Element("Superduenger")),
        RewardType.AccountUpgrades => new(rewardType, id, amount, GetAccountUpgradeSprite(id)),
        RewardType.Pickaxe => new(rewardType, id, amount, SpriteService.GetSprite(SpriteAtlasName.MineAtlas, "pickaxe")),
        RewardType.WheelOfFortuneTries => new(rewardType, id, amount, SpriteService.GetSprite(SpriteAtlasName.WheelOfFortune, "spin")),
        RewardType.Dirigent => new(rewardType, id, amount, SpecialDwarf("Singzwerg_Dirigent")),
        RewardType.ParkRanger => new(rewardType, id, amount, SpecialDwarf("Singzwerg_Parkranger")),
        RewardType.Beekeeper => new(rewardType, id, amount, SpecialDwarf("Singzwerg_beekeeper")),
        RewardType.SpecialDwarfTrio => new(rewardType, id, amount, SpecialDwarf("icon_singzwerge_spezial")),
        _ => NotFound(rewardType),
    };

    /// <summary>The record of a reward that a configuration row lists.</summary>
    public static RewardData Of(RewardItem item) => item.Type switch
    {
        RewardType.DecorationPart => DecorationParts(item.DecorationType, item.Id, item.Amount),
        RewardType.Animal => new(item.Type, item.Id, item.Amount, Config.Animals[item.Id].IconSprite),
        RewardType.SnailraceLicense => new(item.Type, item.Id, item.Amount, Art.Get("SnailAtlas/Licence")),

        RewardType.PharmacyProductionSlot => new(item.Type, item.Id, item.Amount, Art.Get("DwarfHealer/Cauldron")),
        RewardType.HospitalBed => new(item.Type, item.Id, item.Amount, Art.Get("DwarfHealer/MadeBed")),
        RewardType.WeedProtection or RewardType.AphidProtection => new(item.Type, item.Id, item.Amount, Element($"icon_{item.Id}_on")),
        _ => GetRewardData(item.Type, item.OfferId ?? item.Id.ToString(CultureInfo.InvariantCulture), item.Amount)
            ?? new(item.Type, item.Id, item.Amount, sprite: null, showInRewards: false),
    };

    /// <summary>The record of a reward that is only booked, and so needs no picture.</summary>
    public static RewardData Unseen(RewardItem item) => item.Type is RewardType.DecorationPart
        ? new DecorationRewardData(item.Type, item.Id, item.Amount, sprite: null, item.DecorationType)
        : new RewardData(item.Type, item.Id, item.Amount, sprite: null);

    private static int Number(string id) => int.Parse(id, CultureInfo.InvariantCulture);

    private static Sprite Element(string name) => SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, name);

    private static Sprite SpecialDwarf(string name) => SpriteService.GetSprite(SpriteAtlasName.SpecialDwarfs, name);

    private static RewardData Points(RewardType type, int id, int amount) => new(type, id, amount, SpriteService.IconOf(id));

    private static RewardData Feature(FeatureType feature)
    {
        var unlock = Config.GetDataFeatureUnlock(feature) ?? throw new KeyNotFoundException($"Nothing unlocks the feature {feature}.");
        return new(RewardType.FeatureUnlock, (int)feature, 0, unlock.IconSprite, unlock.ShowInRewards);
    }

    private static DecorationRewardData DecorationParts(ParkDecorationType type, int id, int amount) =>
        new(RewardType.DecorationPart, id, amount, Config.OrderedDecorations[type][id].DecorationIcon, type);

    private static RewardData? ContestDecoration(string id, int amount)
    {
        var number = Number(id);
        if (Config.OrderedDecorations.GetValueOrDefault(ParkDecorationType.contestdecoration)?.GetValueOrDefault(number) is { } decoration)
        {
            return new(RewardType.ContestDecoration, id, amount, decoration.DecorationIcon);
        }

        Log.Warning($"ContestDecoration with ID: {number} Image not found");
        return null;
    }

    private static Sprite? OfferSprite(string offerId) => SubModule_Premium.Instance.KnownOffer(offerId).IconSprite;

    private static Sprite? BiomeSprite(int id) =>
        Config.Biomes.Values.LastOrDefault(biome => biome.Id == id)?.ProductIcon ?? SpriteService.DefaultSprite;

    private static Sprite? GetSprite(RewardType type, int id) => type switch
    {
        RewardType.Currency => Config.Currencies[id].CurrencySprite,
        RewardType.Seeds => Config.Products[id].ProductIcon,
        RewardType.Garden => SpriteService.IconOf(CurrencyIds.Garden),
        RewardType.Trophy => Config.PlayerTrophies[id].IconSprite,
        RewardType.Avatar => Config.Avatars[id].AvatarSprite,
        RewardType.GardenEvent => Element($"icon_{id}_on"),
        _ => null,
    };

    private static Sprite GetAccountUpgradeSprite(string id)
    {
        var name = id switch
        {
            "friendsUpgrade" => "Icon_Mehr_Freunde",
            "marketUpgrade" => "Icon_Mehr_Marktangebots_Slots",
            "noCustomerCooldown" => "Icon_Unendlich_Kunden",
            "contractsUpgrade" => "Icon_Mehr_Vertragslots",
            _ => null,
        };
        if (name is not null)
        {
            return Element(name);
        }

        Log.Warning($"No Graphic for AccountUpgrade Id: {id}");
        return SpriteService.DefaultSprite;
    }

    private static RewardData? NotFound(RewardType type)
    {
        Log.Error($"RewardData not found for type: {type}");
        return null;
    }
}
