/*
 * Carries a pooled icon through one Flight at a time. SetupProduct stores the flight and starts
 * Travel, which hops, circles the target if asked, and lands; Abort replaces whatever is left with
 * the landing. These paths and OnDisable end in Arrive, which reports to the caller and hands the
 * icon back to the service. A null _flight marks an icon that is at rest, and keeps an arrival
 * from being reported twice.
 */
namespace Fernhollow.Game.Ui.Flying;

/// <summary>What a flying icon shows and where it goes, in world points.</summary>
internal sealed record Flight(Sprite? Picture, Vector2 From, Vector2 Target, Action? Arrived, bool HasTrail, bool Circles)
{
    public Sprite? Foreground { get; init; }
    public float TimeToReachSpawnPos { get; init; } = 0.35f;
    public int? TrailOrder { get; init; }
}

/// <summary>A pooled icon that hops out of its place and then swoops to its target.</summary>
public sealed class FlyingIcon : Icon
{
    private const float SpawnRadius = 130, HopHeight = 100, Bend = 350, TimeToReachDestinationPos = 0.6f;
    private const float CirclingRadius = 250, CirclingSeconds = 3, CirclingSpeed = MathF.PI;

    private readonly SpawnFlyingIconsService _service;
    private readonly Icon _foreground = new(IconSize.Small);
    private readonly Particles _trail = new(Sparkles.Trail);
    private Flight? _flight;

    internal FlyingIcon(SpawnFlyingIconsService service) : base(IconSize.Medium)
    {
        _service = service;
        this.IgnoreLayout().With(_trail, _foreground);
    }

    internal void SetupProduct(Flight flight)
    {
        _flight = flight;
        Active = true;
        Scale = Vector2.One;
        WorldPosition = flight.From;
        (Sprite, _foreground.Sprite, _trail.SortingOrder) = (flight.Picture, flight.Foreground, flight.TrailOrder);
        // Under an inactive parent there is no flight to show, so the icon arrives at once and the
        // caller still gets the callback.
        if (ActiveInScene)
        {
            StartRoutine(Travel(flight));
        }
        else
        {
            Arrive();
        }
    }

    internal void Abort()
    {
        // Icons resting in the pool have no flight and are passed over. The others land from
        // wherever they are, since Swoop starts at the current position.
        if (_flight is { } flight)
        {
            StopAllRoutines();
            StartRoutine(Land(flight));
        }
    }

    // Hidden on the way, the icon still owes its caller the arrival; but nobody is left to hear it when the scene ends.
    protected override void OnDisable()
    {
        if (_service.Exists() && _service.Node.ActiveInScene)
        {
            Arrive();
        }
    }

    // The dip comes early and is shallow, so that an icon from the lowest fields stays in the window.
    private static float SpawnCurve(float t) => 0.3f * Ease.Hump(Ease.OutQuad(t));

    private IEnumerator<Wait> Travel(Flight flight)
    {
        // The cosine of a random angle gives a purely horizontal offset between -130 and 130.
        var sideways = new Vector2(MathF.Cos(Chance.Range(0, MathF.Tau)) * SpawnRadius, 0);
        yield return Move(flight.TimeToReachSpawnPos, t => flight.From + sideways * t + new Vector2(0, Ease.Hump(t) * HopHeight));
        if (flight.Circles)
        {
            // The swoop ends at angle 0 of the circle, just where the circling begins, so the icon
            // does not jump. Three seconds at half a turn each make one and a half turns, and the
            // landing starts from the left of the target.
            yield return Swoop(flight, flight.Target + new Vector2(CirclingRadius, 0));
            yield return Move(CirclingSeconds, t => flight.Target + CirclingRadius * Direction(t * CirclingSeconds * CirclingSpeed));
        }

        yield return Wait.For(Land(flight));

        static Vector2 Direction(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));
    }

    private IEnumerator<Wait> Land(Flight flight)
    {
        yield return Swoop(flight, flight.Target);
        Arrive();
    }

    private Wait Swoop(Flight flight, Vector2 to)
    {
        if (flight.HasTrail)
        {
            _trail.Play();
        }

        var from = WorldPosition;
        return Move(TimeToReachDestinationPos, t => Vector2.Lerp(from, to, t) - new Vector2(0, Bend * SpawnCurve(t)));
    }

    private Wait Move(float seconds, Func<float, Vector2> place)
    {
        return Wait.For(Steps());

        IEnumerator<Wait> Steps()
        {
            // The share of time is capped at 1, so a long last frame still ends exactly on the
            // goal: 0.62 of 0.6 seconds counts as 1. With a duration of zero the icon is not
            // moved.
            for (var elapsed = 0f; elapsed < seconds;)
            {
                yield return Wait.Frame;
                elapsed += Time.Delta;
                WorldPosition = place(Math.Min(elapsed / seconds, 1));
            }
        }
    }

    private void Arrive()
    {
        if (_flight is not { } flight)
        {
            return;
        }

        // Cleared before Active is, because going inactive raises OnDisable, which calls Arrive
        // again and must find nothing to do. The icon is released only after the callback, so
        // icons thrown by the callback cannot take this one from the pool.
        _flight = null;
        Sprite = null;
        _foreground.Sprite = null;
        Active = false;
        flight.Arrived?.Invoke();
        _service.Release(this);
    }
}
