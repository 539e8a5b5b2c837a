using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Park.Contests;

/// <summary>The garden that each player has in a garden or guild contest.</summary>
/// <remarks>A refusal would cost the game a reload, so the garden stays open after the end and only stops scoring.</remarks>
internal sealed class ContestGardenFeature : ServerFeature
{
    // The client counts whole seconds, on a clock that is only nearly the server's.
    private const double ToleranceSeconds = 3;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Contest.GardenLoad, Load);
        routes.Map(ApiCalls_Contest.GardenApply, Apply);
        routes.Map(ApiCalls_Contest.SummerRain, Storm);
    }

    private static (DataParkContest Contest, DataGardenContest Crop, ContestBed Bed) Open(Player player, int contestId)
    {
        var contest = player.Config.ParkContest.Known(contestId);
        var crop = player.Config.GetContestGardenConfig(contestId);
        Refuse.If(crop is null || player.Now.AddSeconds(ToleranceSeconds) < contest.Start, Errors.NotAvailable);
        Refuse.If(player.User.Level < player.Config.ContestLevel, Errors.LevelTooLow);
        player.Contests.Gardens.TryAdd(contestId, new ContestBed { SettledUntil = player.Now });
        return (contest, crop, player.Contests.Gardens[contestId]);
    }

    private static ContestGarden Load(Player player, ContestLoadGardenRequestData request)
    {
        var (contest, kind, bed) = Open(player, request.ContestId);
        Array.ForEach(bed.Plots, plot => plot.EndRain());
        bed.SettledUntil = player.Now;

        // The game knows only the full growing time, so what watering and rain took off is told as an earlier start.
        return new(contest.Id, [.. bed.Plots.Select((plot, id) => plot.Crop is { } crop
            ? new ContestFieldData(id, crop.RipeAt.AddSeconds(-kind.Duration), crop.Watered ? FieldState.Watered : FieldState.Dry)
            : new ContestFieldData(id))]);
    }

    private static void Apply(Player player, ContestFieldBulkData batch)
    {
        var (contest, kind, bed) = Open(player, batch.ContestId);
        foreach (var (stamp, actions) in batch.Actions.OrderBy(group => group.Key))
        {
            var time = bed.SettledUntil = player.TimeOfAction(stamp, notBefore: bed.SettledUntil);
            foreach (var action in actions ?? [])
            {
                if (action is not null && bed.Plots.ElementAtOrDefault(action.FieldId) is { } plot)
                {
                    plot.AdvanceTo(time);
                    Work(plot, action.Action, time);
                }
            }
        }

        void Work(Plot plot, FieldActionType action, DateTime time)
        {
            switch (action, plot.Crop)
            {
                case (FieldActionType.plant, null):
                    plot.Crop = new Crop { PlantedAt = time, RipeAt = time.AddSeconds(kind.Duration) };
                    break;
                case (FieldActionType.water, { Watered: false } crop):
                    crop.Watered = true;
                    crop.Hasten(player.Config.WateringCut(crop.SecondsLeft(time)));
                    break;
                case (FieldActionType.harvest, { } crop) when IsRipe(plot, crop, time):
                    plot.Crop = null;
                    player.Contests.Progress.AddPoints(contest.Id, contest.RunsAt(time) ? player.Config.PointsPerAction(contest.Id) : 0);
                    break;
            }
        }
    }

    // The player can skip to the end of the rain.
    private static bool IsRipe(Plot plot, Crop crop, DateTime time)
    {
        if (crop.SecondsLeft(time) > ToleranceSeconds)
        {
            plot.EndRain();
        }

        return crop.SecondsLeft(time) <= ToleranceSeconds;
    }

    private static void Storm(Player player, ContestSummerRainRequestData request)
    {
        var (contest, _, bed) = Open(player, request.ContestId);
        Refuse.If(player.Now >= contest.End, "Contest_Over");
        player.BuyRainOn(bed.Plots, request.Currency);
    }
}

/// <summary>The fields of one contest's garden.</summary>
public sealed class ContestBed
{
    public Plot[] Plots { get; init; } = [.. Enumerable.Range(0, GardenRules.FieldCount).Select(_ => new Plot())];

    /// <summary>The time of the last action that was replayed.</summary>
    public DateTime SettledUntil { get; set; }
}
