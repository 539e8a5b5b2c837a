using Fernhollow.Model.Community.People;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Community.Neighbours;

/// <summary>Who the neighbours are, and what they are given each day.</summary>
/// <param name="Introduction">The first thing that each of them says to a person.</param>
[ServerFile(FileName)]
internal sealed record NeighbourPlan(int DailyCoins, int DailyUnitsOfEachProduct, string Introduction, NeighbourProfile[] People)
{
    public const string FileName = "Neighbours";

    public static NeighbourPlan Of(Session session) => session.Data.Read<NeighbourPlan>(FileName);
}

/// <summary>One neighbour.</summary>
/// <param name="Name">Holds a hyphen, as no person's name can.</param>
/// <param name="Scores">What the rankings show, whatever the neighbour owns. That of experience is the level.</param>
/// <param name="Lines">What they answer, in turn.</param>
internal sealed record NeighbourProfile(string Name, int Avatar, int Experience, Dictionary<HighscoreType, long> Scores, string[] Lines);
