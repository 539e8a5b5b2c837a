using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Services.Rating;

/// <summary>The save blob that tells whether the player has rated the game, and when they were last asked.</summary>
public sealed class SaveDataRating
{
    public const string BlobKey = "AlreadyRated";

    public bool AlreadyRated { get; set; }
    public DateTime LastTimeRated { get; set; }
}

/// <summary>Asks for a rating after a happy moment: only buyers of one offer, at most once a day, until they have rated.</summary>
public static class RatingPrompt
{
    public const string QualifyingOffer = "5f578b7cc1b1fb4f4706bb9b";

    private const int DelaySeconds = 5;

    public static bool IsDue => GameManager.User.BoughtProducts.ContainsKey(QualifyingOffer)
        && (GameManager.SaveModule.GetSavedData<SaveDataRating>(SaveDataRating.BlobKey) is not { } rating
            || (!rating.AlreadyRated && rating.LastTimeRated.Date != FernDateTime.UtcNow.Date));

    public static void AskSoonIfDue()
    {
        if (IsDue)
        {
            GameManager.SaveModule.AddTimeCheck(Ask, DelaySeconds, repeat: false);
        }
    }

    private static void Ask()
    {
        // TODO(services): if it IsDue still (a quest and its level-up both ask), GameManager.OpenPopup<UIRating>().
    }
}
