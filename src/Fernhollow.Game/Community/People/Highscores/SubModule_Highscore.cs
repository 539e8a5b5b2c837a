/*
 * Answers requests for rankings from a cache keyed by measure and by top or surroundings, or else
 * posts to the backend. Both ways end in OnGetHighscore, which a fresh entry raises before
 * GetHighscores returns, so a listener must be ready before it asks. The two guild contest
 * measures also need an index that says which contest or quarter is meant.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Game.Community.People.Highscores;

/// <summary>Fetches the rankings, and keeps each for two minutes.</summary>
public sealed class SubModule_Highscore : SubModule<SubModule_Highscore>
{
    private static readonly TimeSpan s_freshFor = TimeSpan.FromMinutes(2);

    private readonly Dictionary<(HighscoreType, bool Top), HighscoreData> _cache = [];

    public event Action<HighscoreData, HighscoreType>? OnGetHighscore;
    public event Action<string>? OnGetHighscoreFail;

    /// <summary>Raises <see cref="OnGetHighscore"/>: at once for a list that is still fresh, or else with the answer.</summary>
    /// <param name="top">False asks for the part around the player.</param>
    public void GetHighscores(HighscoreType type, bool top)
    {
        var now = FernDateTime.UtcNow;
        // A list kept at 12:00:00 still serves at 12:01:59, but at 12:02:00 it is asked for again.
        if (_cache.TryGetValue((type, top), out var kept) && now - kept.LastUpdated < s_freshFor)
        {
            OnGetHighscore?.Invoke(kept, type);
        }
        else if (type is not (HighscoreType.Active_GuildContest or HighscoreType.GuildContest_Quarter))
        {
            Post(ApiCalls_Highscore.Highscore, new(type.WireName(), top), Keep, Fail);
        }
        else if (IndexOf(type, now) is { } index)
        {
            Post(ApiCalls_Highscore.HighscoreIndexed, new(type.WireName(), top, index), Keep, Fail);
        }
        else
        {
            // With no guild contest running there is nothing to ask for, so listeners get an empty
            // list, which is not cached.
            OnGetHighscore?.Invoke(new([]), type);
        }

        void Keep(HighscoreData answer)
        {
            // Freshness counts from the arrival of the answer, by the same clock that reads it.
            _cache[(type, top)] = answer with { LastUpdated = FernDateTime.UtcNow };
            OnGetHighscore?.Invoke(_cache[(type, top)], type);
        }

        void Fail(string error) => OnGetHighscoreFail?.Invoke(error);
    }

    private static string? IndexOf(HighscoreType type, DateTime now) =>
        type == HighscoreType.GuildContest_Quarter ? HighscoreNames.QuarterOf(now)
        : ConfigManager.Config.GetCurrentGuildContest(now) is { } contest ? $"{contest.Id}"
        : null;
}
