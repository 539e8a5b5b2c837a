/*
 * Turns game events into badges on the display's buttons. Storage and garden news goes through
 * AlertOnce, which stays silent while the badge is already up. Several features share the town's
 * badge, so AlertOfTown also records each in _townNews, and the badge goes when the town is opened
 * or the last entry is removed. The badges for free offers and puzzles are switched without a
 * sound.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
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

    /// <summary>What the town's badge stands for. The badge goes with the last of it.</summary>
    private readonly HashSet<FeatureType> _townNews = [];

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

    /// <summary>
    /// Sounds for each notification, even while the badge is already up.
    /// </summary>
    public void OnFriendNotificationReceived() => Alert(CommunityNotificationMarker);

    public void HandleProductUnlock(int productId) =>
        AlertOnce(StorageNotificationMarker, productId != TutorialProduct && IsInGardenOf(ProductSelectionType.Product));

    /// <summary>
    /// Herbs 1 and 2 raise no badge; 3 is the first that can, and only while the active garden
    /// stocks herbs.
    /// </summary>
    public void HandleHerbUnlocked(int herbId) =>
        AlertOnce(StorageNotificationMarker, herbId > LastTutorialHerb && IsInGardenOf(ProductSelectionType.Herb));

    public void HandleGardenUnlock(int gardenId) => AlertOnce(NormalNotificationMarker, true);

    public void HandleWishingWellFull() => AlertOfTown(FeatureType.Park, FeatureManager.IsUnlocked(FeatureType.Park));

    /// <summary>
    /// Without an active garden the left side is null, which equals no stock, so no badge appears.
    /// </summary>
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
        // The buttons are set up for every feature, even one that brings the town no news, so that
        // the unlocked one gets its colour and action.
        SetupButtons();

        var livesInTown = feature is not (FeatureType.Summerrain or FeatureType.PremiumShop);
        AlertOfTown(feature, livesInTown && FeatureManager.IsUnlocked(FeatureType.City));
    }

    private void HandleAchievementComplete() =>
        AlertOfTown(FeatureType.Achievements, FeatureManager.IsUnlocked(FeatureType.Achievements));

    private void HandleAchievementCollect()
    {
        // While the flag still reports completed achievements, the news stays.
        if (!GameManager.SaveModule.SubModulePlayer.CompletedAchievments)
        {
            _townNews.Remove(FeatureType.Achievements);
            // This can only switch the badge off. If the park is still in the set, a lit badge
            // stays lit; a badge that is off is not brought back.
            CityNotificationMarker.Active &= _townNews.Count > 0;
        }
    }

    private void AlertOfTown(FeatureType feature, bool isNews)
    {
        // Nothing is recorded while the town is on show. Otherwise the feature is added even if
        // the badge is already lit, so that removing another one does not put the badge out too
        // early.
        if (isNews && UICity.Shown is null)
        {
            _townNews.Add(feature);
            AlertOnce(CityNotificationMarker, isNews);
        }
    }

    // The park leads to the town as well.
    private void ForgetSeenTownNews()
    {
        if (UICity.Shown is not null)
        {
            ForgetTownNews();
        }
    }

    private void ForgetTownNews()
    {
        _townNews.Clear();
        CityNotificationMarker.Active = false;
    }

    private void ShowPuzzleMarker(bool shown)
    {
        // While the park is locked the badge is left as it is, for hiding as well as showing.
        if (FeatureManager.IsUnlocked(FeatureType.Park))
        {
            PuzzleNotificationMarker.Active = shown;
        }
    }
}
