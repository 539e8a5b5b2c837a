using System.Collections;
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Dwarves;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Community.Neighbours;

/// <summary>The computer-run players who keep a lone gardener company, always in the order of their data file.</summary>
/// <remarks>They are stored players like any other. Their one privilege is a daily allowance of coins and goods.</remarks>
internal sealed class Neighbourhood : IReadOnlyList<Player>
{
    private static readonly TimeSpan BetweenLines = TimeSpan.FromHours(1);

    private readonly NeighbourPlan _plan;
    private readonly List<Player> _players;

    /// <summary>Opens the neighbours, and makes those whom the store does not have yet.</summary>
    public Neighbourhood(Session session)
    {
        _plan = NeighbourPlan.Of(session);
        _players = [.. _plan.People.Select(profile => Find(session, profile) ?? Create(session, profile))];
    }

    public int Count => _players.Count;

    public Player this[int index] => _players[index];

    /// <summary>Null for a person.</summary>
    public static NeighbourProfile? ProfileOf(Player player) => player.User.UserName.Contains('-')
        ? Array.Find(NeighbourPlan.Of(player.Session).People, profile => profile.Name == player.User.UserName)
        : null;

    /// <summary>Whether a person of that name would pass for one of the neighbours.</summary>
    public static bool HasNameLike(Session session, string name) =>
        Array.Exists(NeighbourPlan.Of(session).People, profile => PlayerNames.AreAlike(profile.Name, name.TrimEnd([.. "_0123456789"])));

    /// <summary>Whether it is time to do something for a person again; if so, the wait starts anew. Missed turns are not made up.</summary>
    /// <param name="what">Names the wait in the store.</param>
    /// <param name="pause"><see cref="TimeSpan.MaxValue"/> for what happens only once.</param>
    public static bool TakeTurn(Player person, string what, TimeSpan pause)
    {
        var turns = person.State<Memory>().Turns;
        if (turns.TryGetValue(what, out var last) && person.Now - last < pause)
        {
            return false;
        }

        turns[what] = person.Now;
        return true;
    }

    /// <summary>What a neighbour answers a person, or null if they have done so within the hour.</summary>
    public string? NextLine(Player neighbour, Player person)
    {
        var profile = _plan.People[_players.IndexOf(neighbour)];
        if (!TakeTurn(person, $"line of {profile.Name}", BetweenLines))
        {
            return null;
        }

        var heard = person.State<Memory>().LinesHeard;
        var count = heard.GetValueOrDefault(profile.Name);
        heard[profile.Name] = count + 1;
        return count == 0 ? _plan.Introduction : profile.Lines[(count - 1) % profile.Lines.Length];
    }

    public IEnumerator<Player> GetEnumerator() => _players.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Sets coins, free stock and free friend slots to the allowance: nothing piles up, and there is room for more.</summary>
    internal void HandOutAllowance()
    {
        foreach (var neighbour in _players)
        {
            neighbour.User.Money[CurrencyIds.Money] = _plan.DailyCoins;
            neighbour.User.MaxRelationships = neighbour.UsedFriendSlots;
            foreach (var product in neighbour.Config.Products.Values)
            {
                var item = neighbour.Stock.Entry(product.Id);
                (item.Amount, item.Level) = (_plan.DailyUnitsOfEachProduct, neighbour.Config.OrderedStorage[product.Id].Keys.Max());
            }

            foreach (var herb in neighbour.Config.Herbs.Values)
            {
                var item = neighbour.Herbs.Entry(herb.Id);
                (item.Amount, item.Level) = (_plan.DailyUnitsOfEachProduct, neighbour.Config.OrderedStorage[herb.StorageToUse].Keys.Max());
            }
        }
    }

    // A person may have had a name like it first.
    private static Player? Find(Session session, NeighbourProfile profile) =>
        session.Players.FindByName(profile.Name) is { } player && player.User.UserName == profile.Name ? player : null;

    private static Player Create(Session session, NeighbourProfile profile)
    {
        // The passphrase is dropped, so nobody can sign in as a neighbour.
        var neighbour = session.Players.Create().Player;
        session.Players.NameNeighbour(neighbour, profile.Name);
        neighbour.User.Level = (int)profile.Scores[HighscoreType.Experience];
        neighbour.User.EquippedAvatar = profile.Avatar;
        neighbour.Grant(new RewardItem(RewardType.Avatar, profile.Avatar, 1));
        foreach (var feature in Enum.GetValues<FeatureType>())
        {
            neighbour.Unlock(feature);
        }

        return neighbour;
    }

    /// <summary>What the neighbours remember of one player.</summary>
    private sealed class Memory : IPlayerState
    {
        public static string Key => "neighbours";

        public Dictionary<string, DateTime> Turns { get; init; } = [];
        public Dictionary<string, int> LinesHeard { get; init; } = [];
    }
}
