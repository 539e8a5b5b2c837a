/*
 * Lays out the garden's display: a paper panel with product, size, record and information button,
 * and beside or below it the buttons with the stock line. The controls are made with the object,
 * and Build arranges them into one panel placed to suit the screen's orientation.
 */
using Fernhollow.Game.Core;

namespace Fernhollow.Game.MonsterPlants.Gardens;

public sealed partial class MonsterPlantGardenUI
{
    private readonly Icon _productIcon = new(IconSize.Medium);
    private readonly Label _size = new Label(TextStyle.Heading with { Size = 72 }).Left().OneLine();
    private readonly Label _highscore = new Label(TextStyle.Hint).Left().OneLine();
    private readonly Label _stock = new Label(TextStyle.Caption).OneLine();
    private readonly Panel _sizePanel = new(Plate.Paper, Axis.Horizontal) { Padding = new Insets(Gap.Small, Gap.Tiny) };

    /// <summary>Feeds the plant; or starts, follows and harvests the honey.</summary>
    public TextButton SpendButton { get; } = new TextButton().Compact().Named("Spend");

    /// <summary>Skips a meal's flight.</summary>
    public TextButton AbortButton { get; } = new TextButton("monsterplant_feed_skip", ButtonStyle.Blue).Compact().Hidden();

    public IconButton InformationButton { get; } = new(KitArt.Info, side: 110);

    private void Build()
    {
        // Read once; the arrangement keeps this orientation until it is built again.
        var landscape = GameSettings.Current.Landscape;
        _sizePanel.With(_productIcon, new Section { Spacing = 0, Children = [_size, _highscore] }, InformationButton).Wide(590);
        var actions = new Column { Spacing = 0, Children = [SpendButton.Wide(420), AbortButton.Wide(420), _stock] };
        var panel = new LinearGroup(landscape ? Axis.Vertical : Axis.Horizontal)
        {
            Spacing = Gap.Small,
            Alignment = landscape ? Anchor.Right : Anchor.Top,
            Children = [_sizePanel, actions],
        };
        // Landscape stacks the parts at the right edge, 250 below the top; portrait sets them side
        // by side in the middle, 350 below it.
        this.Fill().With(landscape ? panel.At(Anchor.TopRight, -Gap.Large, -250) : panel.At(Anchor.Top, y: -350));
    }
}
