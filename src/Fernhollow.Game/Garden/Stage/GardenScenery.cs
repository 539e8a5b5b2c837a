namespace Fernhollow.Game.Garden.Stage;

/// <summary>The landscape that fills the canvas behind the bed.</summary>
// TODO(scenery): sky, fence, path and the scenes beside the bed; FieldsUi.Bounds tells where that lies.
public sealed class GardenScenery() : ColorFill(Palette.Grass.Top)
{
    /// <param name="biomeName">A biome's name, "Herbs" or "Contest".</param>
    /// <param name="background">The colour of its ground.</param>
    public void Show(string biomeName, Color background) => Color = background;
}
