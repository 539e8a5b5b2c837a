using System.Reflection;

namespace Fernhollow.Foundation.Extensions;

/// <summary>Questions about a node's children, and copying of components.</summary>
public static class HierarchyExtensions
{
    public static bool ContainsChild(this Node node, Node child) => child.Parent == node;

    public static int ActiveChildCount(this Node node) => node.Children.Count(child => child.Active);

    /// <summary>The public instance fields of the type, then those of each base type.</summary>
    public static IEnumerable<FieldInfo> GetAllFields(this Type? type) => type is null
        ? []
        : type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).Concat(type.BaseType.GetAllFields());

    /// <summary>Adds a component of the same type, with the same values in its public fields, to another node.</summary>
    public static T CopyComponent<T>(this T original, Node destination) where T : Component
    {
        var copy = (T)Activator.CreateInstance(original.GetType())!;
        foreach (var field in original.GetType().GetAllFields())
        {
            field.SetValue(copy, field.GetValue(original));
        }

        return destination.Add(copy);
    }
}
