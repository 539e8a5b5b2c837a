/*
 * Renders the sprites of each art folder into one picture and fails for those that throw or stay
 * blank. The test lays out a grid and hands each corner to DrawCell, which calls Render twice and
 * puts both sizes on the sheet. Faults are gathered along the way and asserted last, so one bad
 * sprite hides neither the others nor the sheet.
 */
using SkiaSharp;

namespace Fernhollow.Game.Tests.Content;

/// <summary>Draws every atlas to artifacts/screens/atlas-NAME.png, each sprite large and at 48 pixels, for people to look at.</summary>
public sealed class ContactSheetTests
{
    private const int Columns = 9, Large = 168, Small = 48, Gap = 4, LabelSize = 14;
    /// <summary>
    /// A cell is 168 + 48 + 4 = 220 wide and 168 + 14 + 12 = 194 high, which makes a sheet 1980
    /// wide.
    /// </summary>
    private const int CellWidth = Large + Small + Gap, CellHeight = Large + LabelSize + 3 * Gap;

    // A middle tone shows dark outlines and white highlights alike.
    private static readonly SKColor Backdrop = new(0xa8, 0x8a, 0x66), Card = new(0xbf, 0xa2, 0x7c);

    private static string ArtFolder => Path.Combine(TestHost.RepositoryFolder, "content", "art");

    /// <summary>
    /// Each folder directly under content/art becomes a case of its own, so a new atlas is covered
    /// without a change here.
    /// </summary>
    public static TheoryData<string> Atlases => [.. Directory.EnumerateDirectories(ArtFolder).Select(path => Path.GetFileName(path))];

    [Theory]
    [MemberData(nameof(Atlases))]
    public void Every_sprite_loads_and_draws_something(string atlas)
    {
        var sprites = Atlas.FromFolder(Path.Combine(ArtFolder, atlas))!.Sprites.ToList();
        // Counting from sprites.Count - 1 gives 9 sprites one row and 10 sprites two. Max keeps
        // one row for an empty atlas, as a bitmap needs some height.
        using var sheet = new SKBitmap(Columns * CellWidth, (Math.Max(sprites.Count - 1, 0) / Columns + 1) * CellHeight);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(Backdrop);

        List<string> faults = [];
        foreach (var (index, sprite) in sprites.Index())
        {
            var corner = new SKPoint(index % Columns * CellWidth + Gap, index / Columns * CellHeight + Gap);
            // This also catches the failed assertion at the end of DrawCell, so a blank sprite
            // becomes a line in the list like any other fault.
            if (Record.Exception(() => DrawCell(canvas, sprite, corner)) is { } fault)
            {
                faults.Add($"{atlas}/{sprite.Name}: {fault.Message}");
            }
        }

        // Saving comes before the assertion, so the sheet can be looked at when the test fails.
        Save(sheet, $"atlas-{atlas}.png");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static void DrawCell(SKCanvas canvas, Sprite sprite, SKPoint corner)
    {
        using var font = new SKFont(Font.SemiBold.Typeface, LabelSize);
        using var ink = new SKPaint { IsAntialias = true };
        // The name goes first, so a cell whose sprite throws is still labelled.
        canvas.DrawText(sprite.Name, corner.X, corner.Y + Large + LabelSize, SKTextAlign.Left, font, ink);

        using var large = Render(sprite, Large);
        using var small = Render(sprite, Small);
        using var card = new SKPaint { Color = Card };
        canvas.DrawRect(corner.X, corner.Y, large.Width, large.Height, card);
        canvas.DrawBitmap(large, corner, SKSamplingOptions.Default);
        canvas.DrawBitmap(small, corner.X + Large, corner.Y + Large - Small, SKSamplingOptions.Default);
        // The check reads the sprite's own transparent bitmap, because on the sheet the backdrop
        // would make each pixel opaque.
        Assert.True(large.Pixels.Any(pixel => pixel.Alpha > 0), "It draws nothing.");
    }

    private static SKBitmap Render(Sprite sprite, int longestSide)
    {
        // Fits the longer side and keeps the proportions: 336 x 100 at 168 gives a scale of 0.5
        // and a bitmap of 168 x 50. Rounding up leaves a very thin sprite at least one pixel. The
        // caller disposes of the bitmap.
        var scale = longestSide / Math.Max(sprite.Size.X, sprite.Size.Y);
        var bitmap = new SKBitmap((int)MathF.Ceiling(sprite.Size.X * scale), (int)MathF.Ceiling(sprite.Size.Y * scale));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(scale);
        sprite.Paint(canvas, sprite.Size);
        return bitmap;
    }

    private static void Save(SKBitmap sheet, string fileName)
    {
        var folder = Directory.CreateDirectory(Path.Combine(TestHost.RepositoryFolder, "artifacts", "screens"));
        using var png = sheet.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(Path.Combine(folder.FullName, fileName), png.ToArray());
    }
}
