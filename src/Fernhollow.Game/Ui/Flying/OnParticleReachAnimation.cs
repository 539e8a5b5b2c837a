namespace Fernhollow.Game.Ui.Flying;

/// <summary>Plays a clip whenever a particle of an effect reaches that effect's trigger.</summary>
/// <param name="player">Holds the clip.</param>
/// <param name="clip">The clip's name.</param>
/// <param name="particles">The effect; by default the node that carries this component.</param>
public class OnParticleReachAnimation(ClipPlayer player, string clip, Particles? particles) : Component
{
    private Particles? Effect => particles ?? Node as Particles;

    protected override void OnEnable() => Effect?.TriggerEntered += Play;

    protected override void OnDisable() => Effect?.TriggerEntered -= Play;

    private void Play() => player.Play(clip);
}

/// <summary>Plays a clip whenever a particle of the effect that carries it arrives.</summary>
public sealed class ParticleDonation(ClipPlayer player, string clip) : OnParticleReachAnimation(player, clip, null);
