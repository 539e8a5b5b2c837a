/*
 * Plays contracts from both ends: the player works through the screens while a friend calls the
 * server directly. What the friend does reaches the open game by a poll or a restart, so the order
 * of those calls matters. The tests cover contracts sent, contracts received, the way there from a
 * chat, and the lesson. The expected coins and stock build on Trader and Units from MarketVerbs.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Trade;
using static Fernhollow.Journeys.Trade.MarketVerbs;
using static Fernhollow.Model.Trade.ApiCalls_Contract;

namespace Fernhollow.Journeys.Trade;

public sealed class ContractJourneys
{
    private const int Price = 17;

    [Theory, BothLayouts]
    public void Sent_contracts_are_withdrawn_declined_and_paid(bool landscape)
    {
        using var game = Play.AfterTutorial(Trader, landscape);
        var (bob, coins) = (game.TradingFriend("Bob"), game.Coins);
        var screen = game.OpenContracts(UIContract.NewTab);
        game.Click(screen.SearchUserButton);
        game.PickPlayer("Bob");
        game.WaitUntil(() => game.CanClick(screen.SearchUserButton));
        foreach (var amount in (int[])[5, 10, 20])
        {
            // A send brings the list of sent contracts to the front, so the tab with the form must
            // be chosen anew each time. The partner picked above stays for all three.
            game.ChooseTab(screen.TabSystem, UIContract.NewTab);
            game.FillIn(screen.Form, Tomato, amount, Price);
            game.Snapshot("UIContract-new");
            game.Click(screen.Form.Send);
            game.Settle();
        }

        game.Snapshot("UIContract-sent");
        game.Click(screen.Sent.Rows[0].RejectButton);
        game.Agree();
        game.AssertShows("2 / 5", screen);

        // The contract for 5 was withdrawn before Bob polled, so just 10 and 20 are news to him.
        var news = bob.Poll<ContractBaseNotification>("contract").FindAll(entry => entry.Name == Contract.New);
        Assert.Equal([(10, game.User.Id), (20, game.User.Id)], news.Select(entry => (entry.Amount, entry.PartnerId!)));
        bob.Call(ConfirmContract, new("decline", news[0].ContractId!));
        bob.Call(ConfirmContract, new("accept", news[1].ContractId!));
        game.CompareBooks();

        // One layout learns of Bob's answers by a poll with the screen open, the other by loading
        // the game anew.
        if (landscape)
        {
            game.WaitForPoll();
            game.AssertShows("0 / 5", screen);
        }
        else
        {
            game.Restart();
            game.AssertShows("0 / 5", game.OpenContracts(UIContract.SentTab));
        }

        // The 4, 8 and 17 coins fit a twentieth of 85, 170 and 340, rounded down, one for each
        // contract sent; withdrawing or declining does not bring them back. The accepted 20 units
        // earn 340 coins, so the player gains 311, while the other 15 units are in stock again.
        Assert.Equal((coins - 4 - 8 - 17 + (20 * Price), Units - 20), (game.Coins, game.Stock(Tomato)));
    }

    [Theory, BothLayouts]
    public void Received_contracts_come_and_go_under_the_players_eyes(bool landscape)
    {
        using var game = Play.AfterTutorial(Trader, landscape);
        var (bob, coins) = (game.TradingFriend("WWWWWWWWWWWWWWW"), game.Coins);
        bob.Arrange(player => player.Stock.Add(Tomato, 100));
        var screen = game.OpenContracts(UIContract.ReceivedTab);
        // The rows follow the order of these calls, so ids[2] belongs to the contract for 1 unit
        // in Rows[2].
        var ids = Array.ConvertAll([30, 21, 1], amount => bob.Call(AddContract, new(game.User.Id, amount, Price, Tomato)).ContractId);
        game.WaitForPoll();
        Assert.Equal(3, screen.Received.Rows.Count);
        game.Snapshot("UIContract-received");

        // Withdrawn while the player thinks about it.
        game.Click(screen.Received.Rows[2].RejectButton);
        bob.Call(RevokeContract, new(ids[2]));
        game.Click(game.Screen<UISimplePopup>().AcceptButton);
        game.DismissError();
        Assert.False(game.IsOpen<UISimplePopup>());
        game.WaitForPoll();

        // Despite its name, the button opens a question in which a received contract can be
        // accepted as well as declined.
        game.Click(screen.Received.Rows[0].RejectButton);
        game.Agree();
        Assert.Equal((coins - (30 * Price), Units + 30), (game.Coins, game.Stock(Tomato)));

        // One unit more than there is room for.
        game.Click(Assert.Single(screen.Received.Rows).RejectButton);
        var question = game.Screen<UISimplePopup>();
        game.AssertShows($"21 × Tomato for {21 * Price} coins", question);
        game.Click(question.AcceptButton);
        // The 50 units from the start, the 30 just accepted and these 21 would make 101. The
        // question therefore stays open after the click, with its accept button disabled, until
        // the player declines.
        Assert.False(question.AcceptButton.Interactable);
        game.Wait(0.5);
        game.Snapshot("UIContract-answer");
        game.Decline();
        Assert.Empty(screen.Received.Rows);
        Assert.Equal(21, bob.Call(GetContracts).ProductsToReturn[Tomato]);
    }

    [Fact]
    public void The_chat_leads_to_a_received_contract_and_to_a_new_one()
    {
        using var game = Play.AfterTutorial(Trader);
        var bob = game.TradingFriend("Bob");
        bob.Call(AddContract, new(game.User.Id, 3, Price, Tomato));
        game.WaitForPoll();
        game.ActOn("Bob", game.OpenFriends(UIFriends.FriendsTab).Users, "Button_ToMessage");
        var chat = game.Chat();
        game.Click(game.Find<ChatEntry>(row => row.AttachmentButton.Active).AttachmentButton);
        var screen = game.Screen<UIContract>();
        game.Settle();
        game.Click(Assert.Single(screen.Received.Rows).RejectButton);
        game.Agree();
        game.CloseDialog(screen);
        game.AssertShows("contract_accept".Translate(), chat);

        game.Click(chat.ContractButton);
        // No partner is picked here, as the chat has already made Bob the partner. The click on
        // Send goes through the screen found earlier, so both ways in must lead to the same
        // instance.
        game.FillIn(game.Screen<UIContract>().Form, Tomato, amount: 2, Price);
        game.Click(screen.Form.Send);
        game.Settle();
        Assert.Equal(bob.Id, Assert.Single(bob.Call(GetContracts).Contracts).PartnerId);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_lesson_ends_with_or_without_a_friend(bool hasFriend)
    {
        using var game = Play.AfterTutorial(player =>
        {
            Trader(player);
            player.KnowAllLessons(but: [TutorialStep.Contracts]);
        });
        var bob = hasFriend ? game.TradingFriend("Bob") : null;
        var screen = game.Visit<UIContract>(FeatureType.Contracts);
        game.HearDialog("Tutorial_Contract_12_01");
        game.FollowFinger();
        game.HearDialog("Tutorial_Contract_12_02");
        game.PickGoods(Tomato);
        game.FollowFinger();
        // Without a friend the lesson takes its other line and goes on with no partner, so both
        // ids compared below are null.
        game.HearDialog(hasFriend ? "Tutorial_Contract_12_03_a" : "Tutorial_Contract_12_03_b");
        if (hasFriend)
        {
            game.PickPlayer("Bob");
        }

        game.HearDialog("Tutorial_Contract_12_04");
        Assert.Equal((Tomato, bob?.Id), (ContractManager.Instance.ActualProduct.Id, ContractManager.Instance.Partner?.Id));
        game.CloseDialog(screen);
    }
}
