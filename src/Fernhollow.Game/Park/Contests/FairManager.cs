using Fernhollow.Game.Attractions.Pairs;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.OfferCalendar;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The fairs, each of which opens one attraction for a while.</summary>
public static class FairManager
{
    /// <summary>The running fair and the coming ones, the earliest first.</summary>
    public static List<DataFairHouse> Coming =>
        [.. ConfigManager.Config.Fair.Values.Where(fair => fair.End > FernDateTime.UtcNow).OrderBy(fair => fair.Start)];

    public static DataFairHouse? GetActiveFair() => Coming.Find(fair => fair.Start < FernDateTime.UtcNow);

    /// <summary>Players are told of the pair game from when they can open it until the guild has more for them to do.</summary>
    public static bool IsWorthAnnouncing(DataFairHouse fair) => fair.Type is FairHouseType.Pairs && fair.End > FernDateTime.UtcNow
        && FeatureManager.IsUnlocked(FeatureType.PairGame)
        && GameManager.User.Level < ConfigManager.Config.GetDataFeatureUnlock(FeatureType.Guild)?.NeededLevel;
}

/// <summary>The fair building: the running fair's attraction, or else the list of coming fairs.</summary>
public sealed class FairHouseDoor() : CityDoor<UIFairHouse>(new(FeatureType.FairHouse, "FairHouse", 2230, 4110))
{
    public override void Open(CityButtonData building)
    {
        var hasAttraction = FeatureManager.IsUnlocked(FeatureType.PairGame) || FeatureManager.IsUnlocked(FeatureType.OfferCalendar);
        switch (FairManager.GetActiveFair()?.Type)
        {
            case var _ when !hasAttraction || FairManager.Coming is []:
                building.Say("no_activecontest".Translate());
                break;
            case FairHouseType.Pairs:
                GameManager.OpenPopup<UIPairGame>();
                break;
            case FairHouseType.Calendar when PaymentManager.Instance.Initialized:
                GameManager.OpenPopup<UIOfferCalender>();
                break;
            case FairHouseType.Calendar:
                building.Say("payment_not_initialized".Translate());
                break;
            default:
                base.Open(building);
                break;
        }
    }
}
