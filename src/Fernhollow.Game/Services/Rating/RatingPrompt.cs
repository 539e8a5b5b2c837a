using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Services.Rating;

/// <summary>The save blob that tells whether the player has rated the game, and when they were last asked.</summary>
public sealed class SaveDataRating
{
    public const string BlobKey = "AlreadyRated";

    public bool AlreadyRated { get; set; }
    public DateTime LastTimeRated { get; set; }
}

/// <summary>Asks for a rating a little after a happy moment: as a rule once a day at most, and never after the player has rated.</summary>
public static class RatingPrompt
{
    private const int DelaySeconds = 5, OfferDelaySeconds = 1, CustomersBetweenPrompts = 10;

    /// <summary>Whether a happy moment would bring the prompt. Only the buyers of one offer are asked.</summary>
    public static bool IsDue => GameManager.User.BoughtProducts.ContainsKey(OfferIds.RatingOffer) && IsDueToday();

    private static SaveDataRating? Saved => GameManager.SaveModule.GetSavedData<SaveDataRating>(SaveDataRating.BlobKey);

    /// <summary>After a quest or a level-up.</summary>
    public static void AskSoonIfDue() => AskIf(IsDue, DelaySeconds, IsDueToday);

    /// <summary>After a sale has been counted.</summary>
    public static void AskAfterCustomer() =>
        AskIf(IsDue && GameManager.User.CustomersServed % CustomersBetweenPrompts == 0, DelaySeconds, IsDueToday);

    /// <summary>After the reward screen of a customer who brought an offer, even on a day that has had its prompt.</summary>
    public static void AskAfterOffer(string offerId) => AskIf(offerId == OfferIds.RatingOffer, OfferDelaySeconds, IsUnrated);

    private static bool IsUnrated() => Saved is not { AlreadyRated: true };

    private static bool IsDueToday() => IsUnrated() && Saved?.LastTimeRated.Date != FernDateTime.UtcNow.Date;

    private static void AskIf(bool isTheMoment, int delaySeconds, Func<bool> isDue)
    {
        if (isTheMoment && isDue())
        {
            GameManager.SaveModule.AddTimeCheck(Ask, delaySeconds, repeat: false);
        }

        void Ask() => Announcements.Instance.Add(Occasion.Due, nameof(UIRating), isDue, () => GameManager.OpenPopup<UIRating>());
    }
}
