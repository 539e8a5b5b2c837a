using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>A kind of garden whose fields lie in the shared bed.</summary>
public abstract class BedKind : GardenKind
{
    private static readonly Color s_defaultColor = Color.Rgb(0xa2ff49);

    /// <summary>The picture of what the planting tool would plant.</summary>
    public abstract Sprite? SeedIcon { get; }

    public override bool HasNothingToWater =>
        !FieldManager.Instance.Fields.Any(plot => plot.FieldState is FieldState.Dry or FieldState.Watered);

    public override void Hide() => GardenStage.Instance.Active = false;

    // A ripe field reports the moment of asking as its end, which may be this very one.
    protected static IEnumerable<GardenCrop> OnFields(Dictionary<int, GardenFieldData> planted, Func<int, Sprite?> iconOf) =>
        planted.Select(each => new GardenCrop(iconOf(each.Key), FernDateTime.UtcNow >= each.Value.EndDate));

    /// <summary>Brings a fetched garden into view in the bed.</summary>
    protected void ShowBed(string atlas, Action loadFields, string? background = null)
    {
        // What grows in the bed that was left loses its pictures to the next one's.
        FieldManager.Instance.HideFields();
        Arrive(
            () =>
            {
                GardenStage.Instance.Show(withFields: true);
                GardenStage.Instance.Scenery.Show(atlas, Color.TryParse(background, out var color) ? color : s_defaultColor);
                loadFields();
                FieldManager.Instance.ShowFields();
            },
            atlas);
    }
}
