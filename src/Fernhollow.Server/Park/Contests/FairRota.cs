/*
 * Adds each week's fairs to the calendar from a plan that gives every fair type its days. A pair
 * fair also gets a row of prizes, picked for the week, with the same id and dates as the fair.
 */
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Park.Contests;

/// <summary>Gives every week its fairs, and each pair fair its prizes.</summary>
internal sealed class FairRota : IRota
{
    private const int IdsInAWeek = 10;

    public void Expand(EventCalendar calendar)
    {
        var plan = calendar.Read<Plan>(nameof(FairRota));
        foreach (var week in calendar.Periods(EventCalendar.Week))
        {
            foreach (var (type, days) in plan.Fairs)
            {
                // Week 12 and a type of value 3 give 123. Type values must stay below 10, or ids
                // would run into the next week's.
                var id = (week.Number * IdsInAWeek) + (int)type;
                var start = week.Start + days.From;
                var end = week.Start + days.Until;
                calendar.Add(
                    nameof(FernConfigData.Fair), new DataFairHouse { Id = id, Name = $"{type}", Start = start, End = end, Type = type });
                if (type is FairHouseType.Pairs)
                {
                    // The copy made by with leaves the plan's own row unchanged for the next week
                    // that picks it.
                    calendar.Add(nameof(FernConfigData.Pairs), week.Pick(plan.PairPrizes) with { Id = id, Start = start, End = end });
                }
            }
        }
    }

    [ServerFile(nameof(FairRota))]
    private sealed record Plan(Dictionary<FairHouseType, Stretch> Fairs, DataPairs[] PairPrizes);
}
