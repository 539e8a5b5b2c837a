using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Hud;

// What puts a badge on a button. The screens behind the buttons take them off again.
public sealed partial class MainUI
{
    /// <summary>The tutorial itself presents the second product and the first herbs.</summary>
    private const int TutorialProduct = 2, LastTutorialHerb = 2;

    public void OnFreeOfferAvailable()
    {
        if (FeatureManager.IsUnlocked(FeatureType.PremiumShop))
        {
            PremiumNotificationMarker.Show();
        }
    }

    public void OnFreeOfferBought() => PremiumNotificationMarker.Active = false;

    public void OnPuzzleUnseen() => ShowPuzzleMarker(true);

    public void OnPuzzleSeen() => ShowPuzzleMarker(false);

    public void OnFriendNotificationReceived() => Alert(CommunityNotificationMarker);

    public void HandleProductUnlock(int productId) =>
        AlertOnce(StorageNotificationMarker, productId != TutorialProduct && IsInGardenOf(ProductSelectionType.Product));

    public void HandleHerbUnlocked(int herbId) =>
        AlertOnce(StorageNotificationMarker, herbId > LastTutorialHerb && IsInGardenOf(ProductSelectionType.Herb));

    public void HandleGardenUnlock(int gardenId) => AlertOnce(NormalNotificationMarker, true);

    public void HandleWishingWellFull() => AlertOfTown(FeatureType.Park);

    private void HandleAchievementComplete() => AlertOfTown(FeatureType.Achievements);

    private void AlertOfTown(FeatureType feature) =>
        AlertOnce(CityNotificationMarker, FeatureManager.IsUnlocked(feature) && UICity.Shown is null);

    private static bool IsInGardenOf(ProductSelectionType stock) => GardenManager.Instance.ActiveKind?.Stock == stock;

    private static void Alert(Badge marker)
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ExclamationSign);
        marker.Show();
    }

    private static void AlertOnce(Badge marker, bool isNews)
    {
        if (isNews && !marker.Active)
        {
            Alert(marker);
        }
    }

    private void HandleFeatureUnlock(FeatureType feature)
    {
        SetupButtons();

        var livesInTown = feature is not (FeatureType.Summerrain or FeatureType.PremiumShop);
        AlertOnce(CityNotificationMarker, livesInTown && FeatureManager.IsUnlocked(FeatureType.City));
    }

    private void ShowPuzzleMarker(bool shown)
    {
        if (FeatureManager.IsUnlocked(FeatureType.Park))
        {
            PuzzleNotificationMarker.Active = shown;
        }
    }
}
