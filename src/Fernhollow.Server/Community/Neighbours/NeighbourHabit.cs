namespace Fernhollow.Server.Community.Neighbours;

/// <summary>Something that the neighbours do. A subclass in a feature's folder is found by itself, and keeps no state of its own.</summary>
/// <remarks>A habit calls the rules that answer people. If one refuses, that turn of the habit is undone and the poll goes on.</remarks>
internal abstract class NeighbourHabit
{
    /// <summary>Once for each store, before any habit's first turn: furnish their parks, found their guilds.</summary>
    /// <remarks>The store remembers it by the name of the class.</remarks>
    public virtual void MoveIn(Neighbourhood neighbours) { }

    /// <summary>A person's poll has come, and will carry whatever they are told now.</summary>
    public virtual void Act(Neighbourhood neighbours, Player person) { }
}
