namespace Fernhollow.Engine.Animation;

/// <summary>Plays one of its clips at a time. Hiding the node stops it where it is.</summary>
public sealed class ClipPlayer(params IEnumerable<Clip> clips) : Component, IAnimate
{
    private readonly Dictionary<string, Clip> _clips = clips.ToDictionary(clip => clip.Name);
    private Clip? _playing;
    private float _time;
    private int _plays;

    /// <summary>Raised with the name of a clip that has reached its end.</summary>
    public event Action<string>? Finished;

    /// <summary>The clip that starts whenever the node is shown.</summary>
    public string? DefaultClip { get; set; }

    public float Speed { get; set; } = 1;

    /// <summary>Adds a clip, or replaces the one of that name.</summary>
    public void Add(Clip clip) => _clips[clip.Name] = clip;

    public bool Has(string name) => _clips.ContainsKey(name);

    public bool IsPlaying(string? name = null) => _playing is not null && (name is null || _playing.Name == name);

    /// <summary>Starts a clip from its beginning and takes its first pose at once.</summary>
    /// <returns>A wait of the clip's length.</returns>
    public Wait Play(string name)
    {
        var clip = _playing = _clips[name];
        _time = 0;
        _plays++;
        clip.Pose(0);
        return Wait.Seconds(clip.Length / Speed);
    }

    public void Stop()
    {
        _playing = null;
        _plays++;
    }

    /// <summary>Stops, and takes a clip's pose at a progress from 0 to 1.</summary>
    public void Sample(string name, float progress)
    {
        Stop();
        _clips[name].Pose(progress);
    }

    void IAnimate.Animate(float seconds)
    {
        if (_playing is not { } clip)
        {
            return;
        }

        var from = _time;
        var to = _time + seconds * Speed;
        var play = _plays;
        var ended = !clip.Loops && to >= clip.Length;
        _time = ended ? clip.Length : to % clip.Length;
        _playing = ended ? null : clip;
        clip.Pose(ended ? 1 : _time / clip.Length);
        for (var i = 0; i < clip.Events.Count && play == _plays; i++)
        {
            if (clip.Events[i].Seconds >= from && (clip.Events[i].Seconds < to || ended))
            {
                clip.Events[i].Raise();
            }
        }

        if (ended)
        {
            Finished?.Invoke(clip.Name);
        }
    }

    protected override void OnEnable()
    {
        if (DefaultClip is not null && _playing is null)
        {
            Play(DefaultClip);
        }
    }

    protected override void OnDisable() => Stop();
}
