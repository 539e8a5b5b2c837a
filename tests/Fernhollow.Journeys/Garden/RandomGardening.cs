/*
 * Plays a weighted random mix of garden moves until the statistics count 3,000 field actions, and
 * checks that client and server still agree. The moves lie in a deck from which the loop draws;
 * after each one it collects level-ups, then requires that no popup is open and that the session
 * has not been replaced, unless the move was Restart. A move that finds no suitable field does
 * nothing, so the number of moves exceeds what the fields record. CompareFields looks at the
 * garden on show and therefore runs before each change of garden and once at the end.
 */
using Fernhollow.Engine.Drawing;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;

namespace Fernhollow.Journeys.Garden;

/// <summary>Gardens at random. The fixture compares the books at every restart and at the end.</summary>
[Long, Untold]
public sealed class RandomGardening(ITestOutputHelper output)
{
    private const int FieldActions = 3000, LastProduct = 6, Home = 2000, Annex = 2001;

    /// <summary>
    /// The test replaces this with a seeded generator before the first move. The moves must draw
    /// from it and from no other source, or a failing seed could not be played again.
    /// </summary>
    private Random _chance = new();

    [Theory]
    [InlineData(3)]
    public void Thousands_of_actions_leave_client_and_server_agreed(int seed)
    {
        _chance = new Random(seed);
        using var game = Play.AfterTutorial(player =>
        {
            player.User.Level = 10;
            player.User.BoostFields = 8;
            player.Wallet.Add(CurrencyIds.Money, 50_000_000);
            player.Wallet.Add(CurrencyIds.Premium, 100_000);
            player.Wallet.Add(CurrencyIds.RainbowCoins, 50_000_000);
            player.AddGarden(Annex);
            Enumerable.Range(1, LastProduct).ToList().ForEach(id => player.Stock.Add(id, 40));
        });
        game.OnServer(player => player.Unlock(FeatureType.Summerrain));
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        (int Weight, Action<Play> Do)[] moves =
        [
            (50, Stroke), (8, _ => FieldManager.ChangeSelectedProduct(Product())), (8, RemoveBlocker), (3, SpreadAphids), (6, MakeRoom),
            (12, play => play.Step(TimeSpan.FromSeconds(_chance.Next(1, 150)))), (2, Rain), (1, Boost), (2, SwitchGarden),
            (2, play => play.Minimise(TimeSpan.FromSeconds(_chance.Next(1, 800)))), (1, Restart), (3, Skip), (1, ClearAll), (1, Protect),
        ];
        // Each move is repeated as often as its weight says. The weights add up to 100, so they
        // read as percentages: Stroke fills 50 of the 100 places and Restart one.
        var deck = moves.SelectMany(move => Enumerable.Repeat(move.Do, move.Weight)).ToArray();

        var count = 0;
        for (; Done() < FieldActions; count++)
        {
            // Held from before the move, because a reload puts another GameManager in its place
            // and the comparison below would otherwise have nothing to compare with.
            var session = GameManager.Instance;
            var move = deck[_chance.Next(deck.Length)];
            move(game);
            CollectLevel(game);
            Assert.Empty(GameManager.PopUpModule.ActivePopups);
            // Delegates are equal when target and method are equal, so this recognises Restart
            // although the deck holds another delegate object. Wrapping Restart in a lambda in the
            // list of moves would break the comparison.
            Assert.True(move == Restart || session == GameManager.Instance && !session.IsReloading, "A reload was forced.");
        }

        CompareFields(game);
        // The first load belongs to the start of the game and is no restart.
        var restarts = game.Network.Calls.Count(path => path == "api/user/load") - 1;
        output.WriteLine($"{count} moves, {Done()} field actions, {restarts} restarts, level {game.User.Level}");

        static int Done() =>
            GameManager.Instance.Statistics.Where(counter => counter.Key.StartsWith("Fields")).Sum(counter => counter.Value);
    }

    private static void CollectLevel(Play game)
    {
        // One move can bring more than one level, and a screen left open would fail the check for
        // popups that follows.
        while (game.IsOpen<UILevelUp>())
        {
            game.ClickText("Button_LevelUp", game.Screen<UILevelUp>());
            game.WaitUntilClosed<UILevelUp>();
        }
    }

    private static void CompareFields(Play game)
    {
        // The client gathers its actions in batches, so what is still pending has to reach the
        // server before the two sides can be compared.
        game.SendBatch();
        var id = GardenManager.Instance.ActualGardenId;
        var server = game.OnServer(player => player.Garden(id).Plots.Select(plot => plot.Crop?.ProductId ?? -1).ToList());
        Assert.Equal(server, game.Fields.Select(each => each.GetPlantedProduct()));
        // A blocker that is being cleared counts as gone on both sides: the server has set
        // RemovedAt, and the client reports IsEventClearing.
        Assert.Equal(game.OnServer(player => player.Garden(id).Plots.Select(plot => plot.Blocker is { RemovedAt: null }).ToList()),
            game.Fields.Select(each => !each.IsFree && !each.IsEventClearing));

        // What has just been planted is still on its way into the ground.
        game.Wait(1);
        var shown = Pictures(game);
        // Drawing every field afresh must change nothing. A difference means that some move
        // altered a field's state without updating its picture.
        Array.ForEach([.. game.Fields], each => each.RefreshFieldVisuals());
        Assert.Equal(Pictures(game), shown);

        var hud = game.ShownTexts(MainUI.Instance);
        Assert.All([CurrencyIds.Money, CurrencyIds.Premium], currency =>
            Assert.Contains(CurrencyHelper.GetAmountFormated(game.User.Money[currency]), hud));
    }

    /// <summary>What the fields show, but for the stage of a plant, which follows with the next tick.</summary>
    private static List<string> Pictures(Play game) =>
        [.. game.Fields.SelectMany(each => each.FindAll<Image>()).Select(image => $"{image.Sprite}".TrimEnd('1', '2', '3'))];

    /// <summary>
    /// The garden being left is compared first, since CompareFields reads the fields on show and
    /// would not see it afterwards.
    /// </summary>
    private static void SwitchGarden(Play game)
    {
        CompareFields(game);
        game.EnterGarden(GardenManager.Instance.ActualGardenId == Home ? Annex : Home);
    }

    /// <summary>
    /// The upper bound of Next is exclusive, so the + 1 brings in product 6.
    /// </summary>
    private int Product() => _chance.Next(1, LastProduct + 1);

    /// <summary>
    /// Yields null when no field qualifies, which the callers take as leave to skip their move.
    /// </summary>
    private Field? Any(Play game, Func<Field, bool> applies) =>
        game.Fields.Where(applies).ToList() is { Count: > 0 } found ? found[_chance.Next(found.Count)] : null;

    // Pests come only by the hour, and stones never come back, so the server is helped along.
    private void Restart(Play game) => game.Restart(away: TimeSpan.FromSeconds(_chance.Next(2000)), arrange: player =>
    {
        var garden = player.Garden(player.Gardens.Shown);
        garden.PestsRolledAt = player.Now.AddHours(-6);
        // Plots with neither crop nor blocker are taken, two at most, so a restart destroys
        // nothing planted and the garden does not fill up with obstacles at once.
        foreach (var plot in garden.Plots.Where(plot => plot is { Crop: null, Blocker: null }).Take(2))
        {
            plot.Block(_chance.Next(2) == 0 ? FieldBlockedState.BlockedStump : FieldBlockedState.BlockedStone, player.Now);
        }
    });

    /// <summary>
    /// The drag starts on a free field that is not yet watered, then passes four random ones. Those
    /// may repeat or be blocked, so a stroke also tries fields where the work does not apply.
    /// </summary>
    private void Stroke(Play game)
    {
        if (Any(game, each => each.IsFree && each.FieldState != FieldState.Watered) is { } first)
        {
            game.Drag(first.WorldCenter, Enumerable.Range(0, 4).Select(_ => game.Fields[_chance.Next(GardenRules.FieldCount)].WorldCenter));
        }
    }

    private void RemoveBlocker(Play game)
    {
        if (Any(game, IsRemovable) is { } blocked)
        {
            game.PayRemoval(blocked, _chance.Next(2) == 0 ? CurrencyIds.Money : CurrencyIds.Premium);
        }
    }

    private static bool IsRemovable(Field each) =>
        each is { IsFree: false, IsEventClearing: false, FieldBlockedState: not FieldBlockedState.BlockedTent };

    private void SpreadAphids(Play game)
    {
        // Aphids are spread from the client, so its own record of the protection has to be asked
        // first.
        if (!SubModule_Garden.Instance.GetProtectionStatus((int)GardenEvents.Aphids))
        {
            Any(game, each => each.IsFree && each.FieldState != FieldState.Empty)?.SpreadAphids();
        }
    }

    private void MakeRoom(Play game)
    {
        var product = Product();
        game.SendBatch();
        // Leaves 20 of the product for planting: of 33 held, 13 go, and with 15 held the amount is
        // 0 rather than negative. The batch was sent beforehand so that the server knows of the
        // latest harvests.
        SubModule_Product.Instance.DeleteProducts(product, (int)Math.Max(game.Stock(product) - 20, 0));
        game.Settle();
    }

    private void Boost(Play game)
    {
        if (game.User.BoostFields > 0 && Any(game, each => !each.IsBoosted) is { } plain)
        {
            // The field is boosted on the client first and then reported to the server by its id.
            plain.ActivateBoostField();
            SubModule_Garden.Instance.PlaceBoostFields([plain.FieldId]);
            game.Settle();
        }
    }

    private void Rain(Play game)
    {
        game.BuyStorm(_chance.Next(2) == 0 ? "Storm for rainbow coins" : "Storm for gems");

        // The player sits the rain out, looks away, or works on and so clicks it away.
        game.Wait(_chance.Next(ConfigManager.Config.SummerRainDuration + 2));
        // The wait above lasts from zero to one second beyond the rain, so this point may fall
        // before, during or after its end.
        if (_chance.Next(3) == 0)
        {
            game.Minimise(TimeSpan.FromSeconds(_chance.Next(1, 100)));
        }

        Stroke(game);
    }

    private void Skip(Play game)
    {
        if (Any(game, each => each.GetRemainingEventClearingTime() > BlockerRules.InstantSeconds && !each.IsFree) is { } clearing)
        {
            SubModule_Garden.Instance.Complete(clearing.FieldId);
            game.Settle();
        }
    }

    private void ClearAll(Play game)
    {
        // A storm drawn earlier may still be running, and the removal has to wait until events are
        // allowed again.
        game.WaitUntil(() => EventManager.EventAllowed);
        // The comparison relies on the declared order of FieldBlockedState: the states after
        // BlockedAphids are the ones picked here. Reordering the enum would change the choice
        // without an error.
        if (Any(game, each => IsRemovable(each) && each.FieldBlockedState > FieldBlockedState.BlockedAphids) is { } obstacle)
        {
            game.Remove(obstacle, "Remove all");
        }
    }

    private void Protect(Play game)
    {
        var kind = BlockerRules.Preventable[_chance.Next(BlockerRules.Preventable.Count)];
        var span = TimeSpan.FromMinutes(_chance.Next(5, 30));
        game.Settle();
        // Both sides get the same kind and span. If one lacked the protection, SpreadAphids would
        // act on a state the other does not share.
        game.OnServer(player => player.AddProtection(kind, span));
        SubModule_Garden.Instance.AddProtection($"{kind:D}", span);
    }
}
