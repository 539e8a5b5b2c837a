using System.Reflection;
using System.Runtime.CompilerServices;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Services;
using Fernhollow.Journeys.Trade;
using Xunit.Abstractions;

namespace Fernhollow.Journeys.Faults;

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
        var oldScenes = Enumerable.Range(0, WarmUps).SelectMany(_ => VisitAndReload(game)).ToList();
        oldScenes.RemoveAll(_ => true);
        var before = Measure(game);
        for (var reload = 1; reload < Reloads; reload++)
        {
            oldScenes.AddRange(VisitAndReload(game).Take(1));
        }

        oldScenes.AddRange(VisitAndReload(game));
        GC.Collect();
        var survivors = oldScenes.Select(old => old.Target?.GetType().Name).OfType<string>().ToList();
        oldScenes = [];
        var after = Measure(game);
        output.WriteLine($"{before} before, {after} after {Reloads} reloads");
        Assert.True(survivors.Count == 0, string.Join(", ", survivors.CountBy(name => name)));
        Assert.Equal(before.Handlers, after.Handlers);
        Assert.InRange(after.Bytes - before.Bytes, long.MinValue, MostGrowthBytes);
    }

    /// <returns>The game manager of the scene that was left, and then all else in it.</returns>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<WeakReference> VisitAndReload(Play game)
    {
        game.Click("Close", game.Greet(game.Customers[0]));
        game.Click(MainUI.Instance.QuestButton);
        game.Click("Close", game.Screen<UIQuestMain>());
        game.Click(MainUI.Instance.PremiumButtonTop);
        game.Click("Close", game.Screen<UIPremiumShop>());
        game.OpenSettings();
        var scene = game.Root.FindAll<SceneObject>(includeInactive: true).Prepend(GameManager.Instance).ToList();
        GameManager.Instance.ReloadScene(save: true);
        game.WaitForReload();
        return [.. scene.Where(each => each.IsDestroyed).Select(each => new WeakReference(each))];
    }

    private static (long Bytes, int Handlers) Measure(Play game)
    {
        game.Logged.Clear();
        game.Network.Calls.Clear();
        var handlers = CountHandlers(game.Host);
        return (GC.GetTotalMemory(forceFullCollection: true), handlers);
    }

    /// <summary>Counts the subscribers of every event that can be reached from the host or from a static field.</summary>
    private static int CountHandlers(GameHost host)
    {
        const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        Assembly[] ours = [typeof(GameHost).Assembly, typeof(LocalizationService).Assembly, typeof(GameManager).Assembly];
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var open = new Stack<object?>([host]);
        var handlers = 0;
        Follow(null, ours.SelectMany(assembly => assembly.GetTypes())
            .Where(type => !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
            .SelectMany(type => type.GetFields(Declared | BindingFlags.Static)).Where(field => !field.IsLiteral));
        while (open.TryPop(out var next))
        {
            if (next is Delegate many && seen.Add(many))
            {
                Array.ForEach(many.GetInvocationList(), each => open.Push(each.Target));
            }
            else if (next is Array array && !array.GetType().GetElementType()!.IsPrimitive && seen.Add(array))
            {
                array.Cast<object?>().ToList().ForEach(open.Push);
            }
            else if (next is not null && IsFollowed(next.GetType()) && seen.Add(next))
            {
                for (var type = next.GetType(); type is not null; type = type.BaseType)
                {
                    Follow(next, type.GetFields(Declared | BindingFlags.Instance));
                }
            }
        }

        return handlers;

        bool IsFollowed(Type type) => ours.Contains(type.Assembly) || type.Namespace == typeof(List<>).Namespace;

        void Follow(object? owner, IEnumerable<FieldInfo> fields)
        {
            foreach (var field in fields)
            {
                var value = field.GetValue(owner);
                handlers += value is Delegate subscribers ? subscribers.GetInvocationList().Length : 0;
                open.Push(value);
            }
        }
    }
}
