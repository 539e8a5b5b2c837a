/*
 * Checks when the rating prompt appears and where the chosen stars lead. Each step triggers a
 * moment of RatingPrompt through Prompts, with restarts in between to change the day or the stored
 * player.
 */
using Fernhollow.Game.Services.Rating;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Premium;

namespace Fernhollow.Journeys.Services;

public sealed class RatingJourneys
{
    [Theory]
    [InlineData(true, 4, "/pages/store")]
    [InlineData(false, 3, "/pages/feedback")]
    public void The_prompt_comes_once_a_day_until_the_player_has_rated(bool landscape, int stars, string page)
    {
        using var game = Play.AfterTutorial(player => player.User.Statistics["customer"] = 10, landscape);
        Assert.False(Prompts(game, RatingPrompt.AskSoonIfDue));
        Assert.False(Prompts(game, RatingPrompt.AskAfterCustomer));

        // Ten customers alone were not enough; with the rating offer bought on the server, the
        // same moment now prompts.
        game.OnServer(player => player.User.BoughtProducts[OfferIds.RatingOffer] = new BoughtProduct { Count = 1 });
        game.Restart();
        Assert.True(Prompts(game, RatingPrompt.AskAfterCustomer));
        game.ClickText("Button_Rating_Decline");
        Assert.False(Prompts(game, RatingPrompt.AskAfterCustomer));
        // Declining silences the customer moment for the day, but not the one after an offer.
        Assert.True(Prompts(game, () => RatingPrompt.AskAfterOffer(OfferIds.RatingOffer)));

        game.Restart(away: TimeSpan.FromDays(1));
        Assert.True(Prompts(game, RatingPrompt.AskAfterCustomer));
        game.Click(game.FindAll<RatingStar>()[4]);
        game.Wait(1);
        game.Snapshot(nameof(UIRating));
        // The index is one below the number of stars, and this click replaces the five chosen
        // before: four lead to the store, three to the feedback page.
        game.Click(game.FindAll<RatingStar>()[stars - 1]);
        game.ClickText("Description_Rating_Rate");
        Assert.Equal(page, Assert.Single(game.Platform.OpenedUrls).AbsolutePath);

        game.Restart(away: TimeSpan.FromDays(1));
        Assert.False(Prompts(game, RatingPrompt.AskAfterCustomer));
        Assert.False(Prompts(game, () => RatingPrompt.AskAfterOffer(OfferIds.RatingOffer)));
    }

    private static bool Prompts(Play game, Action moment)
    {
        moment();
        game.Wait(7);
        return game.IsOpen<UIRating>();
    }
}
