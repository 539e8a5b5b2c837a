/*
 * Runs the rating dialog. A star calls Choose, which keeps the rating and redraws the dialog, and
 * Rate acts on it. The answer goes into the save blob that RatingPrompt consults before it asks
 * again.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Rating;

/// <summary>Asks for one to five stars, and leads a content player to the store page and any other to the feedback page.</summary>
public sealed partial class UIRating : Screen
{
    private const int FewestStarsForStore = 4;

    private int _actualRating;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _declineButton.Clicked.Add(OnClickClose);
        _declineButton.Sounds(SoundName.ButtonClose);
        _rateButton.Clicked.Add(Rate);
        foreach (var (index, star) in _stars.Index())
        {
            // The index counts from zero and ratings from one, so the first star gives 1 and the
            // fifth 5.
            star.SetButton(() => Choose(index + 1));
        }

        // Starts without a rating, which keeps the rate button disabled until a star is chosen.
        Choose(0);
    }

    /// <summary>
    /// Stores the time on opening, so that closing the dialog without an answer still counts as
    /// today's prompt.
    /// </summary>
    protected override void OnOpened() => Store(rated: false);

    private static void Store(bool rated) => GameManager.SaveModule.SetSaveData(
        SaveDataRating.BlobKey, new SaveDataRating { AlreadyRated = rated, LastTimeRated = FernDateTime.UtcNow });

    /// <summary>
    /// A rating of 3 shows figures 0 to 2, gives stars 0 to 2 the value 2 and disables stars 3 and
    /// 4. With 0 the stars are all disabled, but Math.Max keeps the first figure on show.
    /// </summary>
    private void Choose(int rating)
    {
        _actualRating = rating;
        _rateButton.Interactable = rating > 0;
        _text.Text = $"Description_Rating_{rating}Star".Translate();
        foreach (var (index, star) in _stars.Index())
        {
            _npcs[index].Active = index < Math.Max(rating, 1);
            if (index < rating)
            {
                star.EnableStar(rating - 1);
            }
            else
            {
                star.DisableStar();
            }
        }
    }

    private void Rate()
    {
        // Three stars lead to the feedback page and four to the store.
        WebPages.Open(_actualRating < FewestStarsForStore ? Pages.Feedback : Pages.Store);
        Store(rated: true);
        OnClickClose();
    }
}
