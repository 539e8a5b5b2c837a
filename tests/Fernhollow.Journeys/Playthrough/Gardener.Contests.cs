/*
 * Takes part in contests and the pair game. JoinEvents chooses where to go, PlayEvent then does
 * one thing on the open screen per call, and TendContestGarden works the contest bed step by step
 * before walking back. The end time of a sitting serves as its identity, so that the bed is
 * entered once in each. What TurnCard learns about cards is kept between calls and holds for one
 * board.
 */
using Fernhollow.Game.Attractions.Pairs;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Journeys.Attractions;
using Fernhollow.Journeys.Park;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Journeys.Playthrough;

// The contests' garden and rewards, and the pair game, of which only the cards that have been turned are known.
internal sealed partial class Gardener
{
    private readonly Dictionary<int, PairRewardType> _seenCards = [];
    private PairRewardType[] _seenBoard = [];
    /// <summary>
    /// The end of the sitting in which the bed was last tended; while it equals _sittingEnds,
    /// JoinEvents does not go there again.
    /// </summary>
    private TimeSpan _sittingOfContest;

    private static bool HasPairsToFind =>
        PairGameManager.GetActivePairGame() is not null
        && SubModule_PairGame.Instance is { IsFinished: false, PairGameData.TriesLeft: > 0 };

    /// <summary>
    /// Rewards come before the pair game, and that before the garden. The garden is entered if
    /// there is exactly one row, as the list pattern demands.
    /// </summary>
    private Move? JoinEvents() =>
        FeatureManager.IsUnlocked(FeatureType.ParkContests) && ContestManager.HasUncollectedContestReward()
            ? new("contest", () => game.Visit<UIContestOverview>(FeatureType.ParkContests))
            : HasPairsToFind ? new("fair", () => game.Visit<UIPairGame>(FeatureType.FairHouse))
            : _sittingOfContest != _sittingEnds && Gardens.KindOf(GardenType.Contest).Rows() is [var garden]
                ? new("contest garden", () => game.EnterYard<Node>(GardenType.Contest, garden.Id))
            : null;

    /// <summary>Once in a sitting the whole bed is harvested and sown again.</summary>
    private Move? TendContestGarden()
    {
        if (Gardens.ActiveGardenType != GardenType.Contest)
        {
            return null;
        }

        // Set at the first step, which blocks another entry but not the work under way, since this
        // method does not check it.
        _sittingOfContest = _sittingEnds;
        // Harvesting comes first because it empties fields, which the sowing in a later call then
        // finds.
        return Sweep("harvest", FieldsThatAre(FieldState.Finished)) ?? Water() ?? Sweep("plant", FieldsThatAre(FieldState.Empty))
            ?? new("stroll", () => Enter(GardenRules.FirstGarden));
    }

    /// <returns>Whether there was something to do on the screen.</returns>
    private bool PlayEvent(Screen screen)
    {
        if (screen is UIOpenBooster)
        {
            game.ClickThrough(screen);
            return true;
        }

        // The tries are checked again here, as the board can still be open after the last one.
        if (screen is UIPairGame board && HasPairsToFind)
        {
            TurnCard(board);
            return true;
        }

        if (screen is UIContestOverview { CashbackButton: { Interactable: true } cashback } && ContestManager.HasUncollectedContestReward())
        {
            game.Click(cashback);
            game.Settle();
            return true;
        }

        if (game.FindAll<EventSliderEntry>(screen).Find(entry => entry.IsCollectable) is { } reward)
        {
            game.Click(reward);
            game.Settle();
            // Collecting can bring up a prompt. It is answered if it shows the expected text, and
            // other prompts are left alone.
            if (game.IsOpen<UISimplePopup>() && game.Shows("lastproduct_accept".Translate()))
            {
                game.ClickText("lastproduct_accept", game.Screen<UISimplePopup>());
            }

            return true;
        }

        return false;
    }

    private void TurnCard(UIPairGame board)
    {
        // Arrays compare by reference, so a new board array makes all remembered cards void.
        if (_seenBoard != PairGameManager.Instance.Pairs)
        {
            _seenCards.Clear();
            _seenBoard = PairGameManager.Instance.Pairs;
        }

        var left = Enumerable.Range(0, PairRules.Cards).Except(SubModule_PairGame.Instance.PairGameData.Flipped).ToList();
        var first = PairGameManager.FirstPick;
        // A card with a known twin comes first, then one not yet seen, since false sorts before
        // true, then the lowest index. If card 3 is turned and 7 was seen with the same kind, 7 is
        // chosen. The first pick is left out because it can't be its own twin.
        var card = left.Where(each => each != first).OrderByDescending(HasKnownTwin).ThenBy(_seenCards.ContainsKey).First();
        if (game.CanClick(board.Cards[card]))
        {
            game.Click(board.Cards[card]);
            _seenCards[card] = _seenBoard[card];
            game.Settle();
        }

        // With a card already turned, the twin has to be that very card; with none turned, another
        // seen card of the same kind will do.
        bool HasKnownTwin(int each) => _seenCards.TryGetValue(each, out var kind)
            && _seenCards.Any(other => other.Value == kind && other.Key != each && other.Key == (first ?? other.Key));
    }
}
