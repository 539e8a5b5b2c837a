/*
 * Holds each project file to a list of the references it may have, so that a new dependency or a
 * wrong direction between projects fails a test.
 */
using System.Xml.Linq;
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests;

public sealed class ArchitectureTests
{
    private const string Prefix = "Fernhollow.";

    [Theory]
    [InlineData("Engine", "SkiaSharp SkiaSharp.NativeAssets.Linux.NoDependencies Uno.Fonts.OpenSans")]
    [InlineData("Foundation", "Engine Newtonsoft.Json System.Formats.Nrbf")]
    [InlineData("Model", "Newtonsoft.Json")]
    [InlineData("Game", "Engine Foundation Model")]
    [InlineData("Server", "Model Microsoft.AspNetCore.App Microsoft.Data.Sqlite")]
    [InlineData("Desktop", "Engine Foundation Model Game Server ppy.SDL3-CS")]
    public void A_project_uses_only_what_it_may(string project, string allowed)
    {
        // Matching the end of the element name covers project, package and framework references
        // alike. A reference to Fernhollow.Engine.csproj is reduced to "Engine", the form used in
        // the lists above.
        var file = XDocument.Load(Path.Combine(TestHost.RepositoryFolder, "src", Prefix + project, $"{Prefix}{project}.csproj"));
        var used = file.Descendants()
            .Where(element => element.Name.LocalName.EndsWith("Reference", StringComparison.Ordinal))
            .Select(element => Path.GetFileName(element.Attribute("Include")!.Value).Replace(".csproj", "").Replace(Prefix, ""));

        // The comparison goes one way: a reference that is allowed but not used passes.
        Assert.Empty(used.Except(allowed.Split(' ')));
    }
}
