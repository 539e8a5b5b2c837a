using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Quests;

/// <summary>A few short quests for every day, drawn from those that suit the player's level and plants.</summary>
internal sealed class DailyQuestFeature : ServerFeature
{
    private const int QuestsPerDay = 3;

    /// <summary>The day's quests come from this many of the best paid, so that they grow with the player.</summary>
    private const int PoolSize = 6;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_DailyQuest.QuestOverview, Overview);
        routes.Map(ApiCalls_DailyQuest.QuestComplete, Complete);
    }

    // Only this call replaces the quests. A game that runs past midnight does not ask again, and can still hand in those it shows.
    private static DailyQuestResponseData Overview(Player player)
    {
        var book = player.Quests;
        if (book.Daily.Exists(daily => daily.ValidUntil > player.Today))
        {
            book.Daily = book.Daily.ConvertAll(daily => daily with { Seen = true });
        }
        else
        {
            book.Daily = player.MayUse(FeatureType.DailyQuest) ? Draw(player) : [];
        }

        return new([.. book.Daily]);
    }

    private static List<DailyQuest> Draw(Player player)
    {
        var today = player.Today;
        var pool = Distinct(player.Config.DailyQuests.Values
                .Where(quest => Suits(player, quest))
                .OrderByDescending(quest => quest.RewardCurrenciesAmount.Sum()))
            .Take(PoolSize)
            .ToArray();
        player.Random.Shuffle(pool);
        return [.. pool.Take(QuestsPerDay).Select(quest => new DailyQuest
        {
            Id = FormattableString.Invariant($"{today:yyyyMMdd}-{quest.Id}"),
            QuestId = quest.Id,
            ValidUntil = today.AddDays(1),
        })];
    }

    // No two ask for the same crop, or both for customers: only the first of them counts.
    private static IEnumerable<DataDailyQuest> Distinct(IEnumerable<DataDailyQuest> quests)
    {
        var wanted = new HashSet<(NeededType, int)>();
        foreach (var quest in quests)
        {
            var needs = quest.Needs().ConvertAll(need => (need.Type, need.Id));
            if (!wanted.Overlaps(needs))
            {
                wanted.UnionWith(needs);
                yield return quest;
            }
        }
    }

    private static bool Suits(Player player, DataDailyQuest quest) =>
        player.IsReleased(quest.ReleaseFeature) && !(player.User.Level < quest.MinLevel) && quest.Products.All(player.MayGrow);

    private static DailyQuestIdResponseData Complete(Player player, DailyQuestIdResponseData request)
    {
        var daily = player.Quests.Daily.Find(daily => daily.Id == request.QuestId);
        Refuse.If(daily is null or { Completed: true }, QuestFeature.NotActive);
        var quest = player.Config.DailyQuests.Known(daily.QuestId);
        player.Take(quest.Needs(), daily);
        daily.Finish();
        player.Count(Deed.DailyQuests);
        player.Grant(quest.Rewards(player.Config));
        return request;
    }
}
