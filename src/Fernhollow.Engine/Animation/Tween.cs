namespace Fernhollow.Engine.Animation;

/// <summary>A change over time, started by <see cref="TweenExtensions"/>. It runs on while its node is hidden and dies with it.</summary>
public sealed class Tween
{
    private readonly Func<Action<float>> _begin;
    private readonly float _duration;
    private readonly Easing _ease;
    private Action<float>? _apply;
    private Action? _then;
    private float _time;
    private bool _loops;
    private bool _swings;

    /// <param name="begin">Called when the delay is over, so that a tween starts from the value of that moment.</param>
    internal Tween(Node target, string? property, float duration, Easing ease, Func<Action<float>> begin) =>
        (Target, Property, _duration, _ease, _begin) = (target, property, duration, ease, begin);

    public bool IsRunning { get; private set; } = true;

    public Wait Done => Wait.Until(() => !IsRunning);

    internal Node Target { get; }

    internal string? Property { get; }

    internal bool HasBegun => _apply is not null;

    public Tween Delayed(float seconds)
    {
        _time = -seconds;
        return this;
    }

    /// <summary>Repeats for ever, either from the start or back and forth. A loop rests while its node is hidden.</summary>
    public Tween Looping(bool backAndForth = true)
    {
        _loops = true;
        _swings = backAndForth;
        return this;
    }

    /// <summary>Adds a call for when the end is reached; a stopped tween makes none.</summary>
    public Tween Then(Action action)
    {
        _then += action;
        return this;
    }

    public void Stop() => IsRunning = false;

    /// <summary>Jumps to the end.</summary>
    public void Complete()
    {
        if (IsRunning)
        {
            Stop();
            _apply ??= _begin();
            _apply(_ease(1));
            _then?.Invoke();
        }
    }

    internal void Advance(float seconds, TweenRunner runner)
    {
        IsRunning &= !Target.IsDestroyed;
        if (!IsRunning || (_loops && !Target.ActiveInScene))
        {
            return;
        }

        _time += seconds;
        if (_time < 0)
        {
            return;
        }

        if (_apply is null)
        {
            runner.StopRivalsOf(this);
            _apply = _begin();
        }

        if (!_loops && _time >= _duration)
        {
            Complete();
            return;
        }

        _time %= _swings ? 2 * _duration : _duration;
        _apply(_ease(1 - MathF.Abs(1 - _time / _duration)));
    }
}

/// <summary>Advances a host's tweens. One that begins takes its property over from any that moved it before.</summary>
internal sealed class TweenRunner
{
    private readonly List<Tween> _tweens = [];

    public Tween Start(Tween tween)
    {
        _tweens.Add(tween);
        return tween;
    }

    public void StopAll(Node target) => _tweens.FindAll(tween => tween.Target == target).ForEach(tween => tween.Stop());

    public void StopRivalsOf(Tween tween) => _tweens
        .FindAll(other => other.HasBegun && other.Target == tween.Target && other.Property is not null && other.Property == tween.Property)
        .ForEach(other => other.Stop());

    public void Advance()
    {
        for (int i = 0, count = _tweens.Count; i < count; i++)
        {
            Log.Guard((Tween: _tweens[i], Runner: this), static step => step.Tween.Advance(Time.Delta, step.Runner));
        }

        _tweens.RemoveAll(static tween => !tween.IsRunning);
    }
}
