using Newtonsoft.Json.Serialization;

namespace Fernhollow.Model.Core;

/// <summary>What the serialiser has learnt about our records, shared by all who read or write them.</summary>
/// <remarks>
/// The default resolver searches every method of every type for callbacks. Lists and dictionaries have none, and searching them anew for
/// each kind of record costs a start much time and memory.
/// </remarks>
public class RecordContracts : DefaultContractResolver
{
    public static RecordContracts Shared { get; } = new();

    /// <summary>Learns some records, and those that they hold, before they are first needed. Any thread may call this.</summary>
    public void Learn(params IEnumerable<Type> records)
    {
        var due = new Queue<Type>(records);
        var seen = new HashSet<Type>();
        while (due.TryDequeue(out var type))
        {
            foreach (var held in HeldBy(ResolveContract(type)).OfType<Type>().Where(seen.Add))
            {
                due.Enqueue(held);
            }
        }
    }

    protected override JsonArrayContract CreateArrayContract(Type objectType) => IsA(typeof(List<>), objectType)
        ? new JsonArrayContract(objectType) { DefaultCreator = () => Activator.CreateInstance(objectType)! }
        : base.CreateArrayContract(objectType);

    protected override JsonDictionaryContract CreateDictionaryContract(Type objectType) => IsA(typeof(Dictionary<,>), objectType)
        ? new JsonDictionaryContract(objectType) { DefaultCreator = () => Activator.CreateInstance(objectType)! }
        : base.CreateDictionaryContract(objectType);

    private static IEnumerable<Type?> HeldBy(JsonContract contract) => contract switch
    {
        JsonObjectContract record => record.Properties.Where(member => !member.Ignored).Select(member => member.PropertyType),
        JsonDictionaryContract table => [table.DictionaryValueType],
        JsonArrayContract list => [list.CollectionItemType],
        _ => [],
    };

    private static bool IsA(Type generic, Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == generic;
}
