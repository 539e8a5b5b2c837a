using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Fixture;

/// <summary>What one feature books on both sides, as lines that must be the same in any order. Every implementation is found.</summary>
/// <remarks>Leave out what is zero or absent, and anything that time alone changes.</remarks>
public interface IBooks
{
    IEnumerable<string> OnClient(Play game);

    IEnumerable<string> OnServer(Player player);
}
