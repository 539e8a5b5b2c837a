using Fernhollow.Game.Garden.Buffs;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Trade.Customers.Figures;

namespace Fernhollow.Game.Garden.Stage;

/// <summary>The branch of the scene that all gardens with fields share: landscape, customers' path and bed.</summary>
public sealed class GardenStage : Node
{
    private static GardenStage? s_instance;

    public GardenStage()
    {
        s_instance = this;
        this.Fill().With(Scenery.Fill(), Carpet, Customers.Fill().With(new MainUICustomerData()), Bed, Particles.Fill());
        Bed.Add(ContestFence.At(Anchor.Top, Anchor.Center).Sized(Bed.Width, Gap.Huge).Hidden());

        // A whole number of tiles, so that no pennant is cut off at the end.
        var tile = ContestFence.Sprite!.Size;
        ContestFence.TileSize = tile with { X = Bed.Width / MathF.Round(Bed.Width / tile.X) };
    }

    public static GardenStage Instance => s_instance ?? throw new InvalidOperationException("The scene has no garden.");

    public GardenScenery Scenery { get; } = new();

    public CustomerCarpet Carpet { get; } = new();

    /// <summary>Holds those who walk the path behind the bed.</summary>
    public Node Customers { get; } = new("Customers");

    public FieldsUi Bed { get; } = new();

    /// <summary>Holds what drifts over the garden.</summary>
    public Node Particles { get; } = new("Particles") { SortingOrder = GardenOrders.Particles };

    /// <summary>The bunting that marks the contest garden.</summary>
    public Image ContestFence { get; } = new(FieldArt.Get("bunting")) { Mode = ImageMode.Tile };

    /// <summary>Shows the landscape, with or without all that lives in it.</summary>
    public void Show(bool withFields)
    {
        Customers.Active = Bed.Active = Particles.Active = withFields;
        Active = true;
    }
}
