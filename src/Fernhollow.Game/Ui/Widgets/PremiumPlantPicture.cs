using Fernhollow.Game.Garden.Picker;

namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A premium plant's tile in the place of an icon, scaled as a whole so that frame and badge keep their proportions.</summary>
public sealed class PremiumPlantPicture : Node
{
    private const float TileSide = 220;

    public PremiumPlantPicture() => Add(Tile.Sized(TileSide).At(Anchor.Center));

    public Button_PremiumPlant Tile { get; } = new();

    public float Side { set => this.Sized(value).Tile.Scale = new Vector2(value / TileSide); }
}
