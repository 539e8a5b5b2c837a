/*
 * Sends wandering dwarfs and critters onto the screen by hand and checks when one may appear, what
 * it pays or sells, and where none may walk. Both journeys go through Send, whose null result
 * means that the manager let nobody out, and they assert on that null as much as on the figures
 * that do appear.
 */
using Fernhollow.Game.Dwarves.Wanderers;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Journeys.Dwarves;

public sealed class WandererJourneys
{
    /// <summary>
    /// The player is one collection short of the day's limit. The first coin dwarf leaves
    /// unclicked, so a second can still come and pay 25; after that the limit is reached and Send
    /// yields null.
    /// </summary>
    [Theory, BothLayouts]
    public void Coin_dwarfs_pay_up_to_the_days_limit_and_one_who_leaves_uncollected_does_not_count(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
                (player.User.MinigameCollected, player.User.MinigameFirstCollect) = (player.Config.MiniGameMaxCollect - 1, player.Now),
            landscape);
        var coins = game.Coins;
        var missed = Send("Coin");
        Assert.Null(Send("Coin"));
        Array.ForEach(["Bug", "Cicada", "Hedgehog"], critter =>
        {
            game.Wait(landscape ? 1.2 : 0.8);
            Assert.NotNull(Send(critter));
        });
        game.Wait(0.5);
        game.Snapshot("Wanderers");
        // The uncollected dwarf has to be gone first, because no second coin dwarf is let out
        // while he is about.
        game.WaitUntil(() => !missed.Exists());

        var dwarf = Assert.IsType<RandomDwarf>(Send("Coin"));
        game.Wait(1.5);
        game.ClickAndSettle(dwarf.Button);
        game.AssertShows("+ 25");
        game.WaitUntil(() => !dwarf.Exists());
        Assert.Equal((coins + 25, null), (game.Coins, Send("Coin")));
    }

    [Fact]
    public void A_dwarf_with_a_sign_sells_his_offer_and_nobody_walks_in_the_town()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.User.Level = 5;
            player.Wallet.Add(CurrencyIds.Premium, 100);
        });
        var gems = game.Premium;
        var dwarf = Assert.IsType<RandomPremiumDwarf>(Send("Base"));
        Assert.Null(Send("Base"));
        game.Wait(2);
        game.Snapshot("Wanderers-offer");
        game.Click(dwarf.Button);
        var offer = game.Screen<UIDwarfPremiumOfferTrigger>();
        game.Snapshot($"{nameof(UIDwarfPremiumOfferTrigger)}-wanderer");
        game.ClickAndSettle(game.Find<CurrencyButton>(within: offer));
        Assert.Equal(gems - 15, game.Premium);

        game.Restart();
        // This critter is out before the town is entered, so the check covers both cases: one
        // already walking disappears, and a new one is refused.
        var critter = Send("Bug");
        game.EnterTown();
        Assert.Equal((false, null), (critter.Exists(), Send("Bug")));
    }

    /// <summary>
    /// Single throws when no kind, or more than one, has the skin. A misspelt name therefore fails
    /// the journey instead of passing for a refused dwarf.
    /// </summary>
    private static CharacterAnimation? Send(string skin) =>
        RandomDwarfManager.Instance.SpawnDwarf(SpawnObject.All.Single(kind => kind.SkinName == skin));
}
