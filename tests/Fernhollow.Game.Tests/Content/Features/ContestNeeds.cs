/*
 * Builds the names for park contests, fairs and garden contests. Contest and crop rows come from
 * several dated configurations held in Configs, not from the single Config of the base class,
 * while the fair and information texts come from enumerations.
 */
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Contests and fairs.</summary>
internal sealed class ContestNeeds : DataNeeds
{
    private const string Atlas = "ContestNotificationAtlas";

    // One calendar holds only some of the themes.
    private const int WeeksInACalendar = 8, Calendars = 3;

    /// <summary>
    /// A contest is keyed by its TranslationString, and only a null one falls back to the
    /// ContestType name.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Contests.Select(contest => contest.TranslationString ?? $"{contest.ContestType}")
            .SelectMany(name => (string[])[$"Contest_{name}", $"contest_description_{name}"]),
        .. from kind in Enum.GetNames<ParkContestType>()
           from paragraph in new[] { "upper", "middle", "lower" }
           select $"ParkContest_Information_{paragraph}_{kind}",
        .. Enum.GetNames<FairHouseType>().Select(fair => $"Fair_{fair}"),
        $"contest_description_{FairHouseType.Pairs}",
    ];

    protected override IEnumerable<string> Sprites =>
    [
        .. Contests.SelectMany(contest => (string[])[$"{Elements}/{contest.PointsIcon}", $"{Atlas}/icon_event_{contest.ContestType}"]),
        .. Enum.GetNames<FairHouseType>().Select(fair => $"{Atlas}/icon_fair_{fair.ToLowerInvariant()}"),
        .. Configs.SelectMany(config => config.GardenContestData.Values).Select(crop => crop.ProductName).SelectMany(crop => (string[])
            [$"ProductAtlas/Icon_{crop}", .. Enumerable.Range(1, 3).Select(stage => $"Garden_Contest/{crop}_0{stage}")]),
    ];

    private IEnumerable<DataParkContest> Contests => Configs.SelectMany(config => config.ParkContest.Values);

    /// <summary>
    /// Reads the configuration at 0, 56 and 112 days after the host's start time. The list is built
    /// on first use, when Data is already set, and then serves both overrides.
    /// </summary>
    private List<Model.Core.Config.FernConfigData> Configs => field ??=
        [.. Enumerable.Range(0, Calendars).Select(next => Data.On(TestHost.StartTime.UtcDateTime.AddDays(7 * WeeksInACalendar * next)).Config)];
}
