using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Garden.Blockers;

/// <summary>A field as the helper who clears it sees it.</summary>
public interface IClearedField
{
    /// <summary>Its distance from the middle of his row.</summary>
    float X { get; }

    void DeactivateShowTime();

    /// <summary>Blows the stone up, which frees the field before the removal's time is over.</summary>
    void CreateDynamitePremium();
}

/// <summary>The dwarf who walks in to remove a blocker, and out again.</summary>
/// <remarks>He needs up to nine seconds to get there, so no removal in the data is shorter than ten.</remarks>
public sealed class GardenHelper : BedWalker
{
    private const float Stature = 0.6f, WeedingStature = 1.3f * Stature, DiveSeconds = 0.3f;
    private const float StartDistance = 1850, StartStep = 100, WalkingSpeed = 250, ElbowRoom = 110;
    private const int StartSteps = 5;

    // -1 if he comes from the left.
    private readonly int _side = Chance.Range(0, 2) == 0 ? 1 : -1;

    private DataAnimation _looks = new();
    private IClearedField? _field;
    private Routine? _errand;
    private float _fieldX;
    private bool _isPremium;

    public GardenHelper() : base(Stature) { }

    /// <summary>He has arrived and done his first stroke of work.</summary>
    public event Action? EventTargetReached;

    public bool IsLeaving { get; private set; }

    /// <param name="state">The blocker to remove.</param>
    /// <param name="field">Where it is.</param>
    /// <param name="newSpawn">False for a removal that was found under way: he is there already.</param>
    /// <param name="isVideo">The removal is the quick kind.</param>
    public void StartClearField(FieldBlockedState state, IClearedField field, bool newSpawn, bool isVideo)
    {
        _field = field;
        _isPremium = isVideo;
        _looks = ConfigManager.Config.Animations[(int)state];
        Figure.SetSkin(_looks.SkinName);
        _fieldX = field.X;
        var distance = newSpawn ? StartDistance + (_side * -StartStep * Chance.Range(0, StartSteps)) : ElbowRoom;
        Place(_fieldX + (_side * distance), facesRight: _side < 0);

        _errand = StartRoutine(Arrive(state, field));
    }

    /// <summary>He goes down the mole's hole.</summary>
    public void HideFigure() => Figure.ScaleTo(0, DiveSeconds, Ease.InBack);

    /// <summary>He tugs at the weed until he is told to leave.</summary>
    public void SpawnWeed()
    {
        SoundManager.Instance.PlayNormalSound(SoundNameElf.WeedStart);
        Figure.ScaleTo(WeedingStature, DiveSeconds, Ease.OutBack);
        Figure.Play(_isPremium ? _looks.UsePremium : _looks.Use);
    }

    /// <summary>Does nothing when he is leaving already.</summary>
    public void LeaveAndDestroy()
    {
        if (!IsLeaving)
        {
            IsLeaving = true;
            _errand?.Stop();
            _errand = StartRoutine(Leave());
        }
    }

    private IEnumerator<Wait> Arrive(FieldBlockedState blocker, IClearedField field)
    {
        yield return WalkTo(_fieldX + (_side * ElbowRoom), _isPremium ? _looks.WalkPremium : _looks.Walk, WalkingSpeed);
        field.DeactivateShowTime();
        var blasts = blocker == FieldBlockedState.BlockedStone && _isPremium;
        if (blasts)
        {
            field.CreateDynamitePremium();
        }

        var work = _isPremium ? _looks.UsePremium : _looks.Use;
        if (WorkSound(blocker) is { } sound && (blasts || work != _looks.Walk))
        {
            SoundManager.Instance.PlayNormalSound(sound);
            yield return Figure.Play(work, loop: false);
        }

        // The walk out replaces this routine, which must not be stopped from within.
        _errand = null;
        (blasts ? LeaveAndDestroy : EventTargetReached)?.Invoke();
    }

    private IEnumerator<Wait> Leave()
    {
        Figure.ScaleTo(Stature, DiveSeconds, Ease.OutBack);
        yield return WalkTo(_fieldX + (_side * StartDistance), _isPremium ? _looks.WalkBackPremium : _looks.WalkBack, WalkingSpeed);
        _field?.DeactivateShowTime();
        Destroy();
    }

    private SoundNameElf? WorkSound(FieldBlockedState blocker) => blocker switch
    {
        FieldBlockedState.BlockedMole => _isPremium ? SoundNameElf.MolePremium : SoundNameElf.MoleStart,
        FieldBlockedState.BlockedAphids => SoundNameElf.AphidStart,
        FieldBlockedState.BlockedStump => _isPremium ? SoundNameElf.WoodPremium : SoundNameElf.WoodStart,
        FieldBlockedState.BlockedStone => _isPremium ? SoundNameElf.StonePremium : SoundNameElf.StoneStart,
        _ => null,
    };
}
