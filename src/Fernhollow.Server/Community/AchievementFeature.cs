/*
 * Serves the list of achievement steps and gives out the reward of a finished one. Nothing is
 * counted here: Update compares each released step with counters in the user record, stamps newly
 * reached steps in the stored Milestones and returns the resulting picture. The overview request,
 * the notification poll and Collect all go through Update, so whichever comes first finishes a
 * step. Collect bases its refusals on that fresh picture before it marks the step and pays.
 */
using Fernhollow.Model.Community.Config;
using Fernhollow.Server.Premium;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Community;

/// <summary>Achievements, whose progress is read from the counters that other rules keep in the user record.</summary>
internal sealed class AchievementFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Player.AchievementOverview, player => new AchievementOverviewResponseData(Update(player)));
        routes.Map(ApiCalls_Player.AchievementCollect, Collect);
    }

    public override void OnNotificationPoll(Player player) => Update(player);

    private static AchievementCollectResponseData Collect(Player player, AchievementCollectRequestData request)
    {
        // Updating first lets a step be collected in the very request that finds it reached. Known
        // searches only the released steps that Update returned, so the plain index into the
        // config on the next line finds its row.
        var achievement = Update(player).Known(request.AchievementId);
        var step = player.Config.Achievements[request.AchievementId];
        Refuse.If(achievement.Finished is null, Errors.NotAvailable);
        Refuse.If(achievement.Collected, Errors.AlreadyRewarded);

        Refuse.If(step.SpecialPassRequired is { } pass && !player.Offers.HoldsPass(pass), Errors.NotAvailable);
        // The mark is set only once every refusal has been passed. The next request for this step
        // sees it through Update and is told AlreadyRewarded.
        player.State<Milestones>().Collected.Add(step.Id);
        if (step is { RewardCurrency: { } currency, RewardCurrencyAmount: { } amount })
        {
            player.Wallet.Add(currency, amount);
        }

        if (step.RewardExperience is { } experience)
        {
            player.AddExperience(experience);
        }

        // The currency and experience fields only report what was given above, while the shop
        // offer is handed out here, as the answer is built. Single throws unless Give yields
        // exactly one result.
        return new(new AchievementRewards
        {
            AchievementGroup = step.AchievementGroup,
            RewardCurrency = step.RewardCurrency,
            RewardCurrencyAmount = step.RewardCurrencyAmount,
            RewardExperience = step.RewardExperience,
            RewardShopOffer = step.RewardShopOffer,
            OfferRewards = step.RewardShopOffer is { Length: > 0 } offerId ? player.Offers.Give(offerId).Single() : null,
        });
    }

    // Finishes the steps that have been reached, and tells the player of each.
    private static Dictionary<int, Achievement> Update(Player player)
    {
        var milestones = player.State<Milestones>();
        var achievements = new Dictionary<int, Achievement>();
        foreach (var step in player.Config.Achievements.Values.Where(step => player.IsReleased(step.ReleaseFeature)))
        {
            var progress = Progress(player.User, step);
            // TryAdd runs only for a reached step and succeeds only the first time. If 10 are
            // needed and two polls in a row find 12, the first stamps the time and notifies, and
            // the second does neither.
            if (progress >= step.NeededAmount && milestones.Finished.TryAdd(step.Id, player.Now))
            {
                player.Notify("achievement", new AchievementBaseNotification(step.Id) { Runtime = true });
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

    /// <summary>
    /// For the two statistics the entity's name is itself the key to look up. Without a NeededId
    /// the filter compares each key with itself, so all products count: harvests of 5 and 7 give
    /// 12. An unknown or missing entity gives 0.
    /// </summary>
    private static int Progress(User user, DataAchievement step) => step.NeededEntity switch
    {
        "level" => user.Level,
        nameof(StatisticsType.customer) or nameof(StatisticsType.summerstorm) => user.Statistics.GetValueOrDefault(step.NeededEntity),
        "fieldsHarvested" => user.EntityStatistics.FieldsHarvested,
        "fieldsWatered" => user.EntityStatistics.FieldsWatered,
        "productsHarvested" => user.EntityStatistics.ProductsHarvested
            .Where(product => product.Key == (step.NeededId ?? product.Key))
            .Sum(product => product.Value),
        _ => 0,
    };

    private sealed class Milestones : IPlayerState
    {
        public static string Key => "achievements";

        public Dictionary<int, DateTime> Finished { get; init; } = [];
        public HashSet<int> Collected { get; init; } = [];
    }
}
