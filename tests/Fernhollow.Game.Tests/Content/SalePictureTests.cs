/*
 * Draws each sprite of the Sales atlas afresh and fails if the PNG kept for it under
 * content/pages/sales no longer shows the same picture.
 */
namespace Fernhollow.Game.Tests.Content;

public class SalePictureTests
{
    private const int ProbeStep = 10;

    // The server draws nothing, so it keeps each sale's drawing as a PNG.
    [Fact]
    public void The_served_pictures_are_the_drawings()
    {
        using var host = new TestHost();
        foreach (var drawing in Art.FindAtlas("Sales")!.Sprites)
        {
            var drawn = drawing.ToTexture();
            var served = Path.Combine(TestHost.RepositoryFolder, "content", "pages", "sales", $"{drawing.Name}.png");
            var fresh = Path.Combine(Path.GetTempPath(), $"{drawing.Name}.png");
            // A missing file, one that does not decode and one that differs end alike: the fresh
            // drawing goes to the temp folder and the test stops there.
            if (!File.Exists(served) || Texture.Decode(File.ReadAllBytes(served)) is not { } kept || !AreAlike(drawn, kept))
            {
                File.WriteAllBytes(fresh, drawn.EncodePng());
                Assert.Fail($"Copy {fresh} to {served}.");
            }
        }
    }

    /// <summary>
    /// Comparing sizes first keeps the probes inside both pictures. Average needs at least one
    /// probe, so a picture must measure ten pixels or more each way.
    /// </summary>
    private static bool AreAlike(Texture a, Texture b) => a.Size == b.Size && (
        from x in Enumerable.Range(0, a.Width / ProbeStep)
        from y in Enumerable.Range(0, a.Height / ProbeStep)
        select (a.GetPixel(x * ProbeStep, y * ProbeStep).ToVector() - b.GetPixel(x * ProbeStep, y * ProbeStep).ToVector()).Length())
        .Average() < 0.002f;
}
