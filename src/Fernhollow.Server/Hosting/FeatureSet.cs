/*
 * Keeps one list of features and runs each hook on all of them in turn, route mapping first.
 */
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Hosting;

/// <summary>All features of one server.</summary>
internal sealed class FeatureSet
{
    private readonly List<ServerFeature> _features = Discovery.All<ServerFeature>();

    public FeatureSet(Routes routes) => Tell(feature => feature.Map(routes));

    /// <summary>
    /// OfType drops the null of a feature without a history.
    /// </summary>
    public IEnumerable<History> Histories => _features.Select(feature => feature.History).OfType<History>();

    public void Tell(Action<ServerFeature> hook) => _features.ForEach(hook);
}
