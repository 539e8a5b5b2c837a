using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>The player picks lettuce from the storage and plants five.</summary>
public sealed class TutorialPartStorage : BaseTutorialPart
{
    public const int Lettuce = 2;
    private const int Plantings = 5;

    private UIProductSelection? _picker;
    private int _bounceSound = SoundManager.NoVoice;

    protected override Action[] Steps => [StartBouncing, StorageStep, PlantStepDialog];

    public override void CompletePart()
    {
        base.CompletePart();

        // The lettuce may have been ready since before a restart, with no change of stock left to tell of it.
        Manager.TryToStartTutorialPart(TutorialStep.QuestFinish);
    }

    protected override bool CanStart() =>
        GameManager.User.Products.GetValueOrDefault(Lettuce) is { Level: not 0 } && FeatureManager.IsUnlocked(FeatureType.Storage);

    private void StartBouncing()
    {
        MainUI.Instance.StorageAnimation.Play(HudButton.BounceClip);
        _bounceSound = SoundManager.Instance.PlayNormalSound(SoundName.ButtonBouncing, loop: true);
    }

    private void StorageStep()
    {
        if (GameManager.PopUpModule.GetPopupOfType<UIProductSelection>() is not { IsClosing: false } picker)
        {
            // A garden that loads with lettuce chosen reports that choice too.
            InitializePart();
            return;
        }

        SoundManager.Instance.StopLoopedSound(_bounceSound);
        MainUI.Instance.StorageButton.Rest();
        _picker = picker;
        _bounceSound = SoundManager.NoVoice;

        // The list is about to be locked, and the player may have been quick enough to scroll the lettuce away.
        picker.CurrentList.ScrollToStart();
        if (FieldManager.GetAllFreeFields().Count >= Plantings && picker.GetSecondProduct() is { } entry)
        {
            picker.OnTutorialActive();
            Manager.HighlightMe(entry);
        }
        else
        {
            Say(Page("Tutorial_Storage_02_03"));
            picker.OnTutorialNotPossible();
            InitializePart();
        }
    }

    private void PlantStepDialog()
    {
        Manager.HideHighlight();
        _picker?.OnTutorialComplete();
        Say(Page("Tutorial_Storage_02_04", () => Poll(CheckForPlantedSalad)));
    }

    private bool CheckForPlantedSalad()
    {
        if (GameManager.Instance.PlantedProductsStatistics.GetValueOrDefault(Lettuce) < Plantings)
        {
            return false;
        }

        Hint(Page("Tutorial_Storage_02_05_new", NextStep));
        return true;
    }
}
