namespace Fernhollow.Foundation.Statistics.Queue;

/// <summary>Writes the little of [MS-NRBF] that the statistics files need; the standard library only reads that format.</summary>
internal sealed class ObjectGraphWriter(BinaryWriter output)
{
    private const int RootId = 1, LibraryId = 2, NoHeaders = -1, MajorVersion = 1, MinorVersion = 0;

    private readonly Dictionary<string, int> _describedTypes = [];
    private readonly Queue<(int Id, GraphObject[] Elements)> _arrays = [];
    private int _lastId = LibraryId;

    private enum Record : byte
    {
        Header = 0, ClassWithId = 1, SystemClass = 4, Class = 5, String = 6, Reference = 9, Null = 10, End = 11, Library = 12, Array = 16,
    }

    private enum MemberType : byte { Primitive = 0, Object = 2, ObjectArray = 5 }

    private enum Primitive : byte { Boolean = 1, Int32 = 8, Int64 = 9 }

    public static byte[] Write(GraphObject root)
    {
        using var bytes = new MemoryStream();
        using var output = new BinaryWriter(bytes);
        new ObjectGraphWriter(output).WriteGraph(root);
        return bytes.ToArray();
    }

    private static Primitive? PrimitiveOf(object? value) => value switch
    {
        bool => Primitive.Boolean,
        int => Primitive.Int32,
        long => Primitive.Int64,
        _ => null,
    };

    private static MemberType TypeOf(object? value) =>
        PrimitiveOf(value) is not null ? MemberType.Primitive : value is GraphObject[]? MemberType.ObjectArray : MemberType.Object;

    private void WriteGraph(GraphObject root)
    {
        Begin(Record.Header, RootId, NoHeaders, MajorVersion, MinorVersion);
        Begin(Record.Library, LibraryId);
        output.Write(ObjectGraph.Library);
        WriteObject(root, RootId);

        // The format lets objects stand inside each other, but arrays only at the top.
        while (_arrays.TryDequeue(out var array))
        {
            Begin(Record.Array, array.Id, array.Elements.Length);
            Array.ForEach(array.Elements, WriteValue);
        }

        Begin(Record.End);
    }

    private void WriteObject(GraphObject value, int id)
    {
        if (_describedTypes.TryAdd(value.TypeName, id))
        {
            Describe(value, id);
        }
        else
        {
            Begin(Record.ClassWithId, id, _describedTypes[value.TypeName]);
        }

        Array.ForEach(value.Members, member => WriteValue(member.Value));
    }

    private void Describe(GraphObject value, int id)
    {
        Begin(value.IsOurs ? Record.Class : Record.SystemClass, id);
        output.Write(value.TypeName);
        output.Write(value.Members.Length);
        Array.ForEach(value.Members, member => output.Write(member.Name));
        Array.ForEach(value.Members, member => output.Write((byte)TypeOf(member.Value)));
        foreach (var primitive in value.Members.Select(member => PrimitiveOf(member.Value)).OfType<Primitive>())
        {
            output.Write((byte)primitive);
        }

        if (value.IsOurs)
        {
            output.Write(LibraryId);
        }
    }

    private void WriteValue(object? value)
    {
        switch (value)
        {
            case null:
                Begin(Record.Null);
                break;
            case bool flag:
                output.Write(flag);
                break;
            case int number:
                output.Write(number);
                break;
            case long number:
                output.Write(number);
                break;
            case string text:
                Begin(Record.String, ++_lastId);
                output.Write(text);
                break;
            case GraphObject member:
                WriteObject(member, ++_lastId);
                break;
            case GraphObject[] elements:
                Begin(Record.Reference, ++_lastId);
                _arrays.Enqueue((_lastId, elements));
                break;
            default:
                throw new NotSupportedException($"A {value.GetType().Name} cannot be written.");
        }
    }

    private void Begin(Record record, params ReadOnlySpan<int> numbers)
    {
        output.Write((byte)record);
        foreach (var number in numbers)
        {
            output.Write(number);
        }
    }
}
