using Fernhollow.Game.Community.City;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Trade.Store;

/// <summary>The store's building in the town.</summary>
public sealed class StoreDoor() : CityDoor<UIStore>(new(FeatureType.Shop, "Shop", 2500, 2380));
