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

/// <summary>The neighbours read all that a person writes to them, and answer what is typed with a set line.</summary>
internal sealed class AnsweringHabit : NeighbourHabit
{
    public override void Act(Neighbourhood neighbours, Player person)
    {
        foreach (var neighbour in neighbours)
        {
            var messages = neighbour.MessagesWith(person);
            if (messages.Exists(message => message.Read == default))
            {
                neighbour.MarkRead(person);
            }

            var hasLastWord = messages.Find(message => message.Attachments is null)?.Sender == person.Id;
            if (hasLastWord && !neighbour.IsBlockedWith(person) && neighbours.NextLine(neighbour, person) is { } line)
            {
                neighbour.SendMessage(person, line);
            }
        }
    }
}
