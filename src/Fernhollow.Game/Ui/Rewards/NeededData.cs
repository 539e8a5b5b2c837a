using Fernhollow.Game.Core.Player;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>One requirement, as it is shown and taken.</summary>
public sealed class NeededData(NeededType neededType, int id, int amount, Sprite? sprite, int? dropType = null, int? raceTrackLevel = null)
{
    public NeededData(NeededType neededType, string id, Sprite? sprite) : this(neededType, 0, 0, sprite) => OfferId = id;

    public NeededType NeededType { get; } = neededType;
    public int NeededId { get; } = id;
    public int NeededAmount { get; } = amount;
    public Sprite? NeededSprite { get; } = sprite;
    public int? DropType { get; } = dropType;
    public int? RaceTrackLevel { get; } = raceTrackLevel;
    public string? OfferId { get; }

    public NeedItem Item => new(NeededType, NeededId, NeededAmount) { DropType = DropType, RaceTrackLevel = RaceTrackLevel };

    /// <summary>How much of it the player has; 0 for the customers served, which each quest counts.</summary>
    public long Held => Owners.All.Held(Item);

    /// <summary>The record of a need that a configuration row lists.</summary>
    public static NeededData Of(NeedItem item) => new(item.Type, item.Id, item.Amount, SpriteOf(item), item.DropType, item.RaceTrackLevel);

    private static Sprite? SpriteOf(NeedItem item) => (item.Type, ConfigManager.Config) switch
    {
        (NeededType.Product or NeededType.PremiumPlantLicense, var config) => config.Products[item.Id].ProductIcon,
        (NeededType.Drops, var config) => item.DropType is { } type ? config.DropTypes[type].IconSprite : null,
        (NeededType.Currency, var config) => config.Currencies[item.Id].CurrencySprite,
        (NeededType.Customer, _) => SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, "icon_customer"),
        (NeededType.FeatureUnlock, var config) => config.GetDataFeatureUnlock((FeatureType)item.Id)?.IconSprite ?? KitArt.Lock,
        (NeededType.Level, _) => SpriteService.IconOf(CurrencyIds.Experience),
        (NeededType.MonsterPlant, var config) => config.GetMonsterPlantIconById(item.Id),
        (NeededType.Honey, var config) => config.GetHoneyIconById(item.Id),
        (NeededType.Production, var config) => config.SnailProductionIcon(item.Id),
        (NeededType.SingingDwarf, _) => Wardrobe.OfDwarf(item.Id).Portrait,
        (NeededType.Bee, _) => Wardrobe.OfBee(item.Id).Portrait,
        (NeededType.Snail, _) => Wardrobe.OfSnail(item.Id).Portrait,
        (NeededType.RaceTrackLevel, _) => Art.Get("SnailAtlas/Flag"),
        (NeededType.AnimalProduct, var config) => config.Animals[item.Id].DropIconSprite,
        (NeededType.WaitTime, _) => KitArt.Clock,
        (NeededType.VideoAd, _) => KitArt.Video,
        (NeededType.Herb, var config) => config.Herbs[item.Id].ProductIcon,
        (NeededType.Medicine, var config) => config.Medicine[item.Id].Icon,
        _ => null,
    };
}
