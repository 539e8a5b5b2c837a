namespace Fernhollow.Foundation.Services;

/// <summary>Makes the one instance of a service or module, unless the scene brings its own.</summary>
internal static class SceneInstance
{
    public static T FindOrCreate<T>(string rootName) where T : class, new()
    {
        var isSceneObject = typeof(T).IsAssignableTo(typeof(SceneObject));
        if (isSceneObject && Scene.Find<T>() is { } provided)
        {
            return provided;
        }

        var created = new T();
        if (created is SceneObject member)
        {
            (Scene.Root.Children.FirstOrDefault(node => node.Name == rootName) ?? Scene.Root.Add(new Node(rootName))).Add(member);
        }

        return created;
    }
}
