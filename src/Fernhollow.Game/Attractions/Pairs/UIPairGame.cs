/*
 * Runs the pair game's board on screen. Opening it fetches today's board or draws the one at hand,
 * and SetView then puts every card into its state. A click turns a card and hands it to the
 * manager, which sends the try on the second pick; the answer comes back as an event that puts
 * both cards away. CheckForMorePopup ends each of these paths, as it alone unlocks the board or
 * deals with a lack of tries.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Pairs;

/// <summary>The pair game's board of twenty cards.</summary>
[Path("PairGame/UIPairGame")]
public sealed partial class UIPairGame : Screen
{
    private const float LookSeconds = 1, VanishDelay = 0.5f, OfferOnOpening = 0.25f, OfferAfterTry = 2;

    /// <summary>
    /// Routines that act on the cards or open the offer later; they are stopped when the screen
    /// hides or the board is redrawn.
    /// </summary>
    private readonly List<Routine> _pending = [];
    private DataPairs? _game;

    private static SubModule_PairGame Module => SubModule_PairGame.Instance;
    private static PairGameManager Manager => PairGameManager.Instance;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        RewardButton.Clicked.Add(() => GameManager.OpenPopup<UIPairGameRewards>(new PairGameRewardsData(_game!)));
        foreach (var (index, card) in Cards.Index())
        {
            card.Sounds(SoundName.ButtonArrow).Clicked.Add(() => OnCardClicked(index));
        }

        Module.OnPairGameOverview += _ => SetView();
        Module.OnPairGameOverviewFail += _ => OnClickClose();
        Module.OnFlipPair += (_, first, second) => HandleFlipPair(first, second);
        Module.OnFlipPairFail += _ => HandleFlipPairFail();
        // A bought try needs no redraw: this updates the count and unlocks the board.
        Module.OnBuyTry += () => CheckForMorePopup(0);
        Module.OnBuyTryFail += _ => OnClickClose();
    }

    protected override void OnOpened()
    {
        _game = PairGameManager.GetActivePairGame();
        // Stays locked until SetView has drawn the cards, so no click can reach a board that has
        // not arrived.
        _board.Interactable = false;
        if (_game is null)
        {
            OnClickClose();
        }
        else if (!Module.HasTodaysBoard)
        {
            Module.GetOverview();
        }
        else
        {
            SetView();
        }
    }

    protected override void OnHidden() => StopPending();

    private void SetView()
    {
        // The overview can arrive while this screen is closed, and then there is nothing to draw.
        if (!ActiveInScene || _game is not { } game)
        {
            return;
        }

        StopPending();
        var flipped = Module.PairGameData.Flipped;
        var picked = PairGameManager.FirstPick;
        foreach (var (index, card) in Cards.Index())
        {
            var reward = PairGameManager.GetRewardData(game, Manager.Pairs[index]);
            // A finished board shows all its cards face up instead of gone. Otherwise matched
            // cards are gone, and a first pick kept from before lies open.
            card.SetEntry(reward, isTurned: Module.IsFinished || index == picked, isGone: !Module.IsFinished && flipped.Contains(index));
        }

        CheckForMorePopup(OfferOnOpening);
    }

    private void OnCardClicked(int index)
    {
        Cards[index].Turn(faceUp: true);
        // The first pick returns false and sends nothing, so only the second one waits for an
        // answer.
        if (Manager.Pick(_game!, index))
        {
            AwaitAnswer(showOverlay: false);
        }
    }

    private void HandleFlipPair(int first, int second)
    {
        StopAwaiting();
        // The last pair closes the screen at once; the manager presents its rewards without it.
        if (Module.IsFinished || !ActiveInScene)
        {
            OnClickClose();
            return;
        }

        _pending.Add(StartRoutine(PutAway([Cards[first], Cards[second]], Manager.IsSameType(first, second))));
        CheckForMorePopup(OfferAfterTry);
    }

    private void HandleFlipPairFail()
    {
        StopAwaiting();
        if (ActiveInScene)
        {
            // Opening anew turns both cards back, since the manager forgot the first pick when it
            // sent the try.
            OnOpened();
        }
    }

    private static IEnumerator<Wait> PutAway(List<PairEntry> cards, bool isPair)
    {
        if (isPair)
        {
            // A pair stays on the board until its reward has been shown and closed, and vanishes
            // half a second later.
            yield return Wait.Until(() => Manager.IsRewarded);
            yield return Wait.Seconds(VanishDelay);
            cards.ForEach(card => card.Vanish());
        }
        else
        {
            yield return Wait.Seconds(LookSeconds);
            cards.ForEach(card => card.Turn(faceUp: false));
        }
    }

    private void CheckForMorePopup(float delay)
    {
        var tries = Module.PairGameData.TriesLeft;
        _tries.Text = $"{"pairgame_tries".Translate()} {tries}";
        _tries.Active = !Module.IsFinished;
        _finished.Active = Module.IsFinished;
        // Without tries an unfinished board is locked, and one of three things follows: the offer,
        // an immediate purchase, or closing for want of currency.
        _board.Interactable = tries > 0 || Module.IsFinished;
        if (_board.Interactable || !ActiveInScene)
        {
            return;
        }

        if (!UIPairGameMoreTries.IsSkippedToday)
        {
            _pending.Add(After(delay, () => GameManager.OpenPopup<UIPairGameMoreTries>()));
        }
        else if (GameManager.User.HasCurrency(CurrencyIds.Premium, ConfigManager.Config.PairsAdditionalTryPrice))
        {
            // The answer raises OnBuyTry, which leads back into this method with the new count.
            Module.BuyTry();
        }
        else
        {
            UINotEnoughMoney.OpenPopup(CurrenciesEnum.Premium);
            OnClickClose();
        }
    }

    private void StopPending()
    {
        _pending.ForEach(routine => routine.Stop());
        _pending.Clear();
    }
}
