using System.Reflection;
using Fernhollow.Model.Quests;

namespace Fernhollow.Server.Testing.Protocol;

/// <summary>Every call that exists, so that a new feature's calls are covered without being named in a test.</summary>
public static class DeclaredCalls
{
    /// <summary>Each <see cref="Call{TRequest, TAnswer}"/> by the name of its declaration.</summary>
    public static Dictionary<string, object> ByName { get; } = typeof(Call<,>).Assembly.GetExportedTypes()
        .SelectMany(type => type.GetFields(BindingFlags.Public | BindingFlags.Static))
        .SelectMany(member => CallsIn($"{member.DeclaringType?.Name}.{member.Name}", member.FieldType, () => member.GetValue(null)))
        .Concat(SpecialQuests.All.SelectMany(quests => CallsIn($"{quests.Type}Quests", quests.GetType(), () => quests)))
        .ToDictionary();

    /// <summary>The paths of the calls that only ask for news, and that a running game can do without.</summary>
    public static HashSet<string> Refreshes { get; } =
        [.. ByName.Values.Where(call => ((dynamic)call).IsRefresh).Select(call => (string)((dynamic)call).Path)];

    // Features that share calls keep them as the properties of one field.
    private static IEnumerable<(string, object)> CallsIn(string name, Type type, Func<object?> value) => IsCall(type)
        ? [(name, value()!)]
        : type.GetProperties().Where(call => IsCall(call.PropertyType)).Select(call => ($"{name}.{call.Name}", call.GetValue(value())!));

    private static bool IsCall(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Call<,>);
}
