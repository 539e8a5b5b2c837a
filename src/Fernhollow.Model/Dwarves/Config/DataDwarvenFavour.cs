/*
 * Turns rows of favour configuration into the one need and one reward of each favour, and finds a
 * favour's place in its chain. Need and Reward test the nullable columns from top to bottom and
 * stop at the first match, so the order of the arms decides when a row fills several. The chain
 * lookups filter the config's favours by MinLevel, and FavourAfter builds on that list to step
 * forward.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;

namespace Fernhollow.Model.Dwarves.Config;

/// <summary>One favour of a chain; the favours of a chain share their lowest level.</summary>
public sealed class DataDwarvenFavour
{
    public int Id { get; init; }
    public int MinLevel { get; init; }
    public int? CooldownHours { get; init; }
    public int? DurationHours { get; init; }
    public int? WaitHours { get; init; }
    /// <summary>
    /// Tested before the other needs: a row with NeededHC 5 and WaitHours 8 asks for 5 gems and no
    /// wait. Only null counts as absent, so 0 still makes a need.
    /// </summary>
    public int? NeededHC { get; init; }
    public string? NeededOffer { get; init; }
    public int? NeededProduct { get; init; }
    /// <summary>
    /// Must be set together with NeededProduct, or Need passes on to the later columns.
    /// </summary>
    public int? NeededProductAmount { get; init; }
    public int? NeededLicense { get; init; }
    public bool NeededVideo { get; init; }
    public int? NeededLevel { get; init; }
    public int? RewardHC { get; init; }
    /// <summary>
    /// Tested last, so coins count only in a row that matches no other reward.
    /// </summary>
    public int? RewardSC { get; init; }
    public int? RewardProduct { get; init; }
    public int? RewardProductAmount { get; init; }
    public int? RewardWeedProtectionDays { get; init; }
    public int? RewardAphidProtectionDays { get; init; }
    public int? RewardDwarf { get; init; }
    public int? RewardSnail { get; init; }
    public int? RewardBee { get; init; }

    /// <summary>Its one need: the first that the row gives.</summary>
    public NeedItem? Need() => this switch
    {
        { NeededHC: { } gems } => new(NeededType.Currency, CurrencyIds.Premium, gems),
        { NeededLicense: { } plant } => new(NeededType.PremiumPlantLicense, plant, 0),
        { NeededProduct: { } product, NeededProductAmount: { } amount } => new(NeededType.Product, product, amount),
        { NeededOffer: not (null or "") } => new(NeededType.Offer, 0, 0),
        { WaitHours: { } hours } => new(NeededType.WaitTime, 0, hours),
        { NeededVideo: true } => new(NeededType.VideoAd, 0, 1),
        { NeededLevel: { } level } => new(NeededType.Level, 0, level),
        _ => null,
    };

    /// <summary>Its one reward: the first that the row gives.</summary>
    public RewardItem? Reward() => this switch
    {
        { RewardProduct: { } product, RewardProductAmount: { } amount } => new(RewardType.Product, product, amount),
        { RewardWeedProtectionDays: { } days } => new(RewardType.WeedProtection, (int)GardenEvents.Weed, days),
        { RewardAphidProtectionDays: { } days } => new(RewardType.AphidProtection, (int)GardenEvents.Aphids, days),
        { RewardSnail: { } snail } => new(RewardType.Snail, snail, 1),
        { RewardBee: { } bee } => new(RewardType.Bee, bee, 1),
        { RewardDwarf: { } dwarf } => new(RewardType.Dwarf, dwarf, 1),
        { RewardHC: { } gems } => new(RewardType.Currency, CurrencyIds.Premium, gems),
        { RewardSC: { } coins } => new(RewardType.Currency, CurrencyIds.Money, coins),
        _ => null,
    };
}

/// <summary>The chains that the favours form.</summary>
public static class FavourChains
{
    extension(FernConfigData config)
    {
        // Keeps the order in which the config yields its values; FavourAfter takes the first
        // higher id from it, so that order must rise by id. A null level equals no row's and gives
        // an empty list.
        public List<DataDwarvenFavour> GetAllFavoursByMinLevel(int? minLevel) =>
            [.. config.DwarvenFavour.Values.Where(favour => favour.MinLevel == minLevel)];

        // Null both for a null id and for one that the config lacks.
        public DataDwarvenFavour? GetFavourById(int? id) => id is { } known ? config.DwarvenFavour.GetValueOrDefault(known) : null;

        /// <summary>Null after the last of a chain.</summary>
        public DataDwarvenFavour? FavourAfter(DataDwarvenFavour favour) =>
            config.GetAllFavoursByMinLevel(favour.MinLevel).Find(other => other.Id > favour.Id);
    }
}
