namespace Fernhollow.Server.Community.Neighbours;

/// <summary>Gives the neighbours their turn whenever a person's poll comes, so that a server without players does nothing.</summary>
internal sealed class NeighbourFeature : ServerFeature
{
    private readonly List<NeighbourHabit> _habits = Discovery.All<NeighbourHabit>();

    public override void Map(Routes routes) { }

    public override void OnNotificationPoll(Player player)
    {
        if (!player.Session.Options.Neighbours)
        {
            return;
        }

        // The first neighbour remembers what concerns them all.
        var neighbours = new Neighbourhood(player.Session);
        if (Neighbourhood.TakeTurn(neighbours[0], "allowance", TimeSpan.FromDays(1)))
        {
            neighbours.HandOutAllowance();
        }

        foreach (var habit in _habits.Where(habit => Neighbourhood.TakeTurn(neighbours[0], habit.GetType().Name, TimeSpan.MaxValue)))
        {
            player.Session.Players.Attempt(() => habit.MoveIn(neighbours));
        }

        _habits.ForEach(habit => player.Session.Players.Attempt(() => habit.Act(neighbours, player)));
    }
}
