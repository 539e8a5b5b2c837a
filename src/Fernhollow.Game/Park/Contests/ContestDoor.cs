/*
 * Opens the contest overview only if a contest is shown or one in the config has yet to start;
 * otherwise the building says that there is none. An uncollected reward makes it count as news and
 * highlights it.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The contest pavilion, which bounces while a reward waits.</summary>
public sealed class ContestDoor() : CityDoor<UIContestOverview>(new(FeatureType.ParkContests, "Contests", 3720, 4110))
{
    public override bool HasNews => ContestManager.HasUncollectedContestReward();

    public override bool IsHighlighted => HasNews;

    public override void Open(CityButtonData building)
    {
        if (ContestManager.GetShownContest() is not null
            || ConfigManager.Config.ParkContest.Values.Any(next => next.Start > FernDateTime.UtcNow))
        {
            base.Open(building);
        }
        else
        {
            building.Say("no_activecontest".Translate());
        }
    }
}
