using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Guild;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Park;
using Fernhollow.Game.Trade.Balloon;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;

namespace Fernhollow.Journeys.Tour;

/// <summary>A screen or a place on the tour of everything that the game can show, which is opened from code.</summary>
public sealed record Stop(string Name, Action Open, Func<bool> HasArrived, bool IsScreen)
{
    /// <summary>For a screen, opens a second one like it, which has never been open.</summary>
    public Action? OpenAnother { get; private init; }

    public static List<Type> Screens =>
        [.. typeof(Screen).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Screen)) && !type.IsAbstract)];

    private static GardenManager Gardens => GardenManager.Instance;

    /// <summary>The folder that holds the screen, below the one that holds all features.</summary>
    public static string FeatureOf(Type screen) => screen.Namespace!.Split('.')[2];

    /// <summary>The late player, with what the screens about blockers and customers need.</summary>
    public static void Arrange(Player player)
    {
        LateProfile.Arrange(player);
        LateProfile.TearDown(player, ScreenSamples.Unbuilt);
        player.LineUp(new Dictionary<int, int> { [1] = 1 });
        player.Garden(GardenRules.FirstGarden).Plots[ScreenSamples.StonyField] =
            new() { Blocker = new() { Kind = FieldBlockedState.BlockedStone } };
    }

    /// <summary>Each screen in the place where it belongs. A stop must have been visited before the next is asked for.</summary>
    public static IEnumerable<Stop> All()
    {
        var screens = Screens.ToLookup(HomeOf);
        yield return OwnGuild();
        foreach (var kind in Gardens.Kinds.Where(kind => kind.FirstOwned is not null))
        {
            var garden = GardenOf(kind);
            yield return garden;
            foreach (var screen in screens[$"{kind.Type}"])
            {
                yield return Of(screen);
                if (!garden.HasArrived())
                {
                    yield return garden;
                }
            }
        }

        yield return FirstPark();
        foreach (var screen in screens[nameof(Park)])
        {
            yield return Of(screen);
        }

        yield return Of(typeof(UICity));
        yield return Of(typeof(UIMajorCustomer));
    }

    /// <summary>The way to one screen, from the start of a game. A stop must have been visited before the next is asked for.</summary>
    public static IEnumerable<Stop> To(Type screen)
    {
        yield return OwnGuild();
        yield return HomeOf(screen) switch
        {
            nameof(Park) => FirstPark(),
            nameof(UICity) => Of(typeof(UICity)),
            var garden => GardenOf(Gardens.Kinds.Single(kind => $"{kind.Type}" == garden)),
        };
        yield return Of(screen);
    }

    /// <summary>Town, park and a garden of every kind, to go round again and again.</summary>
    public static IEnumerable<Stop> Places() =>
    [
        Of(typeof(UICity)),
        FirstPark(),
        .. Gardens.Kinds.Where(kind => kind.FirstOwned is not null).Select(GardenOf),
    ];

    /// <summary>The town stays open for the screens that need it.</summary>
    public void Close()
    {
        if (IsScreen && Name != nameof(UICity))
        {
            GameManager.PopUpModule.CloseAllPopups();
        }
    }

    private static string HomeOf(Type screen) =>
        screen == typeof(UICity) || screen == typeof(UIMajorCustomer) ? nameof(UICity)
        : screen == typeof(UIMonsterEventPopUp) || screen == typeof(UIMonsterBlockerOffer) ? nameof(GardenType.Monster)
        : screen.Namespace!.Contains(".Park.", StringComparison.Ordinal) ? nameof(Park)
        : nameof(GardenType.Normal);

    private static Stop OwnGuild() =>
        new("guild", SubModule_Guild.Instance.LoadMember, () => SubModule_Guild.Instance.GuildMembers is [_, ..], IsScreen: false);

    private static Stop GardenOf(GardenKind kind) =>
        new($"{kind.Type} garden", () => Gardens.Change(kind.Type, kind.FirstOwned!.Value), () => Gardens.ActiveKind == kind, IsScreen: false);

    private static Stop FirstPark() => new(
        "park", () => ParkManager.Instance.EnterPark(ParkRules.FirstPark), () => ParkManager.Instance.World is not null, IsScreen: false);

    private static Stop Of(Type screen)
    {
        // Made beforehand, so that a measured opening holds only the game's own work.
        var (path, data) = (PathAttribute.Of(screen).Path, ScreenSamples.For(screen));
        return new(screen.Name, () => Open(closeOthers: true), () => true, IsScreen: true)
        {
            OpenAnother = () => Open(closeOthers: false),
        };

        void Open(bool closeOthers) => GameManager.OpenPopup<Screen>(path, data, closeOthers);
    }
}
