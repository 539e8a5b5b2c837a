/*
 * Checks small parts of the backend by themselves, without a host or server: the list of time
 * checks, reading and escaping JSON, and the rounding of bonuses.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.Json;
using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Game.Tests.Core.Backend;

public sealed class BackendPiecesTests
{
    [Fact]
    public void Time_checks_fire_newest_first_and_may_change_the_list()
    {
        var (checks, fired) = (new TimeChecks(), "");
        Action doomed = () => fired += "x";
        checks.Add(() => fired += "a", 2, repeat: true);
        checks.Add(doomed, 2, repeat: true);
        // On the second tick this one goes first as the newest, removes "x" before its turn and
        // adds "c". Even with an interval of 0, "c" waits for the third tick, while "a" comes
        // again on ticks four and six.
        checks.Add(
            () =>
            {
                fired += "b";
                checks.Remove(check => check.Action == doomed);
                checks.Add(() => fired += "c", 0, repeat: false);
            },
            2,
            repeat: false);

        for (var tick = 0; tick < 6; tick++)
        {
            checks.Advance(1);
            fired += "|";
        }

        Assert.Equal("|ba|c|a||a|", fired);
    }

    /// <summary>
    /// "Teleport" is dropped along with its nested value, but "23" is a number and stays as a key
    /// without a name.
    /// </summary>
    [Fact]
    public void Unknown_features_in_a_blob_are_passed_over() => Assert.Equal(
        [FeatureType.Research, (FeatureType)23],
        JsonConvert.DeserializeObject<Dictionary<FeatureType, DateTime>>(
            """{"Research":"2026-01-01T00:00:00Z","Teleport":{"odd":[1]},"23":"2026-01-02T00:00:00Z"}""",
            new UnknownEnumConverter())?.Keys);

    [Fact]
    public void Escaping_keeps_whole_surrogate_pairs_only() =>
        Assert.Equal("""a\n\"<\/b/😀\ud83d!\u2028""", StringConvert.EscapeString("a\n\"</b/😀\ud83d!\u2028"));

    [Fact]
    public void Bonuses_round_as_the_bank_and_the_rewards_promise()
    {
        // 250 with 10 percent would be 275 but gives 270, and 99 gains nothing from 50 percent.
        // Coins go from 16.5 to 17 and from 3.3 to 3.
        Assert.Equal((270, 99), (Prices.WithExchangeBonus(250, 10), Prices.WithExchangeBonus(99, 50)));
        Assert.Equal((17, 3), (Prices.WithCoinBonus(CurrencyIds.Money, 15, 10), Prices.WithCoinBonus(CurrencyIds.Premium, 3, 10)));
    }
}
