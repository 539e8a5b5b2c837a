using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Hosting;

/// <summary>All features of one server.</summary>
internal sealed class FeatureSet
{
    private static readonly Type[] Types =
    [
        .. typeof(ServerFeature).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(ServerFeature)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal),
    ];

    private readonly List<ServerFeature> _features = [.. Types.Select(Activator.CreateInstance).Cast<ServerFeature>()];

    public FeatureSet(Routes routes) => Tell(feature => feature.Map(routes));

    public IEnumerable<History> Histories => _features.Select(feature => feature.History).OfType<History>();

    public void Tell(Action<ServerFeature> hook) => _features.ForEach(hook);
}
