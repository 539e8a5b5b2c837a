using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Model.Core.Config;

public sealed partial class FernConfigData
{
    public DataDropTypes? GetDropTypeById(int id) => DropTypes.Values.FirstOrDefault(type => type.Id == id);

    public DataDropTypes? GetDropTypeByName(string name) => DropTypes.Values.FirstOrDefault(type => type.Name == name);

    /// <summary>The number of a badge's thresholds that the amount exceeds.</summary>
    public int GetBadgeLevel(BadgeType badgeType, int amount)
    {
        var badges = badgeType switch
        {
            BadgeType.MonsterQuests or BadgeType.BiomeQuests or BadgeType.DwarfLevel or BadgeType.SnailLevel => Badges,
            BadgeType.DonationScore or BadgeType.HCDonated or BadgeType.EventXP => GuildBadges,
            _ => throw new ArgumentOutOfRangeException(nameof(badgeType), badgeType, null),
        };
        return badges.Values.Count(badge => badge.Type == badgeType && badge.NeededScore < amount);
    }

    public DataTrophies[] GetOrderedDataTrophies() => [.. PlayerTrophies.Values.OrderBy(trophy => trophy.Slot)];

    /// <summary>The price of the next removal after a number of earlier ones; past the table, its last row.</summary>
    public DataEventCountPrice GetEventCountPrice(int eventId, int biomeId, int removedBefore) =>
        RowOrLast(OrderedEventCountPrices[biomeId][eventId], removedBefore + 1);

    /// <summary>The price of a removal at a player level; for a level without a row, the last row.</summary>
    public DataEventLevelPrice GetEventLevelPrice(int eventId, int biomeId, int playerLevel) =>
        RowOrLast(OrderedEventLevelPrices[biomeId][eventId], playerLevel);

    public DataFeatureUnlock? GetDataFeatureUnlock(FeatureType feature) =>
        FeatureUnlock.Values.FirstOrDefault(rule => rule.Feature == feature);

    /// <summary>Whether a row is out whose release may wait for a date.</summary>
    public bool IsReleased(int? releaseFeature, DateTime now) => releaseFeature is not { } id || ReleaseFeatures[id].Date <= now;

    /// <summary>The features that unlock on reaching a level, as the player sees it.</summary>
    public List<FeatureType> GetUnlockedFeaturesByLevel(int level) =>
        [.. FeatureUnlock.Values.Where(rule => rule.NeededLevel == level).Select(rule => rule.Feature)];

    public List<FeatureType> GetUnlockedFeaturesByQuest(int questId) =>
        [.. FeatureUnlock.Values.Where(rule => rule.NeededQuest == questId).Select(rule => rule.Feature)];

    private static T RowOrLast<T>(Dictionary<int, T> rows, int key) => rows.TryGetValue(key, out var row) ? row : rows.Values.Last();
}
