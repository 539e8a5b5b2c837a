/*
 * Controls which type names pass between cache JSON and memory. Settings joins this binder to
 * TypeNameHandling.Auto, so BindToName runs where a value's class differs from the declared type,
 * and BindToType runs when a stored name is read back. Policies translates the expiry policies in
 * both directions, and any other name that is read must pass IsAllowed.
 */
using Fernhollow.Foundation.Files.Caching.Expiration;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Fernhollow.Foundation.Files.Caching.Serializers;

/// <summary>Gives expiry policies their fixed stored names, and lets a file name only our own types and collections of them.</summary>
internal sealed class CacheTypeBinder : DefaultSerializationBinder
{
    private const string StoredLibrary = "Tolvan.Caching";
    private const string OwnAssemblyPrefix = "Fernhollow.";

    /// <summary>
    /// The keys are part of the stored format: changing one makes policies in existing files
    /// unreadable, while the classes themselves can be renamed or moved.
    /// </summary>
    private static readonly Dictionary<string, Type> Policies = new()
    {
        ["Tolvan.Caching.Expiration.TtlCacheExpiration"] = typeof(TtlCacheExpiration),
        ["Tolvan.Caching.Expiration.FixedTimeCacheExpiration"] = typeof(FixedTimeCacheExpiration),
        ["Tolvan.Caching.Expiration.NeverExpireCacheExpiration"] = typeof(NeverExpireCacheExpiration),
        ["Tolvan.Caching.Expiration.AlwaysExpireCacheExpiration"] = typeof(AlwaysExpireCacheExpiration),
    };

    public static JsonSerializerSettings Settings { get; } = new()
    {
        TypeNameHandling = TypeNameHandling.Auto,
        SerializationBinder = new CacheTypeBinder(),
    };

    public override void BindToName(Type serializedType, out string? assemblyName, out string? typeName)
    {
        base.BindToName(serializedType, out assemblyName, out typeName);
        if (Policies.FirstOrDefault(policy => policy.Value == serializedType).Key is { } storedName)
        {
            (assemblyName, typeName) = (StoredLibrary, storedName);
        }
    }

    public override Type BindToType(string? assemblyName, string typeName)
    {
        // For a known policy the library name is only a label to compare, so no assembly of that
        // name has to exist.
        if (assemblyName == StoredLibrary && Policies.TryGetValue(typeName, out var policy))
        {
            return policy;
        }

        var type = base.BindToType(assemblyName, typeName);
        return IsAllowed(type) ? type : throw new JsonSerializationException($"A cache may not hold the type '{typeName}'.");
    }

    private static bool IsAllowed(Type type)
    {
        // An array is judged by its element type, at any depth.
        if (type.GetElementType() is { } element)
        {
            return IsAllowed(element);
        }

        // Primitives, strings, DateTime and enums have type codes of their own; other classes and
        // structs report Object and must qualify by namespace or assembly.
        var isPlainData = Type.GetTypeCode(type) != TypeCode.Object || type == typeof(object);
        var isCollection = type.Namespace == typeof(List<>).Namespace;
        var isOurs = type.Assembly.FullName?.StartsWith(OwnAssemblyPrefix, StringComparison.Ordinal) == true;
        // Type arguments are checked too, or a permitted List could carry a forbidden class.
        // List<int[]> passes: the list by its namespace, then int[] by way of int.
        return (isPlainData || isCollection || isOurs) && type.GenericTypeArguments.All(IsAllowed);
    }
}
