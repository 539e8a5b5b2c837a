using Fernhollow.Game.MonsterPlants.Helpers;

namespace Fernhollow.Game.Attractions.Snails;

public sealed partial class SnailTeam
{
    public const float TeamWidth = 540, TeamHeight = 330;

    private const float DwarfX = -165, SnailX = 75;

    private readonly DwarfFigure _dwarf = new();
    private readonly SnailFigure _snail = new();
    private readonly Image _wheel = new(Art.Get("SnailAtlas/Wheel"));
    private readonly Node _harness = new("Harness");
    private readonly ProductIcon _rodFood = new(IconSize.Tiny);

    public IconButton DwarfAddButton { get; } = AddButton(Art.Get("SnailAtlas/AddDwarf")).Named("Add a dwarf");

    public IconButton SnailAddButton { get; } = AddButton(Art.Get("SnailAtlas/AddSnail")).Named("Add a snail");

    public IconButton DwarfRemoveButton { get; } = RemoveButton().Named("Remove the dwarf");

    public IconButton SnailRemoveButton { get; } = RemoveButton().Named("Remove the snail");

    public TextButton BoostButton { get; } = new TextButton().Compact().Named("Feed");

    private static IconButton AddButton(Sprite? icon) => new(icon, ButtonStyle.Green, 160);

    private static IconButton RemoveButton() => new(KitArt.Minus, ButtonStyle.Red, 90);

    private void Build(bool facesLeft)
    {
        _dwarf.Mirrored = _snail.Mirrored = facesLeft;
        this.Sized(TeamWidth, TeamHeight).With(
            _harness.Fill().With(Picture(Art.Get("SnailAtlas/Rod")), Put(_rodFood, 240, 205)),
            Put(_dwarf.Sized(180, 273), DwarfX, 84),
            Picture(Art.Get("SnailAtlas/Cart")),
            Put(_wheel.Sized(100), DwarfX, 50, Anchor.Center),
            Put(_snail.Sized(280, 230), SnailX, -6),
            Put(DwarfAddButton, DwarfX, 135),
            Put(SnailAddButton, SnailX, 20),
            Put(DwarfRemoveButton, DwarfX + 130, 235),
            Put(SnailRemoveButton, SnailX + 180, 10),
            Put(BoostButton, SnailX, 215));

        Image Picture(Sprite? sprite) => new Image(facesLeft ? sprite?.Mirrored : sprite).Fill();

        Node Put(Node node, float x, float y, Vector2? pivot = null) =>
            node.At(Anchor.Bottom, pivot ?? Anchor.Bottom, facesLeft ? -x : x, y);
    }
}
