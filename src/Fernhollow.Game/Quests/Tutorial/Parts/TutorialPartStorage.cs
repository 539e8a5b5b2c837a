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
    private int _plantedBefore;

    protected override Action[] Steps => [StartBouncing, StorageStep, PlantStepDialog];

    private static int Planted => GameManager.Instance.PlantedProductsStatistics.GetValueOrDefault(Lettuce);

    /// <summary>The picker offers lettuce for planting.</summary>
    public void OnLettuceOffered(UIProductSelection picker)
    {
        _picker = picker;
        Reach(StorageStep);
    }

    public void OnLettuceChosen() => MoveOnFrom(StorageStep);

    public override void CompletePart()
    {
        base.CompletePart();

        // The lettuce may have been ready since before a restart, with no change of stock left to tell of it.
        Manager.TryToStartTutorialPart(TutorialStep.QuestFinish);
    }

    protected override bool CanStart() =>
        GameManager.User.HasUnlocked(Lettuce) && FeatureManager.IsUnlocked(FeatureType.Storage);

    private void StartBouncing()
    {
        MainUI.Instance.StorageAnimation.Play(HudButton.BounceClip);
        _bounceSound = SoundManager.Instance.PlayNormalSound(SoundName.ButtonBouncing, loop: true);
    }

    private void StorageStep()
    {
        SoundManager.Instance.StopLoopedSound(_bounceSound);
        MainUI.Instance.StorageButton.Rest();
        _bounceSound = SoundManager.NoVoice;

        // The list is about to be locked, and the player may have been quick enough to scroll the lettuce away.
        _picker?.CurrentList.ScrollToStart();
        if (FieldManager.GetAllFreeFields().Count >= Plantings && _picker?.GetSecondProduct() is { } entry)
        {
            _picker.OnTutorialActive();
            Manager.HighlightMe(entry);
        }
        else
        {
            Say(Page("Tutorial_Storage_02_03"));
            _picker?.OnTutorialNotPossible();
            InitializePart();
        }
    }

    private void PlantStepDialog()
    {
        _plantedBefore = Planted;
        Manager.HideHighlight();
        _picker?.OnTutorialComplete();
        Say(Page("Tutorial_Storage_02_04", () => Poll(CheckForPlantedSalad)));
    }

    private bool CheckForPlantedSalad()
    {
        if (Planted - _plantedBefore < Plantings)
        {
            return false;
        }

        Hint(Page("Tutorial_Storage_02_05_new", NextStep));
        return true;
    }
}
