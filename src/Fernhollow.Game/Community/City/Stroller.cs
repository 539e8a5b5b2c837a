/*
 * Walks a figure between two points in a routine without end, which OnEnable starts from the first
 * point.
 */
namespace Fernhollow.Game.Community.City;

/// <summary>Somebody who walks up and down a lane, and rests at each end.</summary>
internal sealed class Stroller(string skin, Vector2 start, Vector2 end) : Figure("Customer", skin, "walk")
{
    private const float Pace = 70, RestSeconds = 3;

    protected override void OnEnable()
    {
        base.OnEnable();
        Size = new Vector2(130, 200);
        Pivot = Anchor.Bottom;
        Position = start;
        StartRoutine(Stroll());
    }

    private IEnumerator<Wait> Stroll()
    {
        for (var goal = end; ; goal = goal == end ? start : end)
        {
            // Compared before the move, while Position is still the end being left, so the figure
            // faces its new goal.
            Mirrored = goal.X < Position.X;
            Play("walk");
            // Distance divided by pace gives every lane the same walking speed: 700 units take 10
            // seconds.
            yield return this.MoveTo(goal, Vector2.Distance(Position, goal) / Pace, Ease.Linear).Done;
            Play("idle_loop");
            yield return Wait.Seconds(RestSeconds);
        }
    }
}
