using System.Formats.Nrbf;
using System.Runtime.Serialization;

namespace Fernhollow.Foundation.Statistics.Queue;

/// <summary>An object to be written; a member is an int, a long, a bool, a text, null, another object or an array of objects.</summary>
internal sealed record GraphObject(string TypeName, params (string Name, object? Value)[] Members)
{
    public GraphObject(Type ownType, params (string Name, object? Value)[] members) : this(ownType.ToString(), members) => IsOurs = true;

    /// <summary>False for a type of the standard library.</summary>
    public bool IsOurs { get; }
}

/// <summary>Lists of plain objects in the binary format [MS-NRBF], read as data only.</summary>
internal static class ObjectGraph
{
    public const string Library = "Fernhollow.Foundation";

    private const string Items = "_items";

    // A few bytes can claim an array of billions of nulls.
    private const int LongestArray = 1 << 20;

    public static byte[] WriteList(Type elementType, IEnumerable<GraphObject> elements)
    {
        var items = elements.ToArray();
        var type = $"System.Collections.Generic.List`1[[{elementType}, {Library}]]";
        return ObjectGraphWriter.Write(new GraphObject(type, (Items, items), ("_size", items.Length), ("_version", items.Length)));
    }

    public static List<ClassRecord> ReadList(string path)
    {
        using var file = File.OpenRead(path);
        var list = NrbfDecoder.DecodeClassRecord(file);
        return [.. Elements(list, Items).Take(list.GetInt32("_size"))];
    }

    public static IEnumerable<ClassRecord> Elements(ClassRecord owner, string member) =>
        owner.GetArrayRecord(member) is SZArrayRecord<SerializationRecord> { Length: <= LongestArray } array
            ? array.GetArray().OfType<ClassRecord>()
            : throw new SerializationException($"{member} is not an array of objects.");
}
