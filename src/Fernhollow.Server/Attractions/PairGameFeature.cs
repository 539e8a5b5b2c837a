/*
 * Deals a daily board of cards on which players look for pairs, each worth a reward. The cards are
 * not stored: Flip deals them again from the player's id and the board's date, and PairBoard keeps
 * only the date, the cards found and the tries. Overview must come first, as it alone sets the
 * date and the tries. Flip and BuyTry both get the game and the board from InPlay, which refuses
 * when no game is active or the board is cleared.
 */
using System.Globalization;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Content;
using Fernhollow.Server.Premium;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Attractions;

/// <summary>The pair game: a new board and new tries each day.</summary>
internal sealed class PairGameFeature : ServerFeature, IDataRules
{
    /// <summary>A perfect memory clears a board in about sixteen.</summary>
    private const int TriesADay = 15;

    private const string NoTriesLeft = "pairgame_no_tries", InvalidCards = "pairgame_invalid_cards";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_PairGame.Overview, Overview);
        routes.Map(ApiCalls_PairGame.Flip, Flip);
        routes.Map(ApiCalls_PairGame.Buy, BuyTry);
    }

    /// <summary>
    /// Asks for the reward of each PairRewardType in each game, so a new value in that enum needs a
    /// reward in all of them.
    /// </summary>
    public void Check(DataCheck check, FernConfigData config) =>
        check.Gives(DataCheck.Rows(config.Pairs), game => Enum.GetValues<PairRewardType>().Select(kind => config.PairReward(game, kind)));

    // Only this call turns the day: a game that is open over midnight plays on with the board that it knows.
    private static PairGameOverviewResponseData Overview(Player player)
    {
        player.Require(FeatureType.PairGame);
        var board = player.State<PairBoard>();
        // This text is compared with the stored date and is also part of what Flip deals the cards
        // from, so it must not vary with the culture.
        var today = player.Today.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        if (board.Date != today)
        {
            board.Date = today;
            board.Flipped = [];
            board.TriesLeft = TriesADay;
            board.TriesBought = 0;
        }

        return new(board.Flipped, board.TriesLeft, board.TriesBought, board.Date);
    }

    private static (DataPairs Game, PairBoard Board) InPlay(Player player)
    {
        player.Require(FeatureType.PairGame);
        var game = player.Config.GetActivePairGame(player.Now);
        var board = player.State<PairBoard>();
        Refuse.If(game is null, "pairgame_closed");
        // An empty date means that Overview has not yet set up a board for this player.
        Refuse.If(board.Date == "" || board.Flipped.Length == PairRules.Cards, Errors.NotAvailable);
        return (game, board);
    }

    private static FlipPairResponseData Flip(Player player, FlipPairRequestData request)
    {
        var (game, board) = InPlay(player);
        var (first, second) = request;
        // Checked before a try is taken. A card named twice would match itself, and one already
        // found would pay again.
        Refuse.Unless(first != second && IsOnBoard(first) && IsOnBoard(second), InvalidCards);
        // Compares the count as it was before the step down: with 1 left the flip goes ahead and
        // leaves 0. A flip that finds a pair costs a try as well.
        Refuse.If(board.TriesLeft-- < 1, NoTriesLeft);

        // Uses the date of the board and not today's, so that the cards stay in place when a game
        // runs past midnight.
        var cards = PairRules.GeneratePairs(player.Id + board.Date);
        if (cards[first] != cards[second])
        {
            return new([], board.TriesLeft, board.Flipped);
        }

        board.Flipped = [.. board.Flipped, first, second];
        // True once for each board, since InPlay refuses further flips when all cards are found.
        if (board.Flipped.Length == PairRules.Cards)
        {
            player.AddExperience(player.Config.ClearedBoardExperience(player.User));
            player.Count(Deed.PairGames);
        }

        return new(Pay(player, player.Config.PairReward(game, cards[first])), board.TriesLeft, board.Flipped);

        bool IsOnBoard(int card) => card is >= 0 and < PairRules.Cards && !board.Flipped.Contains(card);
    }

    private static PremiumBuyResponseData[] Pay(Player player, RewardItem reward)
    {
        // What an offer gave is returned for the answer to the player; any other reward is granted
        // and leaves the list empty.
        if (reward.OfferId is { } offerId)
        {
            return player.Offers.Give(offerId);
        }

        player.Grant(reward);
        return [];
    }

    private static BuyTryResponseData BuyTry(Player player)
    {
        var board = InPlay(player).Board;
        // Tries are sold one at a time and only at 0, so a purchase leaves exactly 1.
        Refuse.If(board.TriesLeft > 0, Errors.NotAvailable);
        player.Wallet.Pay(CurrencyIds.Premium, player.Config.PairsAdditionalTryPrice);
        board.TriesBought++;
        return new(++board.TriesLeft);
    }
}

/// <summary>The board that a player was last told of.</summary>
public sealed class PairBoard : IPlayerState
{
    public static string Key => "pairs";

    public string Date { get; set; } = "";
    public int[] Flipped { get; set; } = [];
    public int TriesLeft { get; set; }
    public int TriesBought { get; set; }
}
