/*
 * Checks that statistics logged while their address answers with 503 are kept by the client and
 * delivered once the network is back, on both the development and the shipped path.
 */
using System.Net;
using Fernhollow.Server.Services;

namespace Fernhollow.Journeys.Services;

public sealed class StatisticsJourneys
{
    [Theory]
    [InlineData(false, "gs/batch")]
    [InlineData(true, "batch")]
    public void Statistics_that_could_not_be_sent_reach_the_server_after_a_restart(bool dev, string path)
    {
        using var game = new Play(dev: dev);
        game.StorePlayer(player => player.User.Level = 7);
        game.Network.Answer(path, HttpStatusCode.ServiceUnavailable);
        game.Start();
        GameManager.GameStats.LoggingHandler.Log(3, 20, CurrencyIds.Money, "Buy", "Seed", "Tomato");
        Assert.Empty(game.OnServer(StatisticsFeature.Kept));

        game.Network.Restore();
        game.Restart();
        // The second restart gives a record the chance to be sent twice; Assert.Single below fails
        // if the purchase or the region arrives again.
        game.Restart();

        var kept = game.OnServer(StatisticsFeature.Kept);
        Assert.All(kept, record => Assert.Equal(7, (int?)record["userLevel"]));
        Assert.Equal(20, (int?)Assert.Single(kept, record => (string?)record["action"] == "Buy")["money"]);
        Assert.Equal("GBR", (string?)Assert.Single(kept, record => (string?)record["batchType"] == "region")["region"]);
    }
}
