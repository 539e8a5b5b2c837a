/*
 * Puts a garden's own scene on the shared stage in place of the bed: a subclass hands its node and
 * a fill action to ShowYard, which keeps the node in _scene so that Hide can later switch it off
 * together with the stage.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Stage;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>A kind of garden that has no fields, but a scene of its own in the bed's place.</summary>
internal abstract class YardKind : GardenKind
{
    private Node? _scene;

    public override bool HasWanderers => false;

    public abstract override VisitedGarden RecordOf(int gardenId);

    public override void RefreshRecord()
    {
        if (CurrentId is { } id)
        {
            RecordOf(id).LastVisited = FernDateTime.UtcNow;
        }
    }

    public override void Hide()
    {
        _scene?.Active = false;
        GardenStage.Instance.Active = false;
    }

    protected void ShowYard(Node scene, Action fill) => Arrive(() =>
    {
        var stage = GardenStage.Instance;
        stage.Show(withFields: HasCustomers);
        stage.Scenery.Show(Config.Biomes[GardenManager.FirstBiome].Name, Palette.Grass.Bottom);
        stage.Bed.Active = false;
        scene.SetParent(stage);
        scene.Active = true;
        _scene = scene;
        // Stamps the visit before fill runs, so fill already finds the new LastVisited.
        RefreshRecord();
        fill();
    });
}
