/*
 * Keeps rankings of players and answers requests for highscore lists. OnPlayerChanged writes a
 * player's scores to the session's rankings under each type's wire name, and List reads them back
 * under that name. Measures picks the path in List: a type with an entry comes from its stored
 * ranking, while any other is put to the IHighscoreSource implementations.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Community.Neighbours;

namespace Fernhollow.Server.Community.People;

/// <summary>Answers for the rankings that are not of players. Every implementation is found.</summary>
internal interface IHighscoreSource
{
    /// <param name="index">The contest's id or the quarter, as the client sent it; null for a ranking that has none.</param>
    /// <returns>Null for a measure that is not its own.</returns>
    List<Highscore>? List(Player player, HighscoreType type, bool top, string? index);
}

/// <summary>The rankings of players, kept in step with their books.</summary>
internal sealed class HighscoreFeature : ServerFeature
{
    public const int TopPlaces = 25, Reach = 12;

    private static readonly Dictionary<string, HighscoreType> Types = Enum.GetValues<HighscoreType>().ToDictionary(type => type.WireName());
    private static readonly Lazy<List<IHighscoreSource>> Sources = new(Discovery.All<IHighscoreSource>);

    /// <summary>
    /// An entry here both fills a ranking and keeps List from asking the sources for that type.
    /// </summary>
    private static readonly Dictionary<HighscoreType, Func<Player, long>> Measures = new()
    {
        [HighscoreType.Experience] = player => player.User.Level,
        [HighscoreType.SoftCurrency] = player => player.Wallet[CurrencyIds.Money],
        [HighscoreType.Customers] = player => player.ScoreOf(Deed.Customers),
        [HighscoreType.MonsterPlants] = player => player.ScoreOf(Deed.MonsterPlants),
        [HighscoreType.Honeys] = player => player.ScoreOf(Deed.Honeys),
        [HighscoreType.SnailRace] = player => player.ScoreOf(Deed.SnailRaces),
        [HighscoreType.SnailProduction] = player => player.ScoreOf(Deed.SnailProductions),
    };

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Highscore.Highscore, (player, request) => List(player, request.Type, request.Top, null));
        routes.Map(ApiCalls_Highscore.HighscoreIndexed, (player, request) => List(player, request.Type, request.Top, request.Index));
    }

    public override void OnPlayerChanged(Player player)
    {
        if (player.User.UserName == "")
        {
            return;
        }

        var neighbour = Neighbourhood.ProfileOf(player);
        foreach (var (type, measure) in Measures)
        {
            // The measure runs only when the left side is null, as it is for a player without a
            // neighbour's profile.
            var score = neighbour?.Scores.GetValueOrDefault(type) ?? measure(player);
            // Two players at level 10 with 500 and 700 experience have equal scores, so their
            // experience is stored to tell them apart. The other rankings store 0.
            var tieBreak = type == HighscoreType.Experience ? neighbour?.Experience ?? player.User.Experience : 0;
            player.Session.Ranking(type.WireName()).Set(player, score, tieBreak);
        }
    }

    private static HighscoreData List(Player player, string name, bool top, string? index)
    {
        var type = Types.Known(name);
        if (!Measures.ContainsKey(type))
        {
            // The query is lazy, so asking stops at the first source that does not return null. An
            // empty list counts as an answer.
            var answers = Sources.Value.Select(source => source.List(player, type, top, index));
            return new(answers.FirstOrDefault(answer => answer is not null) ?? []);
        }

        player.Require(FeatureType.Highscores);
        var ranking = player.Session.Ranking(name);
        var places = top ? ranking.Top(TopPlaces) : ranking.Around(player, Reach);
        var rows = places.ConvertAll(place => Highscore.Of(place.Rank, place.Score, place.TieBreak) with
        {
            MemberId = place.PlayerId,
            UserData = player.Session.Players.Known(place.PlayerId).PublicFace,
        });
        // The player's own rank is sought only among the fetched places, so it is null for someone
        // at rank 40 who asks for the top 25.
        return new(rows, places.Find(place => place.PlayerId == player.Id)?.Rank);
    }
}
