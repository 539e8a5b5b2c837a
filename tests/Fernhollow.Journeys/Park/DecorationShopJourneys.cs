/*
 * Plays the park's decoration trade: buying up to a limit and raising it, selling and completing
 * parts, and turning a booster's cards into parts. Players come from `ParkJourneys.Rich`, with
 * parts added where a journey needs them. Dialogs are closed, or awaited until closed, before the
 * next is opened, because the screens are reached through each other. The assertions then read the
 * client's pieces, balances and inventory.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Journeys.Premium;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Park;

public class DecorationShopJourneys
{
    /// <summary>
    /// Goes through the ways a purchase can fail, from missing coins to the server's refusal and
    /// the limit, before one succeeds.
    /// </summary>
    [Theory, BothLayouts]
    public void The_amount_stops_at_the_limit_which_can_be_raised_and_a_refusal_costs_nothing(bool landscape)
    {
        using var game = Play.AfterTutorial(player => ParkJourneys.Rich(player), landscape);
        game.EnterPark();

        var purchase = game.OpenPurchase("LilyPond");
        game.Click(purchase.BuyButton);
        game.AssertShows("Header_NotEnough_RainbowCoins".Translate());
        game.CloseDialog(game.Screen<UINotEnoughMoney>());
        game.CloseDialog(purchase);
        // Only the purchase call is refused, and `Restore` has to follow before the next purchase
        // or that would fail too.
        game.Network.Refuse(ApiCalls_Park.BuyDeco.Path, "park_limit_reached");
        game.Click(game.OpenPurchase("Fountain").BuyButton);
        game.DismissError();
        game.Network.Restore();
        game.CloseDialog(purchase);

        game.BuyDecoration("Fountain", amount: 99);
        // The 99 asked for are cut to the limit of 2. Reaching 2 also shows that the refused
        // purchase was not counted.
        Assert.Equal(2, game.Piece("Fountain").Stored);
        game.Click(game.OpenPurchase("Fountain").BuyButton);
        var limit = game.Screen<UIIncreaseBuyLimit>();
        game.Snapshot(nameof(UIIncreaseBuyLimit));
        var gems = game.Premium;
        game.Click(limit.Prices.HardButton);
        game.WaitUntilClosed<UIIncreaseBuyLimit>();
        // The limit has doubled from 2 to 4 with two pieces already bought, and the purchase
        // dialog shows it without being opened again.
        game.AssertShows("2 / 4", purchase);
        game.Click(purchase.BuyButton);
        game.WaitUntilClosed<UIBuyDecoration>();

        // One more fountain makes three. The premium balance was read before the limit was raised,
        // so the 4 gems cover all that was spent since.
        Assert.Equal((3, gems - 4), (game.Piece("Fountain").Stored, game.Premium));
    }

    [Theory, BothLayouts]
    public void Parts_are_sold_for_tickets_which_complete_another_decoration(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player => ParkJourneys.Rich(player).Grant(Parts(player, "Gazebo", 3), Parts(player, "Willow", 4), Parts(player, "Hedge", 7)),
            landscape);
        game.EnterPark();
        game.Click(game.ParkHud.InventoryButton);
        var inventory = game.Screen<UIDecorationInventory>();
        game.ClickText("DecorationInventory_Tab_Parts", inventory);
        game.Snapshot("UIDecorationInventory-parts");

        // The gazebo's parts are sold first, because the tickets from that sale are needed for a
        // completion further down.
        game.Click(OpenParts("Gazebo").SellButton);
        var sale = game.Screen<UIDecorationPartsSell>();
        game.Click(sale.Chooser.IncreaseButton);
        game.Snapshot(nameof(UIDecorationPartsSell));
        game.Click(sale.SellButton);
        game.WaitUntilClosed<UIDecorationParts>();

        foreach (var name in new[] { "Hedge", "Willow" })
        {
            var parts = OpenParts(name);
            game.Snapshot(nameof(UIDecorationParts));
            game.Click(parts.CompleteButton);
            var completion = game.Screen<UIDecorationPartsComplete>();
            game.Snapshot(nameof(UIDecorationPartsComplete));
            game.Click(completion.CompleteButton);
            game.WaitUntilClosed<UIDecorationParts>();
        }

        // With no tickets left and parts sold, the gazebo's dialog still opens but its button
        // cannot be clicked.
        game.Click(OpenParts("Gazebo").CompleteButton);
        Assert.False(game.CanClick(game.Screen<UIDecorationPartsComplete>().CompleteButton));
        // The hedge began with seven parts and keeps one, so completing it used six.
        Assert.Equal((1, 1, 1), (game.Piece("Willow").Stored, game.Piece("Hedge").Stored, game.Piece("Hedge").PartsHeld));
        Assert.Equal(0, game.User.Money[CurrencyIds.DecorationTickets]);

        // Scrolls to the named entry before clicking, since it may lie outside the visible part of
        // the list, and returns the dialog that the click opens.
        UIDecorationParts OpenParts(string name)
        {
            game.Click(game.ScrollUntil<DecorationEntry>(inventory.PartsList, entry => entry.Name == name));
            return game.Screen<UIDecorationParts>();
        }
    }

    [Fact]
    public void A_booster_previews_its_decorations_and_its_cards_become_parts()
    {
        using var game = Play.AfterTutorial(player => ParkJourneys.Rich(player, level: 10));
        game.OpenShop(UIPremiumShop.BoosterTab);
        game.Click(game.Entry("ParkBooster").InfoButton);
        var information = game.Screen<UIDecorationBoosterInformation>();
        Assert.Contains(game.FindAll<DecorationPreview>(information), cell => cell.Picture.Sprite?.Name == "Bench");
        game.Snapshot("UIDecorationBoosterInformation-park");
        game.CloseDialog(information);

        game.Click(game.Entry("ParkBooster").BuyButton);
        BoosterJourneys.OpenChest(game, "UIOpenBooster-park-chest");
        game.WaitUntil(() => game.Shows("OpenBooster_Close".Translate()));
        game.Snapshot("UIOpenBooster-park");

        var parts = SubModule_Park.Instance.Inventory.OrderedParts[ParkDecorationType.decoration].Values;
        // The player was given no parts, so the five stored ones are the booster's, and the
        // inventory marker has to announce them.
        Assert.Equal((5, true), (parts.Sum(part => part.AmountStored), MainUI.Instance.PuzzleNotificationMarker.Active));
        // Compares names without regard to order, because cards appear in drawing order and parts
        // in the inventory's.
        Assert.Equivalent(
            parts.Select(part => ConfigManager.Config.ParkDecoration[part.Id].Name),
            game.FindAll<BoosterCard>().Select(card => game.Find<RewardPicture>(within: card).Sprite?.Name));

        // One booster shows only a few decorations, so a card is built for each configured one
        // from the data of a card already on screen. The texts of labels that do not fit are
        // listed, so a failure names them.
        var cards = game.Add(new Node().With(
            [.. ConfigManager.Config.ParkDecoration.Keys.Select(
                id => new BoosterCard(game.Find<BoosterCard>().Card with { ProductId = id }))]));
        Assert.Empty(cards.FindAll<Label>(includeInactive: true).Where(label => label.IsCutOff).Select(label => label.Text));
    }

    private static RewardItem Parts(Player player, string name, int amount) =>
        new(RewardType.DecorationPart, ParkJourneys.IdOf(player, name), amount);
}
