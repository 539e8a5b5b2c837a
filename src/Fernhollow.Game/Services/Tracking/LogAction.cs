using Fernhollow.Foundation.Statistics;

namespace Fernhollow.Game.Services.Tracking;

/// <summary>The part of the game that an entry of the statistics belongs to. It is sent by name.</summary>
public enum LogAction
{
    Customer_Complete, Customer_Dismiss, Customer_Request, Customer_Complete_Analyze, Customer_Dismiss_Analyze, MajorCustomer,
    Garden, GardenHelper, Summerrain, Storage_Upgrade, Storage_Upgrade_Drop, Storage_Upgrade_AnimalDrop,
    Storage_Upgrade_Herb, Storage_Upgrade_Medicine, PremiumDwarf, Snailproduction,
    Donation, Store, Market, Contract,
    Quest, Tutorial, FeatureUnlock, User, Friend,
    Research_Upgrade, Relationship, Guild, Park,
    Shop, DailyLogin, AbsenceBonus, FreeOffer, Videos,
}

/// <summary>What the player did there. It is sent by name.</summary>
public enum LogTarget
{
    Add, Bank, Buy, Change, Collected, Complete, DailyLoginBonusNormal, DailyLoginBonusVideo, GardenHelper, GardenHelper_Remove,
    GardenHelper_Remove_All, GardenHelper_Skip, Skip, Upgrade, Use,
    Accept, Revoke,
    Extend, Merge, Sell, IncreaseBuyLimit, Visit, VisitCollect, VisitCollectAll,
}

/// <summary>The item of an entry that is about no thing in particular.</summary>
public enum LogItem { Default }

/// <summary>Writes entries of the statistics in this game's words.</summary>
public static class GameLogging
{
    extension(LoggingHandler handler)
    {
        public void Log(
            int value, int currencyValue, int currencyId, LogAction action, LogTarget target, string item = nameof(LogItem.Default)) =>
            handler.Log(value, currencyValue, currencyId, $"{action}", $"{target}", item);

        /// <summary>For a target that comes from the data, such as a feature or a product.</summary>
        public void Log(
            int value, int currencyValue, int currencyId, LogAction action, string target, string item = nameof(LogItem.Default)) =>
            handler.Log(value, currencyValue, currencyId, $"{action}", target, item);
    }
}
