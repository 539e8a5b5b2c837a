using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>An icon that a garden can carry, by its name in the atlas of its type.</summary>
public sealed record GardenIcon(string Name, GardenIconType Type)
{
    public Picture Picture => new(GardenManager.GetGardenIconSprite(Name, Type), OnCog: Type == GardenIconType.SnailProduction);

    public static GardenIcon Of(NamedGarden garden) => new(garden.IconName, garden.IconType);

    /// <summary>Every configured icon, whether or not the player has unlocked what it shows.</summary>
    public static List<GardenIcon> All() =>
    [
        .. from icons in GardenManager.Instance.Kinds.Select(kind => kind.Icons).OfType<GardenIcons>()
           from name in icons.Names
           select new GardenIcon(name, icons.Type),
    ];
}

/// <summary>The icons that a kind of garden brings along, for gardens of every kind.</summary>
/// <param name="Atlas">Holds all icons of the type.</param>
/// <param name="Names">Those that the player can choose.</param>
public sealed record GardenIcons(GardenIconType Type, SpriteAtlasName Atlas, IEnumerable<string> Names);
