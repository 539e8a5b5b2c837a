using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Flying;

/// <summary>Throws icons from where something was earned to where it is counted.</summary>
/// <remarks>Points are in the world, and every icon calls back once.</remarks>
public sealed class SpawnFlyingIconsService : Manager<SpawnFlyingIconsService>
{
    public const int MostIcons = 50;

    private const float SlowHopSeconds = 0.65f, DelayedInterval = 0.2f;

    private readonly Stack<FlyingIcon> _pool = [];

    /// <summary>One icon for each unit, up to <see cref="MostIcons"/>.</summary>
    public void SpawnProducts(
        long amount, Sprite? icon, Vector2 from, Vector2 target, Action? arrived = null,
        bool spawnParticle = false, bool rotateAroundObject = false) =>
        SpawnPop((int)Math.Clamp(amount, 0, MostIcons), icon, from, target, arrived, spawnParticle, rotateAroundObject);

    /// <summary>One icon for each unit, however many.</summary>
    public void SpawnPop(
        int amount, Sprite? icon, Vector2 from, Vector2 target, Action? arrived = null,
        bool spawnParticle = false, bool rotateAroundObject = false) =>
        Spawn(amount, new Flight(icon, from, target, arrived, spawnParticle, rotateAroundObject));

    public void SpawnAnimalDrop(
        int amount, int animalId, Vector2 from, Vector2 target, Action? arrived = null,
        bool spawnParticle = false, bool rotateAroundObject = false)
    {
        var sack = SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, "Sack");
        var flight = new Flight(sack, from, target, arrived, spawnParticle, rotateAroundObject);
        Spawn(Math.Min(amount, MostIcons), flight with { Foreground = ConfigManager.Config.Animals[animalId].DropIconSprite });
    }

    /// <summary>Steps for the caller to run, which throw the icons one after another, under a parent of its own if it wishes.</summary>
    public IEnumerator<Wait> SpawnProductDelayed(
        int amount, Sprite? icon, Vector2 from, Vector2 target, Action? arrived = null, bool spawnParticle = false,
        bool rotateAroundObject = false, Node? parent = null, int? sortOrder = null)
    {
        var flight = new Flight(icon, from, target, arrived, spawnParticle, rotateAroundObject)
        {
            TimeToReachSpawnPos = SlowHopSeconds,
            TrailOrder = sortOrder,
        };
        for (var i = 0; i < Math.Min(amount, MostIcons); i++)
        {
            Spawn(1, flight, parent);
            yield return Wait.Seconds(DelayedInterval);
        }
    }

    /// <summary>Sends every icon in the air straight to its target, for a player who skips an animation.</summary>
    public void Abort() => Scene.Root.FindAll<FlyingIcon>().ForEach(icon => icon.Abort());

    internal void Release(FlyingIcon icon) => _pool.Push(icon);

    private void Spawn(int amount, Flight flight, Node? parent = null)
    {
        for (var i = 0; i < amount; i++)
        {
            var icon = TakeIcon();
            icon.SetParent(parent ?? Node);
            icon.SetupProduct(flight);
        }
    }

    private FlyingIcon TakeIcon()
    {
        // An icon that landed under a caller's parent may have died with it since.
        while (_pool.TryPop(out var icon))
        {
            if (icon.Exists())
            {
                return icon;
            }
        }

        return new FlyingIcon(this);
    }
}
