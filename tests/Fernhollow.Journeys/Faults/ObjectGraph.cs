using System.Reflection;
using System.Runtime.CompilerServices;

namespace Fernhollow.Journeys.Faults;

/// <summary>All of the game's objects that can be reached from the host or from a static field.</summary>
internal sealed class ObjectGraph
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Assembly[] s_ours = [typeof(Node).Assembly, typeof(LocalizationService).Assembly, typeof(GameManager).Assembly];

    private readonly Dictionary<object, (object? Owner, FieldInfo? Field)> _holders = new(ReferenceEqualityComparer.Instance);
    private readonly Queue<object> _unvisited = [];

    public ObjectGraph(GameHost host)
    {
        Reach(host, null, null);
        Follow(null, s_ours.SelectMany(assembly => assembly.GetTypes()).SelectMany(WithBases).Distinct()
            .Where(type => IsOurs(type) && !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
            .SelectMany(type => type.GetFields(Declared | BindingFlags.Static)));
        while (_unvisited.TryDequeue(out var next))
        {
            Visit(next);
        }
    }

    /// <summary>The number of subscribers of all events and of all other stored callbacks.</summary>
    public int Handlers => HandlersByField.Values.Sum();

    public Dictionary<string, int> HandlersByField { get; } = [];

    /// <summary>The shortest chain of fields that keeps an object alive.</summary>
    public string PathTo(object? held) => held is not null && _holders.TryGetValue(held, out var holder)
        ? $"{PathTo(holder.Owner)} > {holder.Field?.DeclaringType?.Name}.{holder.Field?.Name}"
        : "";

    private static bool IsOurs(Type type) => s_ours.Contains(type.Assembly);

    private static IEnumerable<Type> WithBases(Type? type) => type is null ? [] : WithBases(type.BaseType).Prepend(type);

    private void Visit(object owner)
    {
        var type = owner.GetType();
        if (owner is Delegate subscribers)
        {
            Array.ForEach(subscribers.GetInvocationList(), each => Reach(each.Target, owner, null));
        }
        else if (owner is Array array && type.GetElementType() is { IsPrimitive: false })
        {
            array.Cast<object?>().ToList().ForEach(element => Reach(element, owner, null));
        }
        else if (IsOurs(type) || type.Namespace == typeof(List<>).Namespace || owner is ITuple)
        {
            Follow(owner, WithBases(type).SelectMany(level => level.GetFields(Declared | BindingFlags.Instance)));
        }
    }

    private void Follow(object? owner, IEnumerable<FieldInfo> fields)
    {
        foreach (var field in fields.Where(field => field.FieldType is { IsPrimitive: false, IsEnum: false }))
        {
            Reach(field.GetValue(owner), owner, field);
        }
    }

    private void Reach(object? value, object? owner, FieldInfo? field)
    {
        if (value is Delegate subscribers)
        {
            var name = $"{field?.DeclaringType?.Name}.{field?.Name}";
            HandlersByField[name] = HandlersByField.GetValueOrDefault(name) + subscribers.GetInvocationList().Length;
        }

        if (value is not null && _holders.TryAdd(value, (owner, field)))
        {
            _unvisited.Enqueue(value);
        }
    }
}
