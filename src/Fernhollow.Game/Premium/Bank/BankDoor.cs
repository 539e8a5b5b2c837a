using Fernhollow.Game.Community.City;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Bank;

/// <summary>The bank's building in the town.</summary>
public sealed class BankDoor() : CityDoor<UIBank>(new(FeatureType.Bank, "Bank", 4000, 2380));
