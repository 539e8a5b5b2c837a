using System.Reflection;

namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>Gives a pop-up a template path other than its class name, or a default layer other than 0.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PathAttribute(string path, int defaultLayer = 0) : Attribute
{
    /// <summary>The template's path below the template folder.</summary>
    public string Path { get; } = path;

    /// <summary>The layer to use when the configuration names none.</summary>
    public int DefaultLayer { get; } = defaultLayer;

    public static PathAttribute Of(Type popup) => popup.GetCustomAttribute<PathAttribute>() ?? new PathAttribute(popup.Name);
}
