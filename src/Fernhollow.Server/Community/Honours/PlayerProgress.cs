/*
 * Turns a player's saved records into one number for each deed, on which achievements and badges
 * rest. ScoreOf is the way in: Measure computes the value as a long, and ScoreOf brings it into
 * the range of an int. EarnedBadges translates each badge to its deed with DeedOf, scores it and
 * keeps those that have reached a level. PublicFace and GuildBadges are two selections of these
 * badges, and are worked out anew at each read.
 */
using Fernhollow.Model.Quests;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Content;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Quests;

namespace Fernhollow.Server.Community.Honours;

/// <summary>How far a player has come, and what others are shown of it.</summary>
public static class PlayerProgress
{
    /// <summary>
    /// ScoreOf takes the smaller value before it casts, since the cast alone could wrap round to a
    /// negative number: 3,000,000,000 units become 2,147,483,647. EarnedBadges passes no product,
    /// and a badge type that DeedOf does not list makes it throw, so a new badge shown here needs
    /// its deed there.
    /// </summary>
    extension(Player player)
    {
        /// <summary>The player as friends, rankings, chats and guilds show them.</summary>
        public UserData PublicFace => new()
        {
            UserName = player.User.UserName,
            EquippedAvatar = player.User.EquippedAvatar,
            Premium = player.User.PremiumUntil > player.Now,
            Badges = player.EarnedBadges(BadgeType.MonsterQuests, BadgeType.BiomeQuests, BadgeType.DwarfLevel, BadgeType.SnailLevel),
        };

        /// <summary>What the player has done for all the guilds that they have been in.</summary>
        public Dictionary<BadgeType, int> GuildBadges =>
            player.EarnedBadges(BadgeType.DonationScore, BadgeType.HCDonated, BadgeType.EventXP);

        /// <param name="deed">What to measure.</param>
        /// <param name="productId">Narrows the products harvested to one kind.</param>
        public int ScoreOf(Deed deed, int? productId = null) => (int)Math.Min(Measure(player, deed, productId), int.MaxValue);

        // A badge that has no level yet would only fill the rows with noughts.
        private Dictionary<BadgeType, int> EarnedBadges(params BadgeType[] kinds) => kinds
            .Select(kind => (Badge: kind, Score: player.ScoreOf(DeedOf(kind))))
            .Where(earned => player.Config.GetBadgeLevel(earned.Badge, earned.Score) > 0)
            .ToDictionary(earned => earned.Badge, earned => earned.Score);
    }

    /// <summary>What a badge counts.</summary>
    internal static Deed DeedOf(BadgeType badge) => badge switch
    {
        BadgeType.MonsterQuests => Deed.MonsterQuests,
        BadgeType.BiomeQuests => Deed.BiomeQuests,
        BadgeType.DwarfLevel => Deed.DwarfLevels,
        BadgeType.SnailLevel => Deed.SnailLevels,
        BadgeType.DonationScore => Deed.GuildDonationScore,
        BadgeType.HCDonated => Deed.GuildPremiumDonated,
        BadgeType.EventXP => Deed.GuildEventXp,
        _ => throw new ArgumentOutOfRangeException(nameof(badge), badge, null),
    };

    /// <summary>
    /// What can be read from saved records is computed here, so it also covers what was done before
    /// anyone asked; all other deeds fall through to player.Counted. Without a productId each key
    /// is compared with itself and every product counts: harvests of 5 and 7 give 12. Harvests and
    /// store units are widened to long one by one, so that their sums cannot overflow an int.
    /// Storage levels 0 and 1 both add 0, and level 4 adds 3.
    /// </summary>
    private static long Measure(Player player, Deed deed, int? productId) => deed switch
    {
        Deed.Level => player.User.Level,
        Deed.Customers => player.User.Statistics.GetValueOrDefault(nameof(StatisticsType.customer)),
        Deed.Storms => player.User.EntityStatistics.Summerstorm,
        Deed.FieldsHarvested => player.User.EntityStatistics.FieldsHarvested,
        Deed.FieldsWatered => player.User.EntityStatistics.FieldsWatered,
        Deed.ProductsHarvested => player.User.EntityStatistics.ProductsHarvested
            .Where(product => product.Key == (productId ?? product.Key)).Sum(product => (long)product.Value),
        Deed.BlockersCleared => player.User.RemovedBlockers.Values.Sum(),
        Deed.Gardens => player.State<GardensState>().Owned.Count,
        Deed.StorageLevels => player.User.Products.Values.Sum(item => Math.Max(item.Level - 1, 0)),
        Deed.Quests => player.Config.Quests.Keys.Count(player.HasFinished),
        Deed.BiomeQuests => player.Config.Quests.Values
            .Count(quest => quest.QuestLine == QuestLineIds.BiomeQuestLineId && player.HasFinished(quest.Id)),
        Deed.ResearchLevels => player.State<ResearchState>().Products.Values.Sum(research => research.Level - GameData.FirstResearchLevel),
        Deed.StoreUnits => player.User.BoughtItems.ProductsAll.Values.Sum(units => (long)units),
        Deed.DonationLevels => player.User.Donations.Values.Sum(donation => donation.Level),
        _ => player.Counted(deed),
    };
}
