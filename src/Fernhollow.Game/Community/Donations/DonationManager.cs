using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Community.Donations;

/// <summary>What the donation screens open on.</summary>
public sealed record DonationPopupData : IPopupData
{
    public FeatureType Feature { get; init; }

    public int ProductId { get; init; } = 1;

    public int? DropType { get; init; }
}

/// <summary>Knows which features still wait for donations, offers them unwanted products, and unlocks those that are paid for.</summary>
public sealed class DonationManager : SaveLoadManager<DonationManager>
{
    /// <summary>The targets that are not complete, in the order of the configuration.</summary>
    public OrderedDictionary<FeatureType, DataDonation> DonationData { get; } = [];

    private static FernConfigData Config => ConfigManager.Config;

    public static bool IsReleased(DataDonation target) => Releases.IsOut(target.ReleaseFeature);

    public static bool HasPrerequisite(FeatureType feature) => CityDoor.Of(feature).MissingForDonation is null;

    public static Donation ProgressOf(DataDonation target) => GameManager.User.Donations.GetValueOrDefault(target.Id) ?? new Donation();

    /// <summary>The level that is being filled or, counted from that, a later one; null beyond the last.</summary>
    public static DataDonationLevel? NextLevelOf(DataDonation target, int later = 0) =>
        Config.DonationLevels[target.Feature].GetValueOrDefault(ProgressOf(target).Level + 1 + later);

    public static string LevelReason(int level) => $"{"Donation_Locked_By_Level".Translate()} {level}";

    /// <summary>The buildings that start to collect at a level, to be shown among its rewards. They are not for booking.</summary>
    public static List<RewardData> Announcements(int level) =>
    [
        .. from target in Config.Donation.Values
           where IsReleased(target) && Config.DonationLevels[target.Feature][1].UnlockLevel == level
           select new RewardData(RewardType.FeatureUnlock, (int)target.Feature, 0, Config.Icons[target.Icon].IconSprite),
    ];

    /// <summary>Offers to donate a product that must leave the storage or, if nobody takes donations, to throw it away.</summary>
    public static void OpenDonation(int productId, int? dropType = null)
    {
        if (!Instance.IsDonationAvailable())
        {
            OpenDelete(productId, dropType);
            return;
        }

        // The one that has come furthest, or else the first.
        var target = Instance.DonationData.Values.Where(target => IsOpen(target.Feature)).MaxBy(target => ProgressOf(target).Amount)!;
        GameManager.OpenPopup<UIProductDonationInfo>(
            new DonationPopupData { Feature = target.Feature, ProductId = productId, DropType = dropType });
    }

    public static void OpenDelete(int productId, int? dropType) =>
        GameManager.OpenPopup<UIDeleteProducts>(new StoreDetailPopupData { ProductId = productId, DropType = dropType });

    public bool IsDonationAvailable() => DonationData.Keys.Any(IsOpen);

    public override void Initialize()
    {
        foreach (var target in Config.Donation.Values)
        {
            if (!IsReleased(target) || NextLevelOf(target) is not null)
            {
                DonationData.Add(target.Feature, target);
            }
            else if (!FeatureManager.IsUnlocked(target.Feature))
            {
                GameManager.SaveModule.AddTimeCheck(() => FeatureManager.Instance.AddFeatureUnlock(target.Feature), 1, repeat: false);
            }
        }

        GameManager.SaveModule.OnDonationComplete += HandleDonationComplete;
        GameManager.SaveModule.OnDonationLevelUp += HandleDonationLevelUp;
    }

    private static bool IsOpen(FeatureType feature) =>
        HasPrerequisite(feature) && GameManager.User.Level >= Config.DonationLevels[feature][1].UnlockLevel;

    private static void HandleDonationLevelUp(int donationId, int level) =>
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.Donation, $"LevelUp-{level}", $"{Config.Donation[donationId].Feature}");

    private void HandleDonationComplete(int donationId)
    {
        var feature = Config.Donation[donationId].Feature;
        DonationData.Remove(feature);
        FeatureManager.Instance.AddFeatureUnlock(feature);
        FlyingTextService.Instance.SpawnFlyingTextCongratulations("Unlock_Feature_Congratulations_Header".Translate());
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.Donation, LogTarget.Complete, $"{feature}");
    }
}
