/*
 * Guides a new player through buying carrots, in three steps. StartDialog locks the store and
 * points at the carrots; opening the detail dialog reports OnDetailOpened and leads to
 * StoreDetailDialog, which waits for the right amount and then frees the buy button; a successful
 * purchase reports OnBought and leads to EndDialog. If the purchase cannot be made, Reset undoes
 * the lesson and closes both dialogs.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Trade.Store;

/// <summary>The player buys five carrots.</summary>
public sealed class TutorialPartStore : BaseTutorialPart
{
    /// <summary>
    /// Carrot is the key into the configured products. Units is also the limit that the detail
    /// dialog sets for the amount during the lesson.
    /// </summary>
    public const int Carrot = 1, Units = 5;

    private const int RaisedBubble = 250, SecondsToFarewell = 2;

    protected override Action[] Steps => [StartDialog, StoreDetailDialog, EndDialog];

    private static DataProduct Product => ConfigManager.Config.Products[Carrot];

    private static UIStoreDetail? Detail => GameManager.PopUpModule.GetPopupOfType<UIStoreDetail>();

    /// <summary>Whether the carrots are still to be bought; after that the lesson needs the store no longer.</summary>
    public bool NeedsStore => IsAt(StartDialog) || IsAt(StoreDetailDialog);

    public void OnDetailOpened() => Reach(StoreDetailDialog);

    public void OnBought() => MoveOnFrom(StoreDetailDialog);

    /// <summary>Lets the player out of the store; the lesson starts over on their next visit.</summary>
    public void Reset()
    {
        // The detail dialog is unlocked before it is closed, because its CanClose follows the
        // close button that the lesson had hidden. The store was already unlocked when
        // StoreDetailDialog began.
        Manager.ResetCurrentTutorial();
        Detail?.OnTutorialComplete();
        Detail?.OnClickClose();
        UIStore.Shown?.OnClickClose();
    }

    public override void CompletePart()
    {
        base.CompletePart();
        UIStore.Shown?.OnTutorialComplete();
    }

    // The lesson cannot be left, so it waits for a day on which the purchase can be made.
    protected override bool CanStart() =>
        TutorialManager.IsComplete(TutorialStep.Customer) && UIStore.Shown is { ShowsProducts: true } && Detail is null
        && SubModule_Shop.Instance.Offered(Carrot) >= Units
        && SubModule_Shop.Instance.GetPrice(Product, Units) <= GameManager.User.Money.GetValueOrDefault(CurrencyIds.Money);

    /// <summary>
    /// The store is set up before the pages are shown: PointAtCarrots takes the first cell, which
    /// relies on the list showing all gardens from its start.
    /// </summary>
    private static void StartDialog()
    {
        Manager.HideHighlight();
        UIStore.Shown?.OnTutorialActive();
        Say(Page("Tutorial_Store_04_01"), Page("Tutorial_Store_04_02", PointAtCarrots));
    }

    private static void PointAtCarrots()
    {
        if (UIStore.Shown?.Products.CellAt(0) is { } carrots)
        {
            Manager.HighlightMe(carrots);
        }
    }

    private static void PointAtPlus()
    {
        // Points at the plus button only while the amount is too small; at 5 there is nothing left
        // to add.
        if (Detail is { Amount: { Value: < Units } amount })
        {
            Manager.HighlightMe(amount.More);
        }
    }

    private void CheckForCorrectAmount()
    {
        // Looks again every second until the amount is reached: at 4 it waits, at 5 it goes on. A
        // missing detail dialog also counts as not yet.
        if (Detail is not { Amount.Value: >= Units } detail)
        {
            Later(1, AtThisStep(CheckForCorrectAmount));
            return;
        }

        Manager.SkipDialog();
        Manager.HideHighlight();
        // From here the amount is fixed and buying is the only thing left to do.
        detail.SetupBuyButton();
        Say(Page("Tutorial_Store_04_04").ClearOfLowerHalf());
    }

    private void StoreDetailDialog()
    {
        // The lock moves from the store to the detail dialog, so the store is usable again once
        // the detail closes.
        Manager.HideHighlight();
        UIStore.Shown?.OnTutorialComplete();
        Detail?.OnTutorialActive();
        // With room for only 4 units the purchase could not succeed, so the player is told and the
        // page leads to Reset.
        if (Product.FreeStorageAmount < Units)
        {
            Say(Page("Tutorial_Store_04_03_01", Reset));
            return;
        }

        Later(1, AtThisStep(CheckForCorrectAmount));

        // In portrait Pip would stand on stock and price.
        var page = Page("Tutorial_Store_04_03", AtThisStep(PointAtPlus));
        Hint(GameSettings.Current.Landscape ? page with { SpeechbubbleHeight = RaisedBubble } : page with { HideFirstNpc = true });
    }

    /// <summary>
    /// The step ends through the page's own action, not when the delay runs out.
    /// </summary>
    private void EndDialog() => Later(SecondsToFarewell, () => Say(Page("Tutorial_Store_04_05", NextStep)));
}
