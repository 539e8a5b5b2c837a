/*
 * Measures each released achievement step with ScoreOf, records when it was first reached and
 * gives its reward on request. The overview, the poll and Collect share Update, which alone writes
 * Finished, while Collect alone writes Collected. OnEarned keeps the count of coins earned, a deed
 * for which PlayerProgress has no formula and which it therefore asks of player.Counted.
 */
using Fernhollow.Server.Premium;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Community.Honours;

/// <summary>Achievements: steps are finished as the player's deeds reach them, and collected by hand.</summary>
internal sealed class AchievementFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Player.AchievementOverview, player => new AchievementOverviewResponseData(Update(player, isSent: true)));
        routes.Map(ApiCalls_Player.AchievementCollect, Collect);
    }

    /// <summary>
    /// The dictionary is dropped here, so the player learns of a finished step only by its
    /// notification, which is why isSent is false.
    /// </summary>
    public override void OnNotificationPoll(Player player) => Update(player, isSent: false);

    public override void OnEarned(Player player, int currency, long amount)
    {
        // Earnings in any other currency do not count towards this deed.
        if (currency == CurrencyIds.Money)
        {
            player.Count(Deed.CoinsEarned, amount);
        }
    }

    private static AchievementCollectResponseData Collect(Player player, AchievementCollectRequestData request)
    {
        player.Require(FeatureType.Achievements);
        // False, since the answer to a collection holds the rewards and not the overview.
        var achievement = Update(player, isSent: false).Known(request.AchievementId);
        var step = player.Config.Achievements[request.AchievementId];
        Refuse.If(achievement.Finished is null, Errors.NotAvailable);
        Refuse.If(achievement.Collected, Errors.AlreadyRewarded);

        Refuse.If(step.SpecialPassRequired is { } pass && !player.Offers.HoldsPass(pass), Errors.NotAvailable);
        player.State<Milestones>().Collected.Add(step.Id);
        var rewards = step.Rewards();
        // Items covers what Grant can hand out, and the shop offer goes its own way through
        // Offers.Give below. Its result is put into a copy of the rewards for the answer.
        player.Grant(rewards.Items());
        return new(rewards with
        {
            OfferRewards = step.RewardShopOffer is { Length: > 0 } offerId ? player.Offers.Give(offerId).Single() : null,
        });
    }

    // Finishes the steps that have been reached, and tells the player of each. A game that is starting passes over the news
    // of those that it was sent with its overview.
    private static Dictionary<int, Achievement> Update(Player player, bool isSent)
    {
        var milestones = player.State<Milestones>();
        var achievements = new Dictionary<int, Achievement>();
        foreach (var step in player.Config.Achievements.Values.Where(step => player.IsReleased(step.ReleaseFeature)))
        {
            // Parse throws on a missing or unknown name, and one such row would stop the update of
            // all steps. HonourRules therefore checks that each NeededEntity names a deed.
            var progress = player.ScoreOf(Enum.Parse<Deed>(step.NeededEntity ?? ""), step.NeededId);
            // The score is compared first, so a step enters Finished only when reached, and TryAdd
            // keeps the first time and lets the news go out once.
            if (progress >= step.NeededAmount && milestones.Finished.TryAdd(step.Id, player.Now))
            {
                player.Notify("achievement", new AchievementBaseNotification(step.Id) { Runtime = isSent });
            }

            achievements[step.Id] = new Achievement
            {
                Progress = progress,
                Finished = milestones.Finished.TryGetValue(step.Id, out var finished) ? finished : null,
                Collected = milestones.Collected.Contains(step.Id),
            };
        }

        return achievements;
    }

    private sealed class Milestones : IPlayerState
    {
        public static string Key => "achievements";

        /// <summary>
        /// Maps a step's id to the time when it was first reached. An entry is not taken back here,
        /// so a step stays finished even if its score falls later.
        /// </summary>
        public Dictionary<int, DateTime> Finished { get; init; } = [];
        public HashSet<int> Collected { get; init; } = [];
    }
}
