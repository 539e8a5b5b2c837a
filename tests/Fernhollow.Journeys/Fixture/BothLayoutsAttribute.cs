using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

namespace Fernhollow.Journeys.Fixture;

/// <summary>Runs a theory with one parameter, <c>bool landscape</c>, in each layout.</summary>
public sealed class BothLayoutsAttribute : DataAttribute
{
    public override ValueTask<IReadOnlyCollection<ITheoryDataRow>> GetData(MethodInfo testMethod, DisposalTracker disposalTracker) =>
        new([new TheoryDataRow<bool>(true), new TheoryDataRow<bool>(false)]);

    public override bool SupportsDiscoveryEnumeration() => true;
}
