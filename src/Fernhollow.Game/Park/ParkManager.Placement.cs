using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Park.Building;
using Fernhollow.Game.Park.World;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

// Placing, moving and removing. The changes themselves are made by the kinds of Placement.
public sealed partial class ParkManager
{
    private readonly List<Decoration> _changedDecorations = [];
    private PlacementSearch _search = new();
    private Routine? _fetching;

    /// <summary>A placement has begun, or has moved on to its next piece.</summary>
    public event Action? EventPlacement;

    public event Action? EventPlacementEnd;

    /// <summary>What the player has in hand, if anything.</summary>
    public Placement? Placement { get; private set; }

    /// <summary>Offers a piece from the inventory: beside the last one of this placement, or else near the middle of the view.</summary>
    public void PlaceDecoration(ParkPiece piece)
    {
        _fetching?.Stop();
        var template = AssetLoader.Load<Sprite>($"{SpriteAtlasName.Decoration}/{piece.Data.GetAdressableName()}");
        _fetching = After(template.Done, () =>
        {
            if (template.Succeeded && ParkActive && World is { } world)
            {
                Begin(piece.IsLaid ? new LayingPlacement(world, _search, piece) : DecorationPlacement.OfNew(world, _search, piece));
            }
        });
    }

    /// <summary>Picks up a decoration that stands in the park.</summary>
    public void ChangeDecoration(ParkWorld world, Decoration decoration) => Begin(new DecorationPlacement(world, _search, decoration));

    /// <summary>Lets the player take up paths, cell by cell.</summary>
    public void OpenRemoveCell()
    {
        if (World is { } world)
        {
            Begin(new PathRemoval(world, _search));
        }
    }

    /// <summary>Ends the placement, and undoes what it has not applied.</summary>
    public void ClosePlacementMode()
    {
        _fetching?.Stop();
        Placement?.End();
        Placement = null;
        _search = new PlacementSearch();
        EventPlacementEnd?.Invoke();
    }

    /// <summary>Notes a decoration that waits for the server's answer.</summary>
    public void AddDecorationToChangedList(Decoration decoration) => _changedDecorations.Add(decoration);

    private void Begin(Placement placement)
    {
        Placement?.End();
        Placement = placement;
        placement.Show();
        EventPlacement?.Invoke();
    }

    // Answers come in the order of their requests, so of two that were sent for one cell the older is meant.
    private void HandleUpdate(IEnumerable<ParkDecoration> changed)
    {
        foreach (var placed in changed)
        {
            if (_changedDecorations.Find(waiting => waiting.Origin == new GridPoint(placed.X, placed.Y)) is { } decoration)
            {
                decoration.SetId(placed);
                _changedDecorations.Remove(decoration);
            }
        }
    }
}
