namespace Fernhollow.Journeys.Playthrough;

/// <summary>How long a player sits at the game and stays away from it. Nobody plays at night.</summary>
internal sealed record Habits(TimeSpan FirstSitting, TimeSpan Visit, TimeSpan Absence, bool LeavesItRunning)
{
    public static Habits Keen { get; } = new(TimeSpan.FromMinutes(45), TimeSpan.FromMinutes(10), TimeSpan.FromHours(3), false);

    public static Habits Casual { get; } = new(TimeSpan.FromMinutes(15), TimeSpan.FromMinutes(4), TimeSpan.FromHours(6), true);
}
