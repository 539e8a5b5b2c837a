using Fernhollow.Game.Community.City;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Garden;

namespace Fernhollow.Journeys.RandomInput;

/// <summary>A building of the town or a kind of garden, to which a random run keeps returning, since chance alone seldom would.</summary>
internal sealed record Place(FeatureType? Building, GardenType? Garden, int? GardenId = null)
{
    private const int OvergrownGarden = 2101;

    public static List<Place> All =>
    [
        .. CityDoor.All.Select(door => new Place(door.Feature, null)),
        .. Enum.GetValues<GardenType>().Where(type => type != GardenType.None).Select(type => new Place(null, type)),
        new(null, GardenType.Normal, OvergrownGarden),
    ];

    /// <summary>How many times the usual number of moves it takes to get round.</summary>
    public int Size => Building is FeatureType.Guild or FeatureType.Park ? 6 : 1;

    public override string ToString() => Building is { } building ? $"{building}" : $"{Garden} garden";

    /// <summary>Takes one step towards the place, if the player stands in a garden or in the streets.</summary>
    /// <returns>False if there was none to take.</returns>
    public bool Approach(Play game)
    {
        if (!game.IsPlaying || GameManager.Instance.IsReloading)
        {
            return false;
        }

        if (UICity.Shown is { } city)
        {
            return game.CanClick(city.ToGardenButton)
                && game.TryClick(Building is { } feature ? Sight(game, city, feature) : city.ToGardenButton);
        }

        return Garden is { } type && GardenManager.Instance.ActiveKind is not null
            ? GameManager.IsStageFree && Enter(type)
            : game.TryClick(MainUI.Instance.CityButton);
    }

    private static CityButtonData Sight(Play game, UICity city, FeatureType feature)
    {
        var building = city.Building(feature);
        if (!game.CanClick(building))
        {
            game.PanTo(city.Map, city.Map.Content.ToLocal(building.WorldCenter));
        }

        return building;
    }

    private bool Enter(GardenType type)
    {
        var gardens = GardenManager.Instance;
        if ((GardenId ?? gardens.KindOf(type).FirstOwned) is not { } id
            || (gardens.ActiveGardenType == type && (GardenId is null || gardens.ActualGardenId == id)))
        {
            return false;
        }

        gardens.Change(type, id);
        return true;
    }
}
