namespace Fernhollow.Foundation.Ui.Materials;

/// <summary>Whether an animation repeats from its start, goes back and forth, or plays once.</summary>
public enum AnimationType { Loop, Ping, Once }

/// <summary>Samples a curve every frame, and says once when it has reached its end.</summary>
public abstract class BaseAnimator : Component, IUpdate
{
    public required Curve Curve { get; set; }

    /// <summary>The seconds of one pass.</summary>
    public float Duration { get; set; }

    /// <summary>The name of what is animated.</summary>
    public string Value { get; init; } = "";

    public bool StartRandom { get; init; }

    public AnimationType TypeOfAnimation { get; set; }

    public bool PlayInverse { get; set; }

    public float CurrentTimer { get; set; }

    public bool AnimationFinished { get; private set; }

    public Listeners EventAnimationFinished { get; } = new();

    public void Reset()
    {
        AnimationFinished = false;
        CurrentTimer = 0;
    }

    public virtual void Update()
    {
        var sample = GetSample();
        Sample(sample);
        CurrentTimer += Time.Delta;
        if (!AnimationFinished && (PlayInverse ? sample <= 0 : sample >= 1))
        {
            AnimationFinished = true;
            EventAnimationFinished.Invoke();
        }
    }

    protected override void OnCreate() => CurrentTimer = StartRandom ? Duration * Chance.Value : CurrentTimer;

    protected virtual float GetSample()
    {
        if (Duration == 0)
        {
            return 0;
        }

        CurrentTimer = TypeOfAnimation switch
        {
            AnimationType.Loop => CurrentTimer % Duration,
            AnimationType.Ping => CurrentTimer % (2 * Duration),
            AnimationType.Once => CurrentTimer,
            _ => throw new ArgumentOutOfRangeException(nameof(TypeOfAnimation), TypeOfAnimation, null),
        };
        var passes = CurrentTimer / Duration;
        var t = TypeOfAnimation == AnimationType.Ping ? 1 - Math.Abs(1 - passes) : Math.Clamp(passes, 0, 1);
        return Curve.Evaluate(PlayInverse ? 1 - t : t);
    }

    protected abstract void Sample(float sample);
}
