/*
 * Plays the opening of boosters from a queue. OnOpened shuffles and queues the cards, and
 * ShowNextOrClose takes the next booster or closes the screen. SpawnChest brings in the chest, a
 * press on it starts OpenChest, and RevealCards presents the cards until they run out or
 * SkipAnimation places the rest. Either way DeSpawnChest and ActivateButtons follow. OpenNext asks
 * the inventory for a further booster, whose cards arrive by opening this screen again.
 */
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>Shows the boosters of a purchase, one chest after another. Their goods have been credited already.</summary>
public sealed partial class UIOpenBooster : Screen<OpenBoosterPopupData>
{
    private const float BeatSeconds = 0.5f, UsualSpeed = 2, SkippingSpeed = 4;

    /// <summary>
    /// The skin is stored with the cards because Data may belong to a later purchase when their
    /// turn comes.
    /// </summary>
    private readonly Queue<(List<CardInfo> Cards, string Skin)> _boosters = [];
    /// <summary>
    /// Cards not yet fully presented, including the one on show. RevealCards and SkipAnimation both
    /// drain it.
    /// </summary>
    private readonly Queue<BoosterCard> _waitingCards = [];
    private List<CardInfo> _shuffledCards = [];
    /// <summary>
    /// True from taking a booster off the queue until the queue is found empty, the screen is
    /// hidden or OpenNext starts waiting. OnOpened reads it to decide whether to start at once.
    /// </summary>
    private bool _isShowing;

    /// <summary>
    /// An active close button means that the current booster has been revealed, so closing is
    /// refused during the animation and while boosters wait.
    /// </summary>
    protected override bool CanClose => _boosters.Count == 0 && _closeButton.Active;

    private static SubModule_Inventory Inventory => SubModule_Inventory.Instance;

    protected override void Initialize()
    {
        _chestButton.Clicked.Add(() => StartRoutine(OpenChest()));
        _skipButton.Clicked.Add(SkipAnimation);
        _nextButton.Sounds(SoundName.ButtonClose).Clicked.Add(OpenNext);
        _closeButton.Sounds(SoundName.ButtonClose).Clicked.Add(ShowNextOrClose);
        Inventory.OnUse += (_, _, _, _) => HandleUse();
        Inventory.OnUseFail += _ => HandleUseFail();
    }

    // Boosters that arrive while another is on show wait for their turn.
    protected override void OnOpened()
    {
        foreach (var cards in Data.UpgradeCards.Select(CardInfo.ShuffleCards).Where(cards => cards is not []))
        {
            _boosters.Enqueue((cards, Data.ChestSkinName));
        }

        if (!_isShowing)
        {
            ShowNextOrClose();
        }
        else if (_closeButton.Active)
        {
            // The current booster is done and its buttons are out, but the queue has just grown,
            // so label and next button are worked out again.
            ActivateButtons();
        }
    }

    protected override void OnHidden()
    {
        // Resets the state, so that the next opening starts with its own boosters.
        _isShowing = false;
        _boosters.Clear();
    }

    private void ShowNextOrClose()
    {
        _isShowing = _boosters.TryDequeue(out var next);
        if (_isShowing)
        {
            _shuffledCards = next.Cards;
            _chest.SetSkin(next.Skin);
            // Steps left from the previous booster must not run on, as the delayed one in
            // DeSpawnChest hides the stand that the new chest uses.
            StopAllRoutines();
            StartRoutine(SpawnChest());
        }
        else
        {
            // CanClose demands an active close button, which is not given when the screen opened
            // without cards.
            _closeButton.Active = true;
            OnClickClose();
        }
    }

    private IEnumerator<Wait> SpawnChest()
    {
        // The shrinking of the last chest may still be under way and would work against the reset
        // below.
        _stand.StopTweens();
        _stand.Shift = Vector2.Zero;
        _stand.Scale = Vector2.One;
        _chestButton.Interactable = false;
        _stand.Active = _hint.Active = _table.Active = _closeButton.Active = _nextButton.Active = _skipButton.Active = false;
        yield return Wait.Seconds(BeatSeconds);
        _stand.Active = true;
        yield return _chest.Play("booster_chest_start", loop: false);
        _chest.Play("booster_chest_idle_closed");
        _chestButton.Interactable = _hint.Active = true;
    }

    private IEnumerator<Wait> OpenChest()
    {
        // Blocks a second press, which would start another OpenChest.
        _chestButton.Interactable = _hint.Active = false;
        SoundManager.Instance.PlayNormalSound(SoundName.LevelUpChestOpening);
        yield return _chest.Play("booster_chest_open", loop: false);
        _chest.Play("booster_chest_idle_open");
        MoveChestAside();
        _table.Active = true;
        _table.SpawnCards(_shuffledCards);
        yield return Wait.For(RevealCards());
        DeSpawnChest();
        ActivateButtons();
    }

    private IEnumerator<Wait> RevealCards()
    {
        _waitingCards.Clear();
        foreach (var card in _table.Cards)
        {
            _waitingCards.Enqueue(card);
        }

        var areSeveral = _skipButton.Active = _waitingCards.Count > 1;
        // Peeks first and dequeues after the card has been presented, so a skip in between still
        // finds the current card in the queue and places it.
        for (; _waitingCards.TryPeek(out var card); _waitingCards.Dequeue())
        {
            SoundManager.Instance.PlayNormalSound(SoundName.ChestElement);
            yield return _table.Present(card, UsualSpeed);
            // A single card stays where it was presented, and has no skip button either.
            if (areSeveral)
            {
                yield return _table.MoveToTarget(card);
            }
        }
    }

    private void SkipAnimation()
    {
        // This also ends OpenChest, so the steps that it would take after the reveal have to be
        // done below.
        StopAllRoutines();
        _skipButton.Active = false;
        while (_waitingCards.TryDequeue(out var card))
        {
            _table.PlaceAtOnce(card, SkippingSpeed);
        }

        After(Wait.For(DeSpawnChest()), ActivateButtons);
    }

    /// <summary>
    /// Shrinks the chest, then hides the stand and marks the cards as ready after a delay.
    /// OpenChest goes on without waiting for that, while SkipAnimation holds the buttons back until
    /// it is over.
    /// </summary>
    private Routine DeSpawnChest()
    {
        _chest.Play("booster_chest_end", loop: false);
        _stand.ScaleTo(0, BeatSeconds, Ease.InBack);
        return After(1, () =>
        {
            _stand.Active = false;
            foreach (var card in _table.Cards)
            {
                card.AnimationReady = true;
            }
        });
    }

    // The inventory's next booster waits until those of this purchase have been seen.
    private void ActivateButtons()
    {
        (_skipButton.Active, _closeButton.Active) = (false, true);
        // With three boosters the label reads OpenBooster_NextBooster after the first and second,
        // and OpenBooster_Close after the third.
        _closeButton.Text = (_boosters.Count > 0 ? "OpenBooster_NextBooster" : "OpenBooster_Close").Translate();
        _nextButton.Active = _boosters.Count == 0 && Inventory.GetInventoryItemAmount(InventoryItemType.Offer, Data.PremiumOfferId) > 0;
    }

    private void OpenNext()
    {
        // Lets OnOpened start the new booster at once when the answer brings cards.
        _isShowing = false;
        AwaitAnswer(showOverlay: false);
        Inventory.Use(InventoryItemType.Offer, Data.PremiumOfferId, 1);
    }

    // An answer with cards has opened the screen anew by now, which ends the wait.
    private void HandleUse()
    {
        // OnUse is also raised for uses begun on other screens, so a wait of this screen is
        // required.
        if (IsAwaiting)
        {
            CloseOnAnswer();
        }
    }

    private void HandleUseFail()
    {
        // Undoes what OpenNext did to the flag. It must come before StopAwaiting, which ends the
        // state that is read here.
        _isShowing |= IsAwaiting;
        StopAwaiting();
    }
}
