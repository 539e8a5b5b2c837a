using System.Collections.Concurrent;
using System.Reflection;

namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>Makes the instances of one kind of pop-up. The module keeps one pool for each template.</summary>
public sealed class PopupTemplate(Func<Node> create)
{
    /// <summary>The folder in which every template's path begins.</summary>
    public const string Folder = "PopUp/";

    private static readonly ConcurrentDictionary<Type, PopupTemplate> s_byType = new();
    private static readonly ConcurrentDictionary<Assembly, Dictionary<string, Type>> s_paths = new();

    public static PopupTemplate Of<T>() where T : Node, IPopup, new() => Of(typeof(T));

    /// <summary>Finds the pop-up class of an assembly that answers to a path such as "PopUp/Guild/UIDonate".</summary>
    /// <returns>The same template for the same path, or null when no class has it.</returns>
    public static PopupTemplate? Load(string path, Assembly assembly) =>
        s_paths.GetOrAdd(assembly, IndexPaths).TryGetValue(path, out var type) ? Of(type) : null;

    public Node Instantiate() => create();

    private static PopupTemplate Of(Type type) =>
        s_byType.GetOrAdd(type, static type => new PopupTemplate(() => (Node)Activator.CreateInstance(type)!));

    private static Dictionary<string, Type> IndexPaths(Assembly assembly) => assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IPopup)) && type.IsAssignableTo(typeof(Node)))
        .ToDictionary(type => Folder + PathAttribute.Of(type).Path);
}
