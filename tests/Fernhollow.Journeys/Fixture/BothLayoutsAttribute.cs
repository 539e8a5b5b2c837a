using System.Reflection;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Fixture;

/// <summary>Runs a theory with one parameter, <c>bool landscape</c>, in each layout.</summary>
public sealed class BothLayoutsAttribute : DataAttribute
{
    public override IEnumerable<object[]> GetData(MethodInfo testMethod) => [[true], [false]];
}
