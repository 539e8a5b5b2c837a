/*
 * Ties the rankings screen to its feature in the town and opens it on the experience ranking,
 * whatever button data it is given.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Highscores;

/// <summary>The town's way to the rankings.</summary>
public sealed class HighscoreDoor() : CityDoor<UIHighscores>(new(FeatureType.Highscores, "Highscore", 4170, 1560))
{
    public override void Open(CityButtonData building) => UIHighscores.OpenHighscores(HighscoreType.Experience);
}
