/*
 * Turns a short plan into dated guild contests and checks the tables that the boards are built
 * from. Expand reads the plan file and adds one contest to the calendar for each period. Check
 * follows the references in the configuration, where contests name maps, maps name fields, and
 * fields name products, drops or currencies.
 */
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Guild;

/// <summary>The boards that take turns, and what their points pay.</summary>
[ServerFile(FileName)]
internal sealed record BoardPlan(int DaysOn, int DaysOff, int[] Maps, List<GuildContestRewardTier> Tiers)
{
    public const string FileName = "GuildContestPlan";
}

/// <summary>Dates the guild contests, and checks their boards.</summary>
internal sealed class BoardData : IRota, IDataRules
{
    public void Expand(EventCalendar calendar)
    {
        var plan = calendar.Read<BoardPlan>(BoardPlan.FileName);
        // A period covers the contest and the pause after it: with 5 days on and 2 off, one begins
        // every 7 days and ends after 5.
        foreach (var period in calendar.Periods(plan.DaysOn + plan.DaysOff))
        {
            calendar.Add(nameof(FernConfigData.GuildContests), new DataGuildContests
            {
                Id = period.Number,
                Start = period.Start,
                End = period.Start.AddDays(plan.DaysOn),
                MapId = period.Pick(plan.Maps),
            });
        }
    }

    public void Check(DataCheck check, FernConfigData config)
    {
        Rows(config.GuildContests).Names(config.GuildContestMap, contest => contest.MapId);
        Rows(config.GuildContestFields)
            .Names(config.Products, field => field.FieldType is GuildContestFieldType.Product or GuildContestFieldType.Drops
                ? field.ProductId
                : null)
            .Names(config.DropTypes, field => field.FieldType is GuildContestFieldType.Drops ? field.DropType : null)
            .Names(config.Currencies, field => field.FieldType is GuildContestFieldType.Money ? (int)field.Currency : null)
            .Each(field => field.IsBooster() || field.MaxAmount > 0, "it needs nothing");
        // An UnlockChain entry maps a field to the fields that open it. Taking the larger of both
        // positions tests the two against the length at once: on a board of 7, a path from 4 to 7
        // fails, as the last position is 6.
        Rows(config.GuildContestMap)
            .NamesAll(config.GuildContestFields, map => map.Fields)
            .Each(map => map.HCUnlocks.Length == map.HCUnlockAmounts.Length, "its lists differ in length")
            .Each(
                map => map.UnlockChain.All(path => path.Value.All(from =>
                    Math.Max(from, path.Key) < map.Fields.Length && BoardRules.DirectionOf(from, path.Key) is not null)),
                "a path joins fields that do not touch");
    }
}
