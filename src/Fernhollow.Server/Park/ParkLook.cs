using Fernhollow.Model.Park;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Park;

/// <summary>The ready-made parks that the neighbours live in.</summary>
[ServerFile(FileName)]
public sealed class ParkLooks : List<ParkLook>
{
    public const string FileName = "ParkLooks";
}

/// <summary>A furnished park, drawn as text.</summary>
/// <param name="Legend">The name of the decoration, path or ground that each letter stands for.</param>
/// <param name="Plan">Rows of cells, with x to the right and y upwards. A decoration's letter marks its lowest cell.</param>
/// <param name="Mirrored">The letters whose decorations stand mirrored.</param>
public sealed record ParkLook(
    string Name, int ParkId, int WellLevel, Dictionary<char, string> Legend, List<string> Plan, string? Mirrored = null)
{
    /// <summary>Gives a player this park and its pieces, and lays them out by the same rules as anybody's.</summary>
    public void Furnish(Player player)
    {
        var (parks, tables) = (player.Parks, player.Config.OrderedDecorations);
        (parks.Well.Level, parks.Well.Storage) = (WellLevel, player.Config.ParkWishingWellStorage[WellLevel].Storage);
        parks.Add(ParkId);
        var site = parks.Site(ParkId);
        foreach (var (x, y, letter) in Pieces())
        {
            var name = Legend[letter];
            var (type, id) = tables
                .SelectMany(table => table.Value.Values.Where(piece => piece.Name == name).Select(piece => (table.Key, piece.Id))).First();
            parks.Inventory.GetItem(id, type).AmountStored++;
            switch (type)
            {
                case ParkDecorationType.path:
                    site.Lay(site.Land.Untouched(x, y) with { Path = id });
                    break;
                case ParkDecorationType.ground:
                    site.Lay(site.Land.Untouched(x, y) with { Ground = id });
                    break;
                default:
                    site.Place(type, id, x, y, Mirrored?.Contains(letter) == true);
                    break;
            }
        }
    }

    private IEnumerable<(int X, int Y, char Letter)> Pieces() =>
        from row in Plan.Index()
        from cell in row.Item.Index()
        where Legend.ContainsKey(cell.Item)
        select (cell.Index, Plan.Count - 1 - row.Index, cell.Item);
}
