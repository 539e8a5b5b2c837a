/*
 * Runs chains of favours, where a chain is the rows that share a minimum level. Start picks the
 * next chain and sets its end and pause; Collect takes the need, grants the reward and moves on to
 * the next favour; both answer with Overview. They go through Current, which yields nothing once
 * the chain's end has passed, so expiry needs no step of its own. Needs for offers, waits and
 * videos are answered from the same FavourState, and Ask restarts what counts for them with each
 * favour.
 */
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Services;
using Fernhollow.Server.Premium;
using Fernhollow.Server.Quests;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Dwarves;

/// <summary>Where a player stands with the dwarven favours.</summary>
public sealed class FavourState : IPlayerState
{
    public static string Key => "favours";

    /// <summary>The favour to do now; null while no chain runs.</summary>
    public int? CurrentId { get; set; }

    /// <summary>When it became the current one; its wait and its purchase count from then.</summary>
    public DateTime Since { get; set; }

    /// <summary>
    /// Set by the video call while the current favour asks for one, and cleared as the next favour
    /// is asked.
    /// </summary>
    public bool IsVideoWatched { get; set; }

    /// <summary>The end of the running chain.</summary>
    public DateTime End { get; set; }

    /// <summary>
    /// Counted from the chain's end at first, then from the moment of completion if the chain is
    /// finished in time.
    /// </summary>
    public DateTime PausedUntil { get; set; }

    /// <summary>The chains finished in this round; after the last the round begins anew.</summary>
    public List<int> DoneMinLevels { get; init; } = [];
}

/// <summary>Chains of favours, done one by one against the clock. A chain that runs out is offered again after its pause.</summary>
internal sealed class FavourFeature : ServerFeature, IOwner
{
    private const string NotRunning = "no_favour_running";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_DwarvenFavour.GetOverview, Overview);
        routes.Map(ApiCalls_DwarvenFavour.StartFavour, Start);
        routes.Map(ApiCalls_DwarvenFavour.CollectFavour, Collect);
        routes.MapVideo(VideoAdType.dwarvenFavour, (player, _) =>
        {
            Refuse.Unless(Current(player) is { NeededVideo: true }, Errors.NotAvailable);
            player.State<FavourState>().IsVideoWatched = true;
        });
    }

    public void Claim(Owners owners)
    {
        owners.Need(NeededType.Offer, (player, _) => HasBoughtOffer(player) ? 1 : 0);
        // A wait is met in full or not at all. With no wait running the end is null, and a
        // comparison with null is false, so the answer is 0.
        owners.Need(NeededType.WaitTime, (player, need) => player.HasReached(EndOfWait(player)) ? need.Amount : 0);
        owners.Need(NeededType.VideoAd, (player, _) => player.State<FavourState>().IsVideoWatched ? 1 : 0);

        // The offers that wandering dwarfs carry, and those that favours ask for.
        owners.Category(ShopCategory.DwarfOffer);
    }

    public override void Repair(Player player)
    {
        var state = player.State<FavourState>();
        // A favour that has left the tables becomes null, which stops the chain; the pause set at
        // its start still holds.
        state.CurrentId = player.Config.GetFavourById(state.CurrentId)?.Id;
    }

    private static DwarvenFavourResponseData Overview(Player player)
    {
        var state = player.State<FavourState>();
        var overview = new DwarvenFavourResponseData { DoneMinLevels = [.. state.DoneMinLevels] };
        if (Current(player) is not { } favour)
        {
            return overview with { MinLevel = NextChain(player), Cooldown = state.PausedUntil > player.Now ? state.PausedUntil : null };
        }

        return overview with
        {
            MinLevel = favour.MinLevel,
            CurrentId = favour.Id,
            End = state.End,
            Cooldown = EndOfWait(player),
            AsyncRequirementsDone = HasBoughtOffer(player),
        };
    }

    private static DwarvenFavourResponseData Start(Player player)
    {
        player.Require(FeatureType.DwarvenFavour);
        var state = player.State<FavourState>();
        var first = player.Config.GetAllFavoursByMinLevel(NextChain(player)).FirstOrDefault();
        Refuse.If(first is null || Current(player) is not null, Errors.NotAvailable);
        Refuse.Unless(player.HasReached(state.PausedUntil), Errors.NotReadyYet);
        Refuse.If(player.User.Level < first.MinLevel, Errors.LevelTooLow);

        state.End = player.Now.AddHours(first.DurationHours ?? 0);
        // The pause is fixed now in case the chain runs out: with 24 hours to run and 12 of pause,
        // the next start is possible after 36.
        state.PausedUntil = state.End.AddHours(first.CooldownHours ?? 0);
        Ask(player, first);
        return Overview(player);
    }

    private static DwarvenFavourResponseData Collect(Player player)
    {
        var favour = Current(player) ?? throw new Refusal(NotRunning);
        if (favour.Need() is { } need)
        {
            // An amount of 0 still asks for one.
            Refuse.If(player.Held(need) < Math.Max(need.Amount, 1), "favour_not_fulfilled");
            Owners.All.Take(player, need);
        }

        player.Grant(favour.Reward() is { } reward ? [reward] : []);
        player.Count(Deed.Favours);
        var next = player.Config.FavourAfter(favour);
        // After the last favour this is null, which leaves no current favour though the chain's
        // end may still lie ahead.
        Ask(player, next);
        if (next is null)
        {
            FinishChain(player, favour.MinLevel);
        }

        return Overview(player);
    }

    private static void FinishChain(Player player, int minLevel)
    {
        var state = player.State<FavourState>();
        state.PausedUntil = player.Now.AddHours(player.Config.GetAllFavoursByMinLevel(minLevel)[0].CooldownHours ?? 0);
        state.DoneMinLevels.Add(minLevel);
        // With chains at levels 5 and 10, finishing 10 after 5 empties the list, and 5 is offered
        // again.
        if (player.Config.DwarvenFavour.Values.All(favour => state.DoneMinLevels.Contains(favour.MinLevel)))
        {
            state.DoneMinLevels.Clear();
        }
    }

    private static void Ask(Player player, DataDwarvenFavour? favour)
    {
        var state = player.State<FavourState>();
        state.CurrentId = favour?.Id;
        state.Since = player.Now;
        state.IsVideoWatched = false;
    }

    private static DataDwarvenFavour? Current(Player player)
    {
        var state = player.State<FavourState>();
        return player.Now < state.End ? player.Config.GetFavourById(state.CurrentId) : null;
    }

    /// <summary>
    /// False sorts before true, so the lowest level not yet done wins: of 5, 10 and 20 with 5 done
    /// it is 10. A chain that ran out was not added to the list and so comes up again. The result
    /// is null if the table is empty.
    /// </summary>
    private static int? NextChain(Player player) => player.Config.DwarvenFavour.Values
        .Select(favour => (int?)favour.MinLevel).MinBy(level => (player.State<FavourState>().DoneMinLevels.Contains(level ?? 0), level));

    private static DateTime? EndOfWait(Player player) =>
        Current(player)?.Need() is { Type: NeededType.WaitTime } wait ? player.State<FavourState>().Since.AddHours(wait.Amount) : null;

    /// <summary>
    /// A purchase made before the favour became the current one does not count.
    /// </summary>
    private static bool HasBoughtOffer(Player player) =>
        Current(player)?.NeededOffer is { } offer && player.Offers[offer].LastBuy >= player.State<FavourState>().Since;
}
