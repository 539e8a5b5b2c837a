using SkiaSharp;
using Xunit.Sdk;

namespace Fernhollow.Testing;

// Pictures of the scene, for people and for tests to look at.
public partial class TestHost
{
    /// <summary>From one picture to the next nearly everything changes, so the frames that follow each are checked too.</summary>
    private const int FramesCheckedInARow = 3;

    private readonly RepaintCheck _repaints = new();
    private int _framesToCheck;

    /// <summary>The folder that holds the solution.</summary>
    public static string RepositoryFolder { get; } = FindRepository(new DirectoryInfo(AppContext.BaseDirectory));

    /// <summary>Saves the scene as artifacts/screens/NAME.png, then fails on cut-off text and on controls outside the window.</summary>
    /// <param name="name">The file's name, without its ending.</param>
    /// <param name="except">Branches that may leave the window, such as a figure that walks in.</param>
    /// <returns>The file's path.</returns>
    public string Snapshot(string name, params Node[] except)
    {
        Step(TimeSpan.Zero);
        var path = SavePicture(name);
        ThrowOnErrors();
        CheckRepainting();
        if (PictureFaults(except) is [_, ..] faults)
        {
            throw new XunitException($"{path} has faults:\n{string.Join('\n', faults)}");
        }

        return path;
    }

    /// <summary>What is wrong with the scene as it is shown, without taking a picture.</summary>
    public List<string> PictureFaults(params Node[] except) => PictureCheck.Faults(Root, except);

    /// <summary>Saves the scene as it is, with no checks, and gives the file's path.</summary>
    public string SavePicture(string name)
    {
        var path = Path.Combine(RepositoryFolder, "artifacts", "screens", $"{name}.png");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var picture = Renderer.Snapshot(Host);
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path, png.ToArray());
        return path;
    }

    /// <summary>The colours seen at points of the world.</summary>
    public List<Color> ColorsAt(params Vector2[] points)
    {
        var pixels = Pixels();
        return [.. points.Select(Host.Viewport.ToPixels)
            .Select(pixel => Color.From(pixels[(int)pixel.Y * Host.Viewport.PixelWidth + (int)pixel.X]))];
    }

    /// <summary>The whole picture, row by row.</summary>
    public SKColor[] Pixels()
    {
        using var picture = Renderer.Snapshot(Host);
        using var bitmap = SKBitmap.FromImage(picture);
        return bitmap.Pixels;
    }

    /// <summary>Fails if, now or in the next few frames, repainting only what changed gives other pixels than painting it all.</summary>
    public void CheckRepainting()
    {
        _framesToCheck = FramesCheckedInARow;
        CheckRepaintIfDue();
    }

    private void CheckRepaintIfDue()
    {
        if (_framesToCheck > 0)
        {
            _framesToCheck--;
            if (_repaints.Fault(Host) is { } fault)
            {
                throw Failure(fault);
            }
        }
    }

    private static string FindRepository(DirectoryInfo? folder) =>
        folder is null ? AppContext.BaseDirectory
        : File.Exists(Path.Combine(folder.FullName, "Fernhollow.slnx")) ? folder.FullName
        : FindRepository(folder.Parent);
}
