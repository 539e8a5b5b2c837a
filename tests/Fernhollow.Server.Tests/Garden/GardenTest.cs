/*
 * Sets up a player on a fresh test server and gives the garden tests their shared moves. xUnit
 * makes a new instance for each test case, so stock, money and bare plots do not carry over. Tests
 * build actions with Plant, Water and Harvest, send them through Do or DoAt, move time on with
 * Wait, and read the outcome through Ada, Spent or Load.
 */
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Tests.Garden;

/// <summary>A rich player with a bare first garden and ten tomatoes.</summary>
public abstract class GardenTest : IDisposable
{
    protected const int Home = 2000, Carrot = 1, Tomato = 5, TomatoSeconds = 480, Coins = CurrencyIds.Money, Gems = CurrencyIds.Premium;
    protected const long Fortune = 1_000_000;

    protected GardenTest()
    {
        Ada = Test.NewPlayer();
        Ada.Arrange(player =>
        {
            player.User.Money = new() { [Coins] = Fortune, [Gems] = Fortune, [CurrencyIds.RainbowCoins] = Fortune };
            player.Stock.Add(Tomato, 10);
            player.Unlock(FeatureType.Summerrain);
            player.Unlock(FeatureType.GardenSelection);
            // Takes off whatever blocks a new garden's plots, so that tests can plant at once or
            // place blockers of their own.
            Array.ForEach(player.Garden(Home).Plots, plot => plot.Blocker = null);
        });
    }

    protected static FernConfigData Config => TestServer.ShippedData.Config;
    protected TestServer Test { get; } = new();
    protected ProtocolClient Ada { get; }
    protected DateTime Now => Test.Clock.GetUtcNow().UtcDateTime;
    protected int Harvests => Ada.User.EntityStatistics.FieldsHarvested;

    public void Dispose()
    {
        Test.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static FieldAction Plant(int fieldId = 0, int product = Tomato) => new(fieldId, FieldActionType.plant, ProductId: product);

    protected static FieldAction Water(int fieldId = 0) => new(fieldId, FieldActionType.water);

    protected static FieldAction Harvest(int fieldId = 0) => new(fieldId, FieldActionType.harvest);

    protected void Wait(double seconds) => Test.Clock.Advance(TimeSpan.FromSeconds(seconds));

    /// <summary>
    /// Counts down from Fortune, so it covers the whole test so far, and income in the same
    /// currency lowers it.
    /// </summary>
    protected long Spent(int currency) => Fortune - Ada.User.Money[currency];

    protected GardenApplyResponseData Do(params FieldAction[] actions) => DoAt(Now, actions);

    /// <summary>
    /// The time is the key that the actions are filed under, while the send time is still Now; the
    /// gap between them lets a test report actions late or ahead of time.
    /// </summary>
    protected GardenApplyResponseData DoAt(DateTime time, params FieldAction[] actions) =>
        Ada.Call(ApiCalls_Garden.GardenApply, new(Home, new() { [time] = [.. actions] }, Now));

    protected FieldData[] Load() => Ada.Call(ApiCalls_Garden.GardenLoad, new(Home)).Fields;

    /// <summary>The time left as the client works it out, before it doubles that for aphids.</summary>
    protected double SecondsLeft(FieldData tomato) => TomatoSeconds - (Now - tomato.StartTime).TotalSeconds;
}
