using Fernhollow.Game.Community.City;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>The professor's laboratory.</summary>
public sealed class ResearchDoor() : CityDoor<UIResearch>(new(FeatureType.Research, "Research", 1720, 2250));
