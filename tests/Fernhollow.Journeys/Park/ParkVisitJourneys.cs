/*
 * Plays visits between friends and follows the rainbow coins to both sides: the visitor's balance,
 * the host's balance and the host's notification. Friends are ProtocolClients that call the server
 * directly, while the player under test clicks through a real game. Befriend sets up a friend with
 * a furnished park, Visit goes there and PickUp collects coins one by one. Balances are taken
 * before the visits and compared at the end, so that a coin lost or paid twice shows up in the
 * sum.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Hud;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Community;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park;
using Fernhollow.Server.Tests.Protocol;

namespace Fernhollow.Journeys.Park;

public class ParkVisitJourneys
{
    /// <summary>
    /// The coins one visitor can collect in one park in a day; the expected sums are built from it.
    /// </summary>
    private const int Limit = 5;

    private static ParkVisitUI Display => ParkStage.Instance.MainUi.VisitUi;

    /// <summary>
    /// Covers two days: all of Bob's coins and two of Cleo's on the first, one more of Cleo's on
    /// the second.
    /// </summary>
    [Theory, BothLayouts]
    public void A_friends_coins_are_found_once_a_day_and_those_left_behind_stay_in_their_park(bool landscape)
    {
        using var game = Play.AfterTutorial(player => ParkJourneys.Rich(player), landscape);
        var (bob, cleo) = (Befriend(game, "Bob", look: 0), Befriend(game, "Cleo", look: 3));
        var (mine, bobs) = (Rainbow(game.User), Rainbow(bob.User));

        Visit(game, "Bob");
        game.Snapshot("Park-visit", ParkStage.Instance.View);
        game.ClickCell(6, 6);
        Assert.False(game.IsOpen<UIParkSelection>());
        // The count is taken once, before the first coin is picked up, so the shrinking collection
        // does not shorten the loop.
        PickUp(game, game.ParkShown.RainbowCoins.Count());
        game.AssertShows("VisitFriend_AllCollected".Translate());
        // The balance follows the clicks with a delay, so it is awaited and not asserted at once.
        game.WaitUntil(() => Rainbow(game.User) == mine + Limit);
        game.Snapshot("Park-visit-done", ParkStage.Instance.View);
        // The host is told once of all five coins, not once for each.
        Assert.Equal(Limit, bob.Poll<ShowcaseBaseNotification>(ParkRules.VisitNotification).Single().Amount);
        Assert.Equal(bobs + Limit, Rainbow(bob.User));

        game.Click(Display.NextFriendButton);
        game.WaitUntil(() => game.Shows("Cleo", Display));
        game.WaitForPark();
        PickUp(game, 2);
        Visit(game, "Bob", Display.FriendsButton);
        // Five from Bob and two from Cleo. The second visit to Bob adds nothing, as his coins of
        // the day are gone.
        Assert.Equal((mine + Limit + 2, false), (Rainbow(game.User), Display.NextFriendButton.Active));
        Assert.Empty(game.FindAll<VisitRainbowCoin>());

        game.Click(Display.GardenSelectionButton);
        game.Click(game.Find<GardenEntry>(row => row.GardenId == GardenRules.FirstGarden).ChangeGardenButton);
        game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay && !ParkStage.Instance.Active);

        // At midnight there are new coins, also for a window that was left open.
        Assert.True(SubModule_Relationship.Instance.AllCollected());
        // Long enough to pass midnight from the time at which the game stands.
        game.Wait(TimeSpan.FromHours(14));
        // With no park visited yet on the new day the figure is 2, one for each friend.
        Assert.Equal(2, SubModule_Relationship.Instance.GetCollectedAmount());

        // A coin in hand when the window closes is not lost.
        Visit(game, "Cleo");
        PickUp(game, 1);
        // Restarts straight after the click, while the coin may not yet have been reported.
        game.Restart();
        Assert.Equal(mine + Limit + 3, Rainbow(game.User));
        // Cleo has not polled since the first day, so 2 and 1 coins arrive summed in one
        // notification.
        Assert.Equal(3, cleo.Poll<ShowcaseBaseNotification>(ParkRules.VisitNotification).Single().Amount);
    }

    /// <summary>
    /// Here the player is mostly the host: Bob and Cleo collect in the player's park through the
    /// protocol, and the player then makes one round.
    /// </summary>
    [Fact]
    public void A_visitors_coins_reach_the_host_once_however_the_game_ends_and_one_round_visits_everybody()
    {
        using var game = Play.AfterTutorial(player => ParkJourneys.Rich(player));
        var (bob, cleo) = (Befriend(game, "Bob", look: 1), Befriend(game, "Cleo", look: 2));
        var (coins, gems) = (Rainbow(game.User), game.Premium);
        // One coin above the limit is refused, and does not use up Bob's visit of the day.
        Assert.Equal("invalid_amount", bob.Refused(ApiCalls_Park.VisitCollect, new(game.User.Id, Limit + 1)));
        Assert.Equal("park_not_a_friend", bob.Refused(ApiCalls_Park.Visit, new(cleo.Id)));

        // The game dies between the poll and its receipt.
        bob.Call(ApiCalls_Park.VisitCollect, new(game.User.Id, 3));
        Assert.Equal("park_already_collected", bob.Refused(ApiCalls_Park.VisitCollect, new(game.User.Id, 1)));
        game.WaitUntil(() => Rainbow(game.User) == coins + 3, seconds: 40);
        Assert.Equal(2, SubModule_Relationship.Instance.GetCollectedAmount());
        // Killed, not closed, so the game has no chance to tidy up; the three coins must still be
        // counted just once at the end.
        game.Kill();
        game.Start();
        // A round costs 5 premium, which Cleo has to own first; the same price is taken from the
        // player below.
        cleo.Arrange(player => player.Wallet.Add(CurrencyIds.Premium, 5));
        cleo.Call(ApiCalls_Park.VisitCollectAll);
        Assert.Equal(0, cleo.Call(ApiCalls_Park.VisitCollectAll).AmountCollected);
        game.WaitForPoll();
        Assert.True(MainUI.Instance.CommunityNotificationMarker.Active);

        game.Click(MainUI.Instance.CommunityButton);
        game.Click(game.Screen<UIFriends>().VisitAllButton);
        game.WaitUntil(() => SubModule_Relationship.Instance.AllCollected());

        // 3 from Bob's visit, 5 from Cleo's round, and 5 each from the player's own round to both:
        // 18 in all.
        Assert.Equal((coins + 3 + (3 * Limit), gems - 5), (Rainbow(game.User), game.Premium));
    }

    /// <summary>
    /// Visits six neighbours, one coin each, and then lets a day go by to see the visits back.
    /// </summary>
    [Fact]
    public void Each_neighbour_has_a_park_of_their_own_and_one_visits_back_daily()
    {
        using var game = Play.AfterTutorial(player => ParkJourneys.Rich(player), neighbours: true);
        game.WaitForPoll();
        var (coins, parks) = (Rainbow(game.User), new HashSet<float>());
        var neighbours = game.OnServer(player =>
        {
            var all = player.Session.Players.Search("-Bot", player, 6).ToList();
            // Existing ties are cut for the whole list before new ones are made. ToList has fixed
            // the list, so the changes cannot alter who is in it.
            all.ForEach(neighbour => neighbour.PartFrom(player));
            all.ForEach(neighbour => MakeFriends(neighbour, player));
            return all.ConvertAll(neighbour => neighbour.User.UserName);
        });

        foreach (var name in neighbours)
        {
            // The first visit starts from the main display; after that a friend's park is shown,
            // which has its own button for the list.
            Visit(game, name, ParkManager.Instance.FriendParkActive ? Display.FriendsButton : null);
            parks.Add(ParkManager.Instance.ActualPark!.Popularity);
            Assert.InRange(game.ParkShown.Decorations.Count(), 12, 60);
            PickUp(game, 1);
        }

        game.WaitForPoll();
        // The set keeps equal values once, so six entries mean six different popularities.
        Assert.Equal(6, parks.Count);
        game.Restart(away: TimeSpan.FromDays(1));
        game.WaitForPoll();
        // Six coins picked up, and two visits back of five each, one for either day.
        Assert.Equal(coins + 6 + (2 * Limit), Rainbow(game.User));
    }

    private static long Rainbow(User user) => user.Money[CurrencyIds.RainbowCoins];

    /// <summary>
    /// The request has to exist before it can be accepted, so the order matters.
    /// </summary>
    private static void MakeFriends(Player asker, Player other)
    {
        asker.AskFriendship(other);
        other.AnswerFriendship(asker, accept: true);
    }

    [Fact]
    public void A_round_that_starts_in_a_friends_park_takes_the_coins_there_along_and_each_scores_once()
    {
        using var game = Play.AfterTutorial(player => player.JoinContest(), data: ContestVerbs.Only(ParkContestType.friendship));
        Befriend(game, "Bob", look: 0);
        Befriend(game, "Cleo", look: 3);
        var coins = Rainbow(game.User);
        game.ReadEventNews();
        Visit(game, "Bob");
        PickUp(game, 2);
        game.Click(Display.FriendsButton);
        game.Click(game.Screen<UIFriends>().VisitAllButton);
        game.WaitUntil(() => SubModule_Relationship.Instance.AllCollected());
        game.Wait(5);

        // Five coins from each of two parks make 10, at two points each 20. Were the two coins
        // picked up by hand counted again in the round, it would be 12.
        Assert.Equal((2 * Limit, 2 * 2 * Limit), (Rainbow(game.User) - coins, game.ContestPoints));
        Assert.Empty(game.ParkShown.RainbowCoins);
    }

    /// <summary>
    /// The look is an index into the ready-made parks, and furnishing happens on the server before
    /// anyone visits.
    /// </summary>
    private static ProtocolClient Befriend(Play game, string name, int look)
    {
        var friend = game.Friend(name, FeatureType.Park);
        friend.Arrange(player => player.Data.Read<ParkLooks>(ParkLooks.FileName)[look].Furnish(player));
        return friend;
    }

    private static void Visit(Play game, string name, Button? friendsButton = null)
    {
        game.Click(friendsButton ?? MainUI.Instance.CommunityButton);
        var list = game.Screen<UIFriends>();
        game.Settle();
        game.ActOn(name, list.Users, "Button_VisitFriend");
        // Going from friend to friend, a world may already be there, so WaitForPark alone could
        // accept the old park; the name on the display is awaited first.
        game.WaitUntil(() => game.Shows(name, Display));
        game.WaitForPark();
    }

    private static void PickUp(Play game, int coins)
    {
        for (var coin = 0; coin < coins; coin++)
        {
            game.Click(Display.FindCoinButton);
            // Takes the coin nearest to the middle of the world's coordinates. At least as many
            // coins must be left as are asked for, or there is nothing to click.
            game.Click(game.ParkShown.RainbowCoins.MinBy(each => each.WorldPosition.Length())!);
        }
    }
}
