namespace Fernhollow.Model.Core;

/// <summary>Finds the classes with which features join a seam, so that no shared file has to list them.</summary>
public static class Discovery
{
    /// <summary>A new instance of every class of the seam's own assembly that is a <typeparamref name="T"/>, by name.</summary>
    public static List<T> All<T>() =>
    [
        .. typeof(T).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(T)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(Activator.CreateInstance).Cast<T>(),
    ];
}
