/*
 * Draws a coin that bobs until it is clicked; PickUp then turns the button off, shows the gain,
 * reports it to the contest and the park manager, and lets the coin rise and fade before it is
 * destroyed.
 */
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.World;

/// <summary>A coin that hovers over a friend's park until the visitor picks it up.</summary>
public sealed class VisitRainbowCoin : PlainButton
{
    private const float Side = 120, Hover = 24, HoverSeconds = 0.9f, Rise = 220, FadeSeconds = 0.6f;

    public VisitRainbowCoin()
    {
        Pivot = Anchor.Bottom;
        this.Sized(Side).Add(new Image(SpriteService.IconOf(CurrencyIds.RainbowCoins)).Sized(Side));
        Clicked.Add(PickUp);
    }

    /// <summary>
    /// Set at the start of the pick-up, while the node lives on for FadeSeconds, so that
    /// ParkWorld.RainbowCoins leaves a fading coin out.
    /// </summary>
    public bool Collected { get; private set; }

    protected override void OnCreate() => this.ShiftTo(new Vector2(0, Hover), HoverSeconds).Looping();

    public void PickUp()
    {
        (Collected, Enabled, BlocksHits) = (true, false, false);
        FlyingTextService.Instance.SpawnFlyingText("+ 1 ", this, sprite: SpriteService.IconOf(CurrencyIds.RainbowCoins));
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        this.ShiftTo(new Vector2(0, Rise), FadeSeconds);
        this.Tween(FadeSeconds, t => Alpha = 1 - t).Then(Destroy);
        ContestManager.ScoreActions(ParkContestType.friendship, 1, WorldCenter);
        ParkManager.Instance.Collect();
    }
}
