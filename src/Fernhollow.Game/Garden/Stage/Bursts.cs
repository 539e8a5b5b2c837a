/*
 * Plays a one-shot particle effect as a child of the calling node; the effect node destroys itself
 * when it stops.
 */
namespace Fernhollow.Game.Garden.Stage;

/// <summary>Particle effects that play once and are gone.</summary>
public static class Bursts
{
    public static void Throw(this Node from, ParticleEffect effect)
    {
        if (from.ActiveInScene)
        {
            // An inactive caller gets no effect at all.
            var burst = from.Add(new Particles(effect) { SortingOrder = GardenOrders.Particles }.Sized(Gap.Huge, Gap.Medium));
            burst.Stopped += burst.Destroy;
            burst.Play();
        }
    }
}
