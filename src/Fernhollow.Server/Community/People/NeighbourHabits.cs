using Fernhollow.Server.Community.Neighbours;

namespace Fernhollow.Server.Community.People;

/// <summary>The neighbours accept friendship while they have room for it, and one of them asks first.</summary>
internal sealed class BefriendingHabit : NeighbourHabit
{
    public override void Act(Neighbourhood neighbours, Player person)
    {
        foreach (var neighbour in neighbours.Where(person.HasAsked))
        {
            neighbour.AnswerFriendship(person, accept: HasRoom(neighbour));
        }

        if (person.HasEarned(FeatureType.Relationships) && Neighbourhood.TakeTurn(person, "friend request", TimeSpan.MaxValue))
        {
            neighbours.FirstOrDefault(neighbour => neighbour.MayAsk(person) && HasRoom(neighbour))?.AskFriendship(person);
        }
    }

    private static bool HasRoom(Player neighbour) => neighbour.UsedFriendSlots < neighbour.FriendSlots;
}

/// <summary>The neighbours answer what is typed to them with a set line.</summary>
internal sealed class AnsweringHabit : NeighbourHabit
{
    public override void Act(Neighbourhood neighbours, Player person)
    {
        foreach (var neighbour in neighbours)
        {
            var isAddressed = neighbour.MessagesWith(person).Exists(message => message.Read == default && message.Attachments is null);
            if (isAddressed && !neighbour.IsBlockedWith(person) && neighbours.NextLine(neighbour, person) is { } line)
            {
                neighbour.MarkRead(person);
                neighbour.SendMessage(person, line);
            }
        }
    }
}
