/*
 * Builds the stage of the celebration and animates its ring of pictures. Burst shows the prize in
 * the middle and sends the reward icons outwards, and the texts of the goods rise from the stage's
 * lower edge. The icons are reused by every opening, so Burst resets each before it moves.
 */
using Fernhollow.Game.Premium.Offers;

namespace Fernhollow.Game.Premium.Payment.Screens;

public sealed partial class UIPaymentReward
{
    private const int Slots = 9;
    private const float StageSide = 1000, ChestSide = 560, Reach = 400, FlightSeconds = 0.6f, Stagger = 0.04f;

    private readonly Image _prize = new Image(null).Sized(ChestSide);
    private readonly Icon[] _rewardIcons = [.. Enumerable.Range(0, Slots).Select(_ => new Icon(IconSize.Medium))];
    private readonly Node _flyingTextParent = new Node("Flying texts").At(Anchor.Center, y: -StageSide / 2);

    protected override Node Build() => new Node("Celebration")
    {
        new Node("Stage") { new Sunbeams(Gap.Huge * 3) }.Sized(StageSide).With(_rewardIcons).With(_prize, _flyingTextParent),
    }.Fill();

    /// <summary>Throws a ring of pictures, each drawn from the goods by chance, out of the prize.</summary>
    private void Burst(Sprite[] pictures)
    {
        // A purchase of currency alone has no offer, and shows the gem chest instead.
        _prize.Sprite = Data.PremiumOffer?.IconSprite ?? Art.Get("PremiumAtlas/Gems_Chest");
        _prize.Punch();
        foreach (var (index, slot) in _rewardIcons.Index())
        {
            // A flight left over from an earlier opening would otherwise go on moving the icon
            // after its reset.
            slot.StopTweens();
            (slot.Sprite, slot.Active) = pictures is [] ? (null, false) : (pictures[Chance.Range(0, pictures.Length)], true);
            (slot.Position, slot.Rotation) = (Vector2.Zero, Chance.Range(-20f, 20f));

            // The ring is open at the bottom, where the texts start.
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(float.Lerp(-30, 210, index / (Slots - 1f))));
            // Nine slots spread over 240 degrees lie 30 degrees apart: slot 0 at -30, slot 4
            // straight up at 90, slot 8 at 210. Each starts 0.04 seconds after the one before, so
            // the last lands after 0.32 + 0.6 = 0.92 seconds.
            slot.MoveTo(Reach * new Vector2(cos, sin), FlightSeconds, Ease.OutBack).Delayed(index * Stagger);
        }
    }
}
