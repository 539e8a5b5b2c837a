using Fernhollow.Model.Park;

namespace Fernhollow.Server.Park.Contests;

/// <summary>The pins that a park contest's decorations bear, each after its cooldown.</summary>
internal sealed class EventPinFeature : ServerFeature
{
    public override void Map(Routes routes) => routes.Map(ApiCalls_Park.CollectEventPin, Collect);

    /// <summary>A contest decoration whose cooldown begins now, if its contest is running.</summary>
    internal static ParkDecoration Restarted(Player player, ParkDecoration placed) =>
        CoolingFrom(player, placed with { NextPin = null }, player.Now);

    /// <summary>A contest decoration as it stands now: one that is left from an earlier contest takes part from the start.</summary>
    internal static ParkDecoration Current(Player player, ParkDecoration placed) => CoolingFrom(player, placed, since: null);

    private static ParkDecoration CoolingFrom(Player player, ParkDecoration placed, DateTime? since)
    {
        var kind = player.Config.ParkContestDecoration[placed.Decoration];
        var contest = player.Config.ActiveContest(player.Now);
        return contest?.Id != kind.ContestId ? placed with { NextPin = null }
            : placed.NextPin > contest.Start ? placed
            : placed with { NextPin = (since ?? contest.Start).AddSeconds(kind.Cooldown) };
    }

    private static ParkCollectEventPinResponseData Collect(Player player, ParkCollectPinRequestData request)
    {
        var standing = player.RequireParks().Site(request.ParkId).Layout.ContestDecorations;
        var index = standing.FindIndex(placed => placed.Id == request.DecoId);
        Refuse.If(index < 0, Errors.UnknownId);
        var due = Current(player, standing[index]).NextPin ?? throw new Refusal("Contest_Over");
        Refuse.If(player.MustWaitFor(due), "contest_pin_not_ready");

        var placed = standing[index] = Restarted(player, standing[index]);
        var kind = player.Config.ParkContestDecoration[placed.Decoration];
        player.Contests.Progress.AddPoints(kind.ContestId, kind.PointsAmount);
        return new(player.Contests.Progress.Of(kind.ContestId).Points, placed.NextPin, placed.Id);
    }
}
