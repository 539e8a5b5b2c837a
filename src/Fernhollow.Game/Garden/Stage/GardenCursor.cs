/*
 * Keeps the tool picture, the product bubble and two particle emitters under one node. Show
 * switches the picture and bubble to match the mouse state, while Water and Trace are left for
 * callers to play.
 */
using Fernhollow.Game.Garden.Fields;

namespace Fernhollow.Game.Garden.Stage;

/// <summary>The tool that follows the pointer, with the bubble that shows what is being planted.</summary>
internal sealed class GardenCursor : Node
{
    private readonly RootedImage _tool = new RootedImage().Hidden();
    private readonly Icon _product = new(IconSize.Small);

    public GardenCursor() => this.With(Trace, Water, _tool, Bubble.With(_product).At(Anchor.Center, -90, 170));

    public Particles Water { get; } = new(FieldArt.Shower);
    public Particles Trace { get; } = new(FieldArt.Trace);

    public Panel Bubble { get; } = new Panel(Plate.Pill) { Padding = Gap.Small }.Hidden();

    public void Show(MouseState tool, Sprite? product)
    {
        _tool.Active = tool != MouseState.Normal;
        Bubble.Active = tool == MouseState.Plant;
        // A null product keeps the last sprite, so callers may omit it.
        _product.Sprite = product ?? _product.Sprite;
        if (_tool.Active)
        {
            // Each state but Normal needs art named after it, as Plant needs "Cursor_Plant".
            _tool.Show(FieldArt.Get($"Cursor_{tool}"));
            _tool.Punch();
        }
    }
}
