/*
 * Fills the calendar's contest tables from a plan, week by week. Expand picks a kind for the main
 * contest and one for the mini contest, and Dated turns each into a contest with its dates.
 * AddContest then adds the rows that hang on the main contest: points per action, garden crop,
 * decorations and rewards. All ids are computed from the week number, so the same week gets the
 * same ids each time, and stored progress still finds its contest.
 */
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Park.Contests;

/// <summary>Gives every week a contest and a mini contest, the kinds in turn.</summary>
internal sealed class ContestRota : IRota
{
    /// <summary>
    /// Week 12 has contest 121 and mini contest 122, and the rewards of 121 start at 12100. A
    /// contest can have at most 100 rewards before their ids run into the range of the next contest
    /// id.
    /// </summary>
    private const int IdsInAWeek = 10, RewardIdsInAContest = 100;

    /// <summary>
    /// Decorations that have found their contest. The first contest reached that ends after
    /// calendar.Monday takes a piece, and later ones leave it alone. The date is tested before Add,
    /// so a past contest does not use a piece up.
    /// </summary>
    private readonly HashSet<int> _handedOn = [];

    public void Expand(EventCalendar calendar)
    {
        var plan = calendar.Read<Plan>(nameof(ContestRota));
        foreach (var week in calendar.Periods(EventCalendar.Week))
        {
            if (plan.Contests is not [])
            {
                var kind = week.Pick(plan.Contests);
                // The whole-number division counts the rounds through all kinds, so a kind moves
                // on one theme each time it returns. With 3 kinds and 2 themes, week 7 gives 7 / 3
                // % 2 = 0 and week 10 gives 10 / 3 % 2 = 1. A Themes array that is present must
                // not be empty, or the remainder divides by zero.
                var theme = kind.Themes is { } themes ? themes[week.Number / plan.Contests.Length % themes.Length] : null;
                AddContest(calendar, Dated((week.Number * IdsInAWeek) + 1, kind.Type, theme?.Name, week, plan.ContestDays), kind, theme);
            }

            if (plan.MiniContests is not [])
            {
                var id = (week.Number * IdsInAWeek) + 2;
                var mini = week.Pick(plan.MiniContests);
                calendar.Add(nameof(FernConfigData.ParkContest), Dated(id, mini.Type, theme: null, week, plan.MiniContestDays));
                calendar.Add(
                    nameof(FernConfigData.MiniContestData),
                    new DataMiniContestData { Id = id, ContestId = id, RewardType = mini.Raises, BonusPercentage = mini.Percent });
            }
        }
    }

    /// <summary>
    /// Without a theme the contest is named after its type and has no TranslationString.
    /// </summary>
    private static DataParkContest Dated(int id, ParkContestType type, string? theme, Period week, Stretch days) => new()
    {
        Id = id,
        Name = theme ?? $"{type}",
        Start = week.Start + days.From,
        End = week.Start + days.Until,
        PointsIcon = $"icon_contest_{type}",
        ContestType = type,
        TranslationString = theme,
    };

    private void AddContest(EventCalendar calendar, DataParkContest contest, Kind kind, Theme? theme)
    {
        var id = contest.Id;
        calendar.Add(nameof(FernConfigData.ParkContest), contest);
        if (kind.PointsPerAction is { } points)
        {
            calendar.Add(nameof(FernConfigData.ContestData), new DataContestData { Id = id, ContestId = id, CurrencyAmount = points });
        }

        // Only a theme with a crop gives the contest a garden; ContestGardenFeature refuses
        // contests without this row.
        if (theme is { Crop: { } crop })
        {
            calendar.Add(
                nameof(FernConfigData.GardenContestData),
                new DataGardenContest { Id = id, ContestId = id, ProductName = crop, Duration = theme.GrowingSeconds });
        }

        // Players keep their decorations, so those keep their ids and are only handed on to their theme's next contest.
        foreach (var decoration in (theme?.Decorations ?? []).Where(piece => contest.End > calendar.Monday && _handedOn.Add(piece)))
        {
            calendar.Set(nameof(FernConfigData.ParkContestDecoration), decoration, nameof(DataParkDecoration.ContestId), id);
        }

        // Rewards of kind and theme are merged by points before they are numbered. Thresholds 100
        // and 300 from the kind and 200 from the theme get the indexes 0, 1 and 2 in the order
        // 100, 200, 300. A prize put in between therefore shifts the ids after it.
        foreach (var (index, prize) in (kind.Rewards ?? []).Concat(theme?.Rewards ?? []).OrderBy(prize => prize.Points).Index())
        {
            calendar.Add(nameof(FernConfigData.ParkContestRewards), new DataParkContestRewards
            {
                Id = (id * RewardIdsInAContest) + index,
                ContestId = id,
                NeededPoints = prize.Points,
                RewardType = prize.Type,
                Amount = prize.Amount,
                RewardItemId = prize.Product,
                OfferId = prize.Offer,
            });
        }
    }

    /// <param name="ContestDays">
    /// They leave some hours between one contest's aftermath and the next contest, in which the game lists the coming ones.
    /// </param>
    [ServerFile(nameof(ContestRota))]
    private sealed record Plan(Stretch ContestDays, Kind[] Contests, Stretch MiniContestDays, Mini[] MiniContests);

    /// <param name="Themes">One for each time that the kind comes round.</param>
    private sealed record Kind(ParkContestType Type, int? PointsPerAction, Prize[]? Rewards, Theme[]? Themes);

    /// <param name="Rewards">Beside those of its kind.</param>
    private sealed record Theme(string Name, string? Crop, int GrowingSeconds, int[]? Decorations, Prize[]? Rewards);

    private sealed record Prize(int Points, ParkContestRewardTyp Type, int Amount, int Product, string? Offer);

    private sealed record Mini(ParkContestType Type, MiniEventRewardType Raises, int Percent);
}
