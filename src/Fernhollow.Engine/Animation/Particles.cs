using System.Runtime.InteropServices;

namespace Fernhollow.Engine.Animation;

/// <summary>What a particle effect throws, and how. Ranges are drawn from for every particle.</summary>
public sealed record ParticleEffect(params Sprite?[] Sprites)
{
    /// <summary>Particles thrown at once on playing.</summary>
    public int Burst { get; init; }

    public float PerSecond { get; init; }

    /// <summary>How long <see cref="PerSecond"/> goes on; until stopped by default.</summary>
    public float Duration { get; init; } = float.PositiveInfinity;

    public (float Min, float Max) Life { get; init; } = (0.6f, 0.9f);

    public (float Min, float Max) Speed { get; init; } = (150, 300);

    /// <summary>Degrees, counter-clockwise from the right.</summary>
    public (float Min, float Max) Direction { get; init; } = (0, 360);

    /// <summary>Degrees a second.</summary>
    public (float Min, float Max) Spin { get; init; }

    public (float Min, float Max) Scale { get; init; } = (0.6f, 1);

    /// <summary>The share of its scale that a particle has left when it ends.</summary>
    public float EndScale { get; init; } = 1;

    public Vector2 Gravity { get; init; }

    public Color Color { get; init; } = Color.White;

    /// <summary>Whether particles stay where they were thrown when the node moves on.</summary>
    public bool LeftBehind { get; init; }
}

/// <summary>A node that throws particles from all over its rectangle.</summary>
public sealed class Particles(ParticleEffect effect) : Node, IAnimate
{
    private const float FadeInShare = 0.1f, FadeOutShare = 0.35f;

    private readonly List<Particle> _alive = [];
    private readonly Random _chance = new(Chance.Source.Next());
    private float _emittingFor;
    private float _owed;
    private Vector2 _lastPlace;

    /// <summary>Raised when the last particle has gone and no more will come.</summary>
    public event Action? Stopped;

    /// <summary>Raised for each particle that enters <see cref="Trigger"/>, which ends it.</summary>
    public event Action? TriggerEntered;

    public ParticleEffect Effect { get; set; } = effect;

    public bool PlayOnEnable { get; init; }

    public Node? Trigger { get; set; }

    public bool IsPlaying => _emittingFor > 0 || _alive.Count > 0;

    public void Play()
    {
        _emittingFor = Effect.PerSecond > 0 ? Effect.Duration : 0;
        Emit(Effect.Burst);
    }

    public void Emit(int count)
    {
        _lastPlace = WorldPosition;
        for (var i = 0; i < count; i++)
        {
            var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(Pick(Effect.Direction)));
            _alive.Add(new Particle
            {
                Sprite = Effect.Sprites[_chance.Next(Effect.Sprites.Length)],
                Place = Rect.Min + Size * new Vector2(_chance.NextSingle(), _chance.NextSingle()),
                Velocity = new Vector2(cosine, sine) * Pick(Effect.Speed),
                Life = Pick(Effect.Life),
                Spin = float.DegreesToRadians(Pick(Effect.Spin)),
                Scale = Pick(Effect.Scale),
            });
        }
    }

    /// <summary>Throws no more; what is in the air flies on unless it is cleared.</summary>
    public void Stop(bool clear = false)
    {
        _emittingFor = 0;
        if (clear)
        {
            _alive.Clear();
            Redraw();
        }
    }

    void IAnimate.Animate(float seconds)
    {
        if (!IsPlaying)
        {
            return;
        }

        Move(seconds);
        _owed += Effect.PerSecond * Math.Min(Math.Min(seconds, Effect.Life.Min), _emittingFor);
        _emittingFor = Math.Max(0, _emittingFor - seconds);
        Emit((int)_owed);
        _owed %= 1;
        Redraw();
        if (!IsPlaying)
        {
            Stopped?.Invoke();
        }
    }

    protected internal override void Draw(Painter painter)
    {
        foreach (var particle in _alive)
        {
            if (particle.Sprite is not { } sprite)
            {
                continue;
            }

            var t = particle.Age / particle.Life;
            var alpha = Effect.Color.A * Ease.Between(t, 0, FadeInShare) * Ease.Between(1 - t, 0, FadeOutShare);
            var pose = Matrix3x2.CreateScale(particle.Scale * float.Lerp(1, Effect.EndScale, t))
                * Matrix3x2.CreateRotation(particle.Spin * particle.Age);
            pose.Translation = particle.Place;
            painter.DrawSprite(sprite, new Rect(-sprite.Size / 2, sprite.Size), Effect.Color.WithAlpha(alpha), pose);
        }
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable)
        {
            Play();
        }
    }

    protected override void OnDisable() => Stop(clear: true);

    private void Move(float seconds)
    {
        var drift = Effect.LeftBehind ? ToLocal(_lastPlace) : default;
        var entered = 0;
        foreach (ref var particle in CollectionsMarshal.AsSpan(_alive))
        {
            particle.Age += seconds;
            particle.Velocity += Effect.Gravity * seconds;
            particle.Place += particle.Velocity * seconds + drift;
            if (Trigger?.WorldBounds.Contains(ToWorld(particle.Place)) == true)
            {
                particle.Age = particle.Life;
                entered++;
            }
        }

        _alive.RemoveAll(static particle => particle.Age >= particle.Life);
        while (entered-- > 0)
        {
            TriggerEntered?.Invoke();
        }
    }

    private float Pick((float Min, float Max) range) => float.Lerp(range.Min, range.Max, _chance.NextSingle());

    private struct Particle
    {
        public Sprite? Sprite;
        public Vector2 Place, Velocity;
        public float Age, Life, Spin, Scale;
    }
}
