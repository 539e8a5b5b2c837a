/*
 * Leads the player through a fixed list of steps, some moved on by the town and the others by cues
 * that the park passes to the static Report. A step stores the cue it waits for in _awaited, and
 * Report calls NextStep only when the running lesson waits for just that cue. The three placing
 * steps share one decision, made in ParkAction, and are passed over together when there is nothing
 * to place. While a cue is awaited, HoldsThePark is true; the last two steps await none, which
 * frees the park again.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Park.Hud;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

/// <summary>What the park tells its lesson.</summary>
public enum ParkLessonCue { ParkLoaded, InventoryOpened, PieceChosen, Placed, WellCollected }

/// <summary>Leads through the town into the park, has the first decoration placed and the well emptied, and leads home again.</summary>
/// <remarks>The town moves it on each time it opens, and when it is left for the garden.</remarks>
public sealed class TutorialPartPark : BaseTutorialPart
{
    private const int LeastCoinsToShow = 5, LoadSeconds = 2;

    /// <summary>
    /// Null means that no cue moves the lesson on, and that HoldsThePark is false even while the
    /// lesson runs.
    /// </summary>
    private ParkLessonCue? _awaited;
    private UICity? _uiCity;
    /// <summary>
    /// Set once in ParkAction and kept for the two steps after it, so placing the piece cannot
    /// change the choice midway.
    /// </summary>
    private bool _placesDecoration;

    /// <summary>Whether the lesson keeps the player from opening things in the park.</summary>
    public static bool HoldsThePark => Running is { _awaited: not null };

    protected override Action[] Steps =>
        [StartDialog, CityAction, ParkAction, InventoryAction, PlaceAction, EndDialog, ClickPin, ShowGardenButton];

    private static TutorialPartPark? Running => TutorialManager.PartOf<TutorialPartPark>() is { IsRunning: true } lesson ? lesson : null;

    private static ParkUserUI Display => ParkStage.Instance.MainUi.UserUi;

    /// <summary>Moves the lesson on, if this is what it waits for.</summary>
    public static void Report(ParkLessonCue cue)
    {
        // A cue that comes early, late or twice is dropped here, so the park may report without
        // knowing the current step.
        if (Running is not { } lesson || lesson._awaited != cue)
        {
            return;
        }

        if (cue == ParkLessonCue.ParkLoaded)
        {
            Display.OnTutorialActive(allowed: null);
            // The cue stays awaited during these two seconds, so HoldsThePark remains true until
            // ParkAction takes over.
            Later(LoadSeconds, lesson.AtThisStep(lesson.NextStep));
        }
        else
        {
            lesson.NextStep();
        }
    }

    public override void CompletePart()
    {
        base.CompletePart();
        _uiCity?.OnTutorialComplete();
        Say(TutorialDialog.Page("Tutorial_Park_15_05"));
    }

    /// <summary>
    /// A locked park gives a plain false, while a garden out of sight also asks for another try.
    /// </summary>
    protected override bool CanStart()
    {
        if (!FeatureManager.IsUnlocked(FeatureType.Park))
        {
            return false;
        }

        // It begins at the garden's town button, which no screen may cover.
        var isInSight = TutorialManager.IsGardenInView && GardenManager.Instance.ActiveKind is not null;
        if (!isInSight)
        {
            RetrySoon();
        }

        return isInSight;
    }

    private void StartDialog() => Say(TutorialDialog.Page("Tutorial_Park_15_01", () => Manager.HighlightMe(MainUI.Instance.CityButton)));

    private void CityAction()
    {
        // Awaited from the moment the town opens, since the next step needs a loaded park.
        Await(ParkLessonCue.ParkLoaded);
        _uiCity = GameManager.PopUpModule.GetPopupOfType<UICity>();
        _uiCity?.OnTutorialActive();
    }

    private void ParkAction()
    {
        _placesDecoration = ParkPiece.Find(ParkDecorationType.decoration, ParkRules.FirstDecoration) is { Stored: > 0 };
        PlacingStage(ParkLessonCue.InventoryOpened, () =>
        {
            Display.OnTutorialActive(Display.InventoryButton);
            Say(TutorialDialog.Page("Tutorial_Park_15_02", () => Manager.HighlightMe(Display.InventoryButton)));
        });
    }

    private void InventoryAction() => PlacingStage(ParkLessonCue.PieceChosen, () =>
    {
        var inventory = GameManager.PopUpModule.GetPopupOfType<UIDecorationInventory>();
        Display.OnTutorialActive(allowed: null);
        inventory?.OnTutorialActive();
        PointSoon(1, () => inventory?.FirstEntry);
    });

    private void PlaceAction() => PlacingStage(ParkLessonCue.Placed, () =>
    {
        ParkStage.Instance.Menu.SetTutorialActive(true);
        PointSoon(2, () => ParkStage.Instance.Menu.ApplyButton);
    });

    private void EndDialog()
    {
        // Set before the coins are checked, so the park stays held while the dialog is open.
        Await(ParkLessonCue.WellCollected);
        ParkManager.Instance.ClosePlacementMode();
        // With 4 coins, no well or no park world the lesson goes straight on to ClickPin; 5 coins
        // are enough for the dialog. A missing well compares as false.
        if (SubModule_Park.Instance.WishingWell?.GetCurrentValue() >= LeastCoinsToShow && ParkManager.Instance.World is { } world)
        {
            Say(TutorialDialog.Page("Tutorial_Park_15_03", () => WishingWellAction(world.WishingWell)));
        }
        else
        {
            NextStep();
        }
    }

    private void WishingWellAction(WishingWell well)
    {
        well.CanCollect = true;
        ParkStage.Instance.View.Focus = well.Middle;
        well.CheckForCollectAmount(forceShow: true);
        PointSoon(1, () => well.CollectButton);
    }

    private void ClickPin()
    {
        Await(null);
        Display.OnTutorialComplete();
        ParkStage.Instance.Menu.SetTutorialActive(false);
        Say(TutorialDialog.Page("Tutorial_Park_15_04", () => Manager.HighlightMe(Display.CityButton)));
    }

    private void ShowGardenButton()
    {
        Await(null);
        _uiCity = GameManager.PopUpModule.GetPopupOfType<UICity>();
        _uiCity?.ShowToGardenButton();
    }

    private void Await(ParkLessonCue? cue)
    {
        _awaited = cue;
        Manager.HideHighlight();
    }

    /// <summary>A step that is passed over when the first decoration is no longer in store.</summary>
    private void PlacingStage(ParkLessonCue cue, Action stage)
    {
        // Comes first even when the stage is skipped: NextStep then runs the following step, whose
        // own Await replaces this cue. With nothing in store, ParkAction thus runs through to
        // EndDialog in one go.
        Await(cue);
        (_placesDecoration ? stage : NextStep)();
    }

    /// <summary>
    /// The target is looked up only after the delay, so it may appear in the meantime; if it is
    /// still null, nothing is highlighted.
    /// </summary>
    private void PointSoon(int seconds, Func<Node?> target) => Later(seconds, AtThisStep(() =>
    {
        if (target() is { } node)
        {
            Manager.HighlightMe(node);
        }
    }));
}
