using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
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

    /// <summary>How much of it the player's book holds; 0 for what others count, such as the customers served for a quest.</summary>
    public long Held => NeededType switch
    {
        NeededType.Product or NeededType.Currency when NeededId >= CurrencyIds.First => User.Money.GetValueOrDefault(NeededId),
        NeededType.Product or NeededType.Currency => User.Products.GetValueOrDefault(NeededId)?.Amount ?? 0,
        NeededType.Drops => User.DropInventory.GetValueOrDefault(DropType ?? 0)?.StoredDrops.GetValueOrDefault(NeededId)?.Amount ?? 0,
        NeededType.FeatureUnlock => FeatureManager.IsUnlocked((FeatureType)NeededId) ? 1 : 0,
        NeededType.Level => User.Level,
        _ => 0,
    };

    private static User User => GameManager.User;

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
        (NeededType.MonsterPlant, var config) => config.MonsterPlants[item.Id].ProductIcon,
        (NeededType.Honey, var config) => config.Honeys[item.Id].ProductIcon,
        (NeededType.Production, var config) => config.SnailProductions[item.Id].ProductIcon,
        (NeededType.AnimalProduct, var config) => config.Animals[item.Id].DropIconSprite,
        (NeededType.Herb, var config) => config.Herbs[item.Id].ProductIcon,
        (NeededType.Medicine, var config) => config.Medicine[item.Id].Icon,
        _ => null,
    };
}
