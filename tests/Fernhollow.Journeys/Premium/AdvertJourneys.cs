using System.Net;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Game.Premium.Shop;

namespace Fernhollow.Journeys.Premium;

public class AdvertJourneys
{
    [Theory, BothLayouts]
    public void A_sale_shows_its_picture_and_leads_to_the_bonus(bool landscape)
    {
        using var game = InASale(level: 5, TimeSpan.FromHours(30), landscape);
        var screen = game.Screen<UIFullscreenPopUp>();
        Assert.NotNull(screen.Data.Texture);
        game.Snapshot("UIFullscreenPopUp");

        game.ClickText("Fullscreen_shop", screen);

        game.Screen<UIPremiumShop>();
        game.AssertShows("+35%");
        Assert.False(game.IsOpen<UIFullscreenPopUp>());
    }

    [Fact]
    public void Without_its_picture_a_sale_is_still_announced_until_it_ends()
    {
        using var game = InASale(level: 5, TimeSpan.FromMinutes(1), before: game => game.Network.Answer("pages/sales", HttpStatusCode.NotFound));
        Assert.Null(game.Screen<UIFullscreenPopUp>().Data.Texture);

        game.Wait(TimeSpan.FromMinutes(1));

        Assert.False(game.IsOpen<UIFullscreenPopUp>());
    }

    [Fact]
    public void A_beginner_is_spared_the_sale()
    {
        using var game = InASale(level: 4, TimeSpan.FromHours(30));
        Assert.False(game.IsOpen<UIFullscreenPopUp>());
    }

    private static Play InASale(int level, TimeSpan left, bool landscape = true, Action<Play>? before = null)
    {
        var game = Play.AfterTutorial(player => player.User.Level = level, landscape);
        before?.Invoke(game);
        game.Restart(away: GameManager.PaymentService.PaymentEvents.First().End - Time.UtcNow - left);
        game.Wait(5);
        return game;
    }
}
