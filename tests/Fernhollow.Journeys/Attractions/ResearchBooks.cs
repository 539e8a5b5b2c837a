/*
 * Writes the research held by client and server as lines of the same form, so that the two can be
 * compared; a client without an overview counts as empty.
 */
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Model.Attractions;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Content;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Attractions;

/// <summary>The seeds and the research level of each product.</summary>
internal sealed class ResearchBooks : IBooks
{
    public IEnumerable<string> OnClient(Play game) => Entries(SubModule_Research.Instance.GetOverview() ?? []);

    public IEnumerable<string> OnServer(Player player) => Entries(player.State<ResearchState>().Products);

    /// <summary>
    /// Products without seeds at the first level are left out, so an untouched entry reads like a
    /// missing one.
    /// </summary>
    private static IEnumerable<string> Entries(Dictionary<int, Research> products) =>
        from product in products
        where product.Value is not { Seeds: 0, Level: GameData.FirstResearchLevel }
        select $"research {product.Key}: level {product.Value.Level} with {product.Value.Seeds} seeds";
}
