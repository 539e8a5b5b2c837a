namespace Fernhollow.Game.Community.City;

/// <summary>The balloon, which flies between its landing stage and a place far off.</summary>
/// <param name="waypoints">Its way, from the landing stage on.</param>
public sealed class BalloonHandler(params Vector2[] waypoints) : Image(Art.Get("City/Balloon"))
{
    private const float WaitSeconds = 0.5f, FlightSeconds = 4;

    public bool IsAtHouse => Position == waypoints[0];

    public void SetPosition(bool isLanded)
    {
        this.StopTweens();
        Position = isLanded ? waypoints[0] : waypoints[^1];
    }

    /// <param name="isLanded">True takes off, false lands.</param>
    public void StartAnim(bool isLanded)
    {
        this.StopTweens();
        this.MoveThrough((isLanded ? waypoints : waypoints.Reverse()).Skip(1), FlightSeconds, Ease.InOutSine).Delayed(WaitSeconds);
    }

    protected override void OnCreate() => (Size, Pivot) = (Sprite?.Size ?? default, Anchor.Bottom);
}
