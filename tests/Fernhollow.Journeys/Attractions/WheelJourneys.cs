/*
 * Plays the wheel of fortune: earning turns, stopping on the right prize, and surviving a refused
 * or interrupted spin. The server's WheelState holds the credits and the next prize, so a test can
 * fix the outcome before it spins. SpinAndAccept turns the wheel and hands over to Accept, which
 * compares the needle with the reward window and returns the prize's id. Reopen closes the wheel
 * and visits it again, to bring up a prize that was not accepted. WheelBooks lists the spins of
 * client and server in the same words.
 */
using Fernhollow.Game.Attractions.Wheel;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Journeys.Services;
using Fernhollow.Model.Attractions;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Attractions;

public class WheelJourneys
{
    private static SubModule_WheelOfFortune Module => SubModule_WheelOfFortune.Instance;

    [Theory, BothLayouts]
    public void The_free_spin_and_a_video_each_give_a_turn_and_the_next_day_gives_new_ones(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 13, landscape);
        var screen = game.Visit<UIWheelOfFortune>(FeatureType.WheelOfFortune);
        // The player starts without turns, so both spins counted below come from the two buttons.
        Assert.False(screen.SpinButton.Interactable);

        game.Click(screen.FreeSpinButton);
        game.Click(screen.AdSpinButton);
        game.WatchVideo();
        game.Wait(1);
        // One free turn and one video give two spins; the free one is used up and one video is
        // left.
        Assert.Equal((2, 0, 1), (Module.Spins, Module.FreeSpinsLeft, Module.VideoSpinsLeft));
        game.Snapshot(nameof(UIWheelOfFortune));
        SpinAndAccept(game, screen);

        game.Wait(TimeSpan.FromHours(15));
        // The screen stayed open over the change of day, so the button must free itself without a
        // new visit.
        Assert.True(screen.FreeSpinButton.Interactable);
    }

    [Fact]
    public void The_needle_stops_on_every_prize_that_is_paid()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 30);
        // One prize of each item type is enough, as the type decides how it is shown and paid.
        // ToList settles the list before the loop begins to restart the game.
        foreach (var prize in ConfigManager.Config.WheelofFortune.Values.DistinctBy(prize => prize.ItemType).ToList())
        {
            // NextItem fixes the first prize, and two credits allow a second spin on the prize
            // that follows it.
            game.Restart(player => (player.State<WheelState>().Credits, player.State<WheelState>().NextItem) = (2, prize.Id));
            var screen = game.Visit<UIWheelOfFortune>(FeatureType.WheelOfFortune);
            Assert.Distinct(screen.Wheel.Prizes);
            Assert.Equal(prize.Id, SpinAndAccept(game, screen));
            // Must be read before spinning, since the spin replaces it with the prize after.
            var next = Module.NextItem;
            Assert.Equal(next, SpinAndAccept(game, screen));
        }
    }

    [Fact]
    public void A_failed_spin_wins_nothing_and_one_cut_short_by_closing_is_shown_later()
    {
        // Three credits: one for a good spin, one that the refused spin must not use up, and one
        // for the spin that is cut short, so that a single one remains.
        using var game = Play.AfterTutorial(player => (player.User.Level, player.State<WheelState>().Credits) = (13, 3));
        var screen = game.Visit<UIWheelOfFortune>(FeatureType.WheelOfFortune);
        SpinAndAccept(game, screen);
        game.WaitUntil(() => screen.SpinButton.Interactable);
        game.AllowErrors("not_available");
        game.Network.Refuse(ApiCalls_WheelOfFortune.Collect_Item.Path, "not_available");

        game.Click(screen.SpinButton);
        game.DismissError();
        Reopen(game, screen);
        // Neither a prize nor a loss: the refused spin leaves the two credits that were there.
        Assert.Equal((false, 2), (game.IsOpen<UIRewardPopup>(), Module.Spins));

        game.Network.Restore();
        game.Click(screen.SpinButton);
        // Closes the wheel while it is turning; the prize must then be waiting on the next visit.
        Reopen(game, screen);

        // A prize whose screen is dropped must not lock the wheel for good.
        GameManager.PopUpModule.DestroyPopup(game.Screen<UIRewardPopup>());
        Reopen(game, screen);
        // The prize whose window was destroyed is offered again and taken once, after which the
        // button must come free.
        Accept(game, screen);
        game.WaitUntil(() => screen.SpinButton.Interactable);
        Assert.Equal(1, Module.Spins);
    }

    private static void Reopen(Play game, UIWheelOfFortune screen)
    {
        game.Click("Close", screen);
        game.WaitUntilClosed<UIWheelOfFortune>();
        // Names no screen to expect, as a reward may be waiting on top of the wheel.
        game.Visit(FeatureType.WheelOfFortune);
        game.Wait(1);
    }

    /// <returns>The prize under the needle.</returns>
    private static int? SpinAndAccept(Play game, UIWheelOfFortune screen)
    {
        // Interactable alone is not enough, for a window may still cover the button.
        game.WaitUntil(() => screen.SpinButton.Interactable && game.CanClick(screen.SpinButton));
        game.Click(screen.SpinButton);
        game.WaitUntil(game.IsOpen<UIRewardPopup>);
        return Accept(game, screen);
    }

    private static int? Accept(Play game, UIWheelOfFortune screen)
    {
        // The wheel goes on showing what its window tells, however long that is read.
        var prize = screen.Wheel.PrizeUnderNeedle;
        game.Wait(5);
        Assert.Equal(prize, screen.Wheel.PrizeUnderNeedle);
        // The window must hold exactly one reward, the one under the needle. An Offer is excepted
        // from the comparison.
        Assert.True(prize?.ItemType is RewardType.Offer || game.Screen<UIRewardPopup>().Data.RewardData.Single().Equals(prize?.RewardData));
        game.ClickText("wheeloffortune_acceptitem", game.Screen<UIRewardPopup>());
        game.WaitUntilClosed<UIRewardPopup>();
        return prize?.Id;
    }
}

/// <summary>The spins that a player holds, once the wheel is open to them.</summary>
internal sealed class WheelBooks : IBooks
{
    /// <summary>
    /// The spins are left out while NextItem is 0 or none are held, and the server's side keeps the
    /// same rule, so that the lists agree.
    /// </summary>
    public IEnumerable<string> OnClient(Play game) =>
        SubModule_WheelOfFortune.Instance is { NextItem: not 0, Spins: not 0 and var spins } ? [$"spins: {spins}"] : [];

    public IEnumerable<string> OnServer(Player player) =>
        player.State<WheelState>() is { NextItem: not 0, Credits: not 0 and var spins } ? [$"spins: {spins}"] : [];
}
