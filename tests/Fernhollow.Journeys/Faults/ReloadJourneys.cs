using System.Runtime.CompilerServices;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Services;
using Fernhollow.Journeys.Trade;

namespace Fernhollow.Journeys.Faults;

[Long, Untold]
public sealed class ReloadJourneys(ITestOutputHelper output)
{
    private const int WarmUps = 5, Reloads = 50;

    // A scene that stayed behind would cost megabytes at each reload.
    private const long MostGrowthBytes = 2 << 20;

    [Fact]
    public void Fifty_reloads_leave_memory_and_handlers_level_and_no_old_scene_behind()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 12, 3006, 3202, 3301);
            player.LineUp(new Dictionary<int, int> { [1] = 1 });
        });
        for (var reload = 0; reload < WarmUps; reload++)
        {
            VisitAndReload(game);
        }

        var before = Measure(game);
        var oldScenes = Enumerable.Range(0, Reloads).Select(_ => VisitAndReload(game)).ToList();
        var after = Measure(game);
        output.WriteLine($"{before} before, {after} after {Reloads} reloads");
        if (oldScenes.Find(scene => scene.IsAlive)?.Target is { } survivor)
        {
            Assert.Fail($"An old scene is held by {new ObjectGraph(game.Host).PathTo(survivor)}");
        }

        Assert.Equal(before.Handlers, after.Handlers);
        Assert.InRange(after.Bytes - before.Bytes, long.MinValue, MostGrowthBytes);
    }

    /// <returns>The game manager of the scene that was left, which any node of that scene would keep alive.</returns>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference VisitAndReload(Play game)
    {
        game.Click("Close", game.Greet(game.Customers[0]));
        game.Click(MainUI.Instance.QuestButton);
        game.Click("Close", game.Screen<UIQuestMain>());
        game.Click(MainUI.Instance.PremiumButtonTop);
        game.Click("Close", game.Screen<UIPremiumShop>());
        game.OpenSettings();
        var scene = new WeakReference(GameManager.Instance);
        GameManager.Instance.ReloadScene(save: true);
        game.WaitForReload();
        return scene;
    }

    private static (long Bytes, int Handlers) Measure(Play game)
    {
        game.Logged.Clear();
        game.Network.Calls.Clear();
        var handlers = CountHandlers(game);
        return (GC.GetTotalMemory(forceFullCollection: true), handlers);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static int CountHandlers(Play game) => new ObjectGraph(game.Host).Handlers;
}
