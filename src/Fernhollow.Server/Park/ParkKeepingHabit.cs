using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Community.People;

namespace Fernhollow.Server.Park;

/// <summary>Each neighbour keeps a park of their own look, and once a day one of a person's friends among them visits back.</summary>
internal sealed class ParkKeepingHabit : NeighbourHabit
{
    public override void MoveIn(Neighbourhood neighbours)
    {
        foreach (var (neighbour, look) in neighbours.Zip(neighbours[0].Data.Read<ParkLooks>(ParkLooks.FileName)))
        {
            neighbour.Session.Players.Attempt(() => look.Furnish(neighbour));
        }
    }

    public override void Act(Neighbourhood neighbours, Player person)
    {
        Player[] friends = [.. neighbours.Where(neighbour => neighbour.IsFriendOf(person) && neighbour.CanCollectAt(person))];
        if (friends is not [] && Neighbourhood.TakeTurn(person, "park visit", TimeSpan.FromDays(1)))
        {
            ParkVisitFeature.Collect(friends[person.Random.Next(friends.Length)], person, person.Config.VisitParkCollectCurrencyLimit);
        }
    }
}
