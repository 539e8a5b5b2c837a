/*
 * Arranges the wheel screen: the wheel with the reward chest on one side, and the level, spin
 * count and buttons on the other. The controls live as long as the screen, and Build only sizes
 * and places them for the orientation. The class's other methods set their texts, icons and
 * states.
 */
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Game.Attractions.Wheel;

public sealed partial class UIWheelOfFortune
{
    private const float LandscapeSide = 1380, PortraitSide = 920, ButtonWidth = 430;

    private readonly Icon _rank = new(IconSize.Medium);
    private readonly Icon _spinIcon = new(IconSize.Small, Art.Get("WheelOfFortune/spin"));
    private readonly Label _levelCaption = new(TextStyle.Body, "wheeloffortune_level");
    private readonly Label _rewardLevel = new(TextStyle.Heading);
    private readonly Label _spins = new(TextStyle.Amount) { Name = "Spins" };
    /// <summary>
    /// Hidden until needed, and centred over the same spot as the wheel.
    /// </summary>
    private readonly ChestAnimation _chest = new ChestAnimation().At(Anchor.Center).Hidden();

    public PrizeWheel Wheel { get; } = new();

    public TextButton SpinButton { get; } = new("wheeloffortune_spin");

    public TextButton FreeSpinButton { get; } = new TextButton(style: ButtonStyle.Blue, icon: KitArt.Clock).Compact().Wide(ButtonWidth);

    public TextButton AdSpinButton { get; } = new TextButton(style: ButtonStyle.Blue, icon: KitArt.Video).Compact().Wide(ButtonWidth);

    protected override Node Build()
    {
        var side = Landscape ? LandscapeSide : PortraitSide;
        // Scaled rather than resized, because the wheel places its parts at fixed distances. A
        // side of 1380 against its own 1200 gives 1.15 in landscape, and 920 gives about 0.77 in
        // portrait.
        Wheel.Scale = new Vector2(side / Wheel.Width);
        return new Dialog("wheeloffortune_header", DialogSize.Large)
        {
            new Split
            {
                // The box is taller than the wheel, which sits a little below its middle and
                // leaves room above for the needle.
                new Node { Wheel.At(Anchor.Center, y: -Gap.Medium), _chest }.Sized(side, side + Gap.Huge),
                new Section
                {
                    new Card
                    {
                        new Row { Spacing = Gap.Small, Children = [_rank, _levelCaption, _rewardLevel] },
                        new Label(TextStyle.Hint, "wheeloffortune_hint") { Active = Landscape },
                    },
                    new Row { Spacing = Gap.Medium, Children = [_spinIcon, _spins, SpinButton] },
                    new Row { Spacing = Gap.Medium, Children = [FreeSpinButton, AdSpinButton] },
                },
            },
        }.WithRibbon(Palette.Gold);
    }
}
