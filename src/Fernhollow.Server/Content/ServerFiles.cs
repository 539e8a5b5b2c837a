using Fernhollow.Server.Premium;
using Fernhollow.Server.Premium.Payment;
using Fernhollow.Server.Services;
using Fernhollow.Server.Trade;

namespace Fernhollow.Server.Content;

/// <summary>The data files that are the server's own and no part of the configuration, each with the shape that it must have.</summary>
internal static class ServerFiles
{
    private static readonly Dictionary<string, Type> Shapes = new()
    {
        [ResearchPlan.FileName] = typeof(ResearchPlan),
        [OfferCatalogue.FileName] = typeof(Model.Premium.PremiumOffer[]),
        [nameof(PriceList)] = typeof(PriceList),
        [CustomerTuning.FileName] = typeof(CustomerTuning),
        [NewsFeature.FileName] = typeof(List<NewsFeature.Entry>),
    };

    /// <summary>Refuses now what would otherwise fail in some later request, or leave a table empty because its name is misspelt.</summary>
    public static void Check(IEnumerable<DataFile> files)
    {
        foreach (var file in files.Where(file => !ConfigJoiner.Takes(file)))
        {
            var shape = Shapes.GetValueOrDefault(file.Name) ?? throw new ContentException(file.Path, "no table has this name");
            file.Reading("the data", () => DataFile.Read(file.Json, shape));
        }
    }
}
