/*
 * Load reads a file and rewrites its tree so that links to other files become groups or local ids.
 * It copies in shared shapes first, then goes through the use elements, loading each file they
 * name by calling itself with a greater depth. Inline puts a whole file in place of its use
 * element, while Borrow adds a file's shapes as definitions and leaves the element pointing at one
 * of them. Shared files are parsed once and cached, whereas other files are read anew each time.
 */
using System.Collections.Concurrent;
using System.Xml;
using System.Xml.Linq;

namespace Fernhollow.Engine.Assets.Svg;

/// <summary>Makes an SVG file whole: brings in the other files that it uses and the shared shapes that it names.</summary>
/// <remarks>
/// An id that a file lacks is looked up in "_shared.svg" of its folder and of the two above.
/// <c>&lt;use href="other.svg"/&gt;</c> places another file, by default over the whole view.
/// <c>&lt;use href="other.svg#id"/&gt;</c> borrows one shape of it, which takes this file's stroke like a shape of its own.
/// </remarks>
internal static class SvgDocument
{
    private const string SharedFile = "_shared.svg";
    private const int SharedLevels = 3;
    private const int DeepestNesting = 8;

    /// <summary>
    /// These trees serve every document that looks here, so they must not be changed; shapes are
    /// copied out. A folder without a shared file is remembered as empty, so one added later goes
    /// unseen until a restart.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Dictionary<string, XElement>> s_shared = [];

    public static XElement Load(string path, int depth = 0)
    {
        // Files that use each other in a circle would otherwise recurse without end. Depth 8 still
        // loads and 9 throws, even for a long chain that has no circle.
        if (depth > DeepestNesting)
        {
            throw new InvalidDataException($"{path} uses itself.");
        }

        var root = Read(path);
        var folder = Path.GetDirectoryName(path)!;
        // Must come before the use elements are listed, so that links to files inside the shared
        // shapes are followed too.
        AddSharedShapes(root, path);
        // Listed beforehand because the loop replaces and adds elements. What it brings in has
        // been through its own Load already.
        foreach (var use in root.Descendants(root.Name.Namespace + "use").ToList())
        {
            switch (use.Attribute("href")?.Value.Split('#'))
            {
                // A local "#id" splits into an empty file name and an id, fits neither case and
                // stays as it is.
                case [[_, ..] file]:
                    Inline(use, root, Load(Path.GetFullPath(file, folder), depth + 1));
                    break;
                case [[_, ..] file, var id]:
                    Borrow(id, root, Path.GetFullPath(file, folder), depth + 1);
                    use.SetAttributeValue("href", $"#{id}");
                    break;
            }
        }

        return root;
    }

    /// <summary>The file as it is written.</summary>
    public static XElement Read(string path) => Read(path, XElement.Load);

    /// <summary>The root element with nothing in it, which is quick to read.</summary>
    public static XElement ReadRoot(string path) => Read(path, static file =>
    {
        using var reader = XmlReader.Create(file);
        reader.MoveToContent();
        var root = new XElement(reader.LocalName);
        while (reader.MoveToNextAttribute())
        {
            // Leaves out namespace declarations and prefixed attributes, so that plain names
            // suffice for looking up the rest.
            if (reader.NamespaceURI is "")
            {
                root.SetAttributeValue(reader.LocalName, reader.Value);
            }
        }

        return root;
    });

    private static XElement Read(string path, Func<FileStream, XElement> read)
    {
        try
        {
            using var file = File.OpenRead(path);
            return read(file);
        }
        catch (XmlException fault)
        {
            // The parser was given only a stream and can't name the file, so the path is added
            // here. Faults in opening the file pass through unchanged.
            throw new InvalidDataException($"{path}: {fault.Message}");
        }
    }

    private static void Inline(XElement use, XElement root, XElement other)
    {
        // Both files need a viewBox of four numbers: left, top, width and height.
        var (view, own) = (root.Numbers("viewBox"), other.Numbers("viewBox"));
        var (width, height) = (use.Number("width", view[2]), use.Number("height", view[3]));
        // The smaller ratio fits the whole picture without distortion, and the offsets centre it.
        // A 10 by 20 view in a 100 by 100 space at 0 gets scale 5, x = 50 - 5 * 5 = 25 and y = 50
        // - 10 * 5 = 0.
        var scale = Math.Min(width / own[2], height / own[3]);
        var x = use.Number("x", view[0]) + width / 2 - (own[0] + own[2] / 2) * scale;
        var y = use.Number("y", view[1]) + height / 2 - (own[1] + own[3] / 2) * scale;

        // The other file must look as it does alone, whatever stroke this one has set.
        var attributes = other.Attributes().Where(a => !DescribesTheFile(a));
        var placed = new XElement(root.Name.Namespace + "g", attributes, other.Nodes());
        placed.SetAttributeValue("transform", FormattableString.Invariant($"translate({x} {y}) scale({scale})"));
        placed.SetAttributeValue("stroke", other.Attribute("stroke")?.Value ?? "none");
        // Position and size are already spent in the inner group's transform. The rest, such as an
        // opacity or transform, goes on an outer group so that it doesn't collide with the other
        // file's own attributes.
        var kept = use.Attributes().Where(a => a.Name.LocalName is not ("href" or "x" or "y" or "width" or "height"));
        use.ReplaceWith(new XElement(root.Name.Namespace + "g", kept, placed));
    }

    private static bool DescribesTheFile(XAttribute attribute) =>
        attribute.IsNamespaceDeclaration || attribute.Name.LocalName is "viewBox" or "width" or "height" or "version";

    private static void Borrow(string id, XElement root, string path, int depth)
    {
        var known = Ids(root);
        // An id already present wins, which also keeps a second use of the same shape from loading
        // its file again.
        if (known.Contains(id))
        {
            return;
        }

        var other = Load(path, depth);
        if (!Ids(other).Contains(id))
        {
            throw new InvalidDataException($"{path} has no \"#{id}\".");
        }

        // The whole file comes along unseen, since the shape may name others in it.
        other.Descendants().Where(shape => shape.Attribute("id") is { } own && known.Contains(own.Value)).Remove();
        root.AddFirst(new XElement(root.Name.Namespace + "defs", other.Elements()));
    }

    private static HashSet<string> Ids(XElement root) => [.. root.Descendants().Attributes("id").Select(id => id.Value)];

    private static void AddSharedShapes(XElement root, string path)
    {
        var known = Ids(root);
        var definitions = new XElement(root.Name.Namespace + "defs");
        var wanted = new Queue<string>(References(root));
        while (wanted.TryDequeue(out var id))
        {
            // Marking an id as known on first sight makes shapes that name each other in a circle
            // end.
            if (known.Add(id))
            {
                var shape = FindShared(id, path) ?? throw new InvalidDataException($"{path} names \"#{id}\", which nothing defines.");
                definitions.Add(new XElement(shape));
                // Ids inside the shape came along with the copy; looking them up as well would
                // define them twice.
                known.UnionWith(shape.Descendants().Attributes("id").Select(inner => inner.Value));
                References(shape).ForEach(wanted.Enqueue);
            }
        }

        root.AddFirst(definitions);
    }

    /// <summary>
    /// Searches upwards from the file's own folder, so the nearest definition wins.
    /// </summary>
    private static XElement? FindShared(string id, string path)
    {
        var folder = Path.GetDirectoryName(path);
        for (var level = 0; level < SharedLevels && folder is not null; level++, folder = Path.GetDirectoryName(folder))
        {
            if (s_shared.GetOrAdd(Path.Combine(folder, SharedFile), ReadShared).TryGetValue(id, out var shape))
            {
                return shape;
            }
        }

        return null;
    }

    /// <summary>
    /// An id that occurs twice in one shared file throws, as the dictionary takes each key once.
    /// </summary>
    private static Dictionary<string, XElement> ReadShared(string path) =>
        File.Exists(path) ? Read(path).Descendants().Attributes("id").ToDictionary(id => id.Value, id => id.Parent!) : [];

    /// <summary>
    /// Finds "#id" in an href and "url(#id)" in any attribute, on the element itself and below it.
    /// "other.svg#id" isn't matched and is left to Load.
    /// </summary>
    private static List<string> References(XElement element) =>
    [
        .. element.DescendantsAndSelf().Attributes()
            .Select(link => link is { Name.LocalName: "href", Value: ['#', .. var id] } ? id : SvgAttributes.UrlTarget(link.Value))
            .OfType<string>(),
    ];
}
