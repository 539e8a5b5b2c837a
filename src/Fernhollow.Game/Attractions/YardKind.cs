/*
 * Lets a kind of garden show a scene of its own where the bed would be. ShowYard prepares the
 * stage, hides the bed, puts the scene in and remembers it in _shown, which Leave clears again.
 * RefreshRecord and Leave both test that field, so they do nothing while no yard is on view.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Attractions;

/// <summary>A kind of garden that has no fields, but a scene of its own in the bed's place.</summary>
internal abstract class YardKind : GardenKind
{
    private Node? _shown;

    public abstract override VisitedGarden RecordOf(int gardenId);

    public override void RefreshRecord()
    {
        if (_shown is not null && CurrentId is { } id)
        {
            RecordOf(id).LastVisited = FernDateTime.UtcNow;
        }
    }

    public override void Leave(GardenKind? next)
    {
        // Leaving twice, or before a yard was shown, must not touch the HUD, which may belong to
        // another garden by then.
        if (_shown is not null)
        {
            _shown.Active = false;
            _shown = null;
            MainUI.Instance.SetSummerRainButton(SummerrainType.Normal);
            MainUI.Instance.CheckForUnusedBoostField();
            MainUI.RefreshStorageButton();
        }
    }

    protected void ShowYard(Node scene, bool withCustomers)
    {
        var stage = GardenStage.Instance;
        stage.Show(withFields: withCustomers);
        stage.Scenery.Show(Config.Biomes[GardenManager.FirstBiome].Name, Palette.Grass.Bottom);
        Gardens.BeginShowing(this);
        MainUI.Instance.DisableBoost();
        MainUI.Instance.SetSummerRainButton(RainType);
        scene.SetParent(stage);
        stage.Bed.Active = false;
        scene.Active = true;
        _shown = scene;
        // Has to come after _shown is set, because RefreshRecord skips the visit time while that
        // is null.
        RefreshRecord();
    }
}
