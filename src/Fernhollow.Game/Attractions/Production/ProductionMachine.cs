/*
 * Builds the still from images, cogs and particles, and sets it in motion or at rest. One flag
 * given to Show drives everything that moves: the cogs through Enabled, the steam and drips
 * through Play and Stop. The node knows nothing of production times, so its owner must call Show
 * again when the product or the working state changes.
 */
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>The copper still at the heart of a production garden. While it works its cogs turn, it puffs and it drips.</summary>
public sealed class ProductionMachine : Node
{
    /// <summary>
    /// The opposite signs turn the cogs in opposite directions, and the smaller cog turns at twice
    /// the speed of the larger.
    /// </summary>
    private readonly Rotator _leftTurning = new(0.7f), _rightTurning = new(-1.4f);
    private readonly Icon _product = new(IconSize.Medium);

    /// <summary>
    /// Endless, like the drips below, so that it runs until Show stops it.
    /// </summary>
    private readonly Particles _steam = new(new ParticleEffect(Art.Get("SnailProduction/Puff"))
    {
        PerSecond = 2,
        Duration = float.PositiveInfinity,
        Life = (1.5f, 2),
        Speed = (70, 110),
        Direction = (75, 105),
        EndScale = 2,
    });

    private readonly Particles _drips = new(new ParticleEffect(Art.Get("SnailProduction/Drip"))
    {
        PerSecond = 1.2f,
        Duration = float.PositiveInfinity,
        Life = (0.5f, 0.5f),
        Speed = (0, 0),
        Gravity = new Vector2(0, -600),
    });

    public ProductionMachine() => this.Sized(500, 660).With(
        Cog(190).At(Anchor.Bottom, Anchor.Center, -170, 250).With(_leftTurning),
        Cog(150).At(Anchor.Bottom, Anchor.Center, 150, 400).With(_rightTurning),
        _steam.At(Anchor.Bottom, Anchor.Center, 110, 610),
        _drips.At(Anchor.Bottom, Anchor.Center, 200, 175),
        new Image(Art.Get("SnailProduction/Machine")).Fill(),
        _product.At(Anchor.Bottom, Anchor.Center, -10, 280));

    /// <summary>Where in the world the product goes in.</summary>
    public Vector2 Funnel => ToWorld(new Vector2(-60, 620));

    public void Show(Sprite? product, bool isWorking)
    {
        _product.Sprite = product;
        _leftTurning.Enabled = _rightTurning.Enabled = isWorking;
        foreach (var particles in (Particles[])[_steam, _drips])
        {
            // Play is called only on particles at rest, so a repeated Show of a working machine
            // does not start them again.
            if (isWorking && !particles.IsPlaying)
            {
                particles.Play();
            }
            else if (!isWorking)
            {
                particles.Stop();
            }
        }
    }

    private static Image Cog(float side) => new Image(Art.Get("SnailProduction/Cog")).Sized(side);
}
