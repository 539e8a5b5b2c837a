using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>A treasure chest that opens, throws out one item for each reward, and vanishes.</summary>
/// <remarks>Leave half its height free above it for the items.</remarks>
public sealed class ChestAnimation : Node
{
    private const string FadeInClip = "LevelUp_FadeIn", FadeOutClip = "LevelUp_FadeOut";
    private const float RattleSeconds = 0.6f, OpeningSeconds = 0.667f, BeatSeconds = 0.5f, FadeOutSeconds = 0.7f;

    private static readonly string[] s_idleAnimations = ["chest_idle_01", "chest_idle_02", "chest_idle_03"];

    private readonly Figure _chest = new Figure("Chest").Fill();
    private readonly Node _items = new Node("Items").Fill();
    private readonly ClipPlayer _clips;
    private int _loopSound = SoundManager.NoVoice;

    public ChestAnimation(float side = 560)
    {
        _clips = new ClipPlayer(new Clip(FadeInClip, 0.3f, t => Alpha = t), new Clip(FadeOutClip, BeatSeconds, t => Alpha = 1 - t));
        this.Sized(side).With(new Sunbeams(side / 3), _chest, _items, _clips);
    }

    /// <summary>Raised when the last item has flown, just before the close action runs.</summary>
    public event Action? OnChestClosing;

    /// <summary>Shows the chest and starts it afresh, whatever it was doing.</summary>
    public void ResetChest(IEnumerable<RewardData> rewards, Action? closeAction = null)
    {
        StopAllRoutines();
        StopSound();
        _items.DestroyChildren();
        Active = true;
        _loopSound = SoundManager.Instance.PlayNormalSound(SoundName.ChestIn, loop: true);
        StartRoutine(Run([.. rewards.Where(reward => reward.ShowInRewards)], closeAction));
    }

    // A screen that closes over an open chest must not leave it humming.
    protected override void OnDisable() => StopSound();

    private IEnumerator<Wait> Run(List<RewardData> rewards, Action? closeAction)
    {
        _clips.Play(FadeInClip);
        _chest.Play(s_idleAnimations[Chance.Range(0, s_idleAnimations.Length)]);
        yield return Wait.Seconds(RattleSeconds);
        _chest.Play("chest_open", loop: false);
        yield return Wait.Seconds(OpeningSeconds);
        _chest.Play("chest_is_open");
        foreach (var (index, reward) in rewards.Index())
        {
            // Each rises behind the one before, whose text is still being read.
            var item = _items.Add(new ChestReward(reward));
            item.SendToBack();
            item.Throw(new Vector2(index % 2 == 0 ? -0.3f : 0.3f, 0.62f) * Size);
            SoundManager.Instance.PlayNormalSound(SoundName.ChestElement);
            yield return Wait.Seconds(BeatSeconds);
        }

        yield return Wait.Seconds(BeatSeconds);
        StopSound();
        SoundManager.Instance.PlayNormalSound(SoundName.LevelUpChestClosing);
        _chest.Play("chest_disappear", loop: false);
        StartRoutine(Vanish());
        OnChestClosing?.Invoke();
        closeAction?.Invoke();
    }

    private IEnumerator<Wait> Vanish()
    {
        yield return Wait.Seconds(BeatSeconds);
        _items.DestroyChildren();
        _clips.Play(FadeOutClip);
        yield return Wait.Seconds(FadeOutSeconds);
        Active = false;
    }

    private void StopSound()
    {
        if (_loopSound != SoundManager.NoVoice && SoundManager.HasInstance)
        {
            SoundManager.Instance.StopLoopedSound(_loopSound);
        }

        _loopSound = SoundManager.NoVoice;
    }
}
