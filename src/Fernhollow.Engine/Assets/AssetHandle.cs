namespace Fernhollow.Engine.Assets;

/// <summary>A load by address. Loads finish on a later frame, in the order in which they were asked for.</summary>
public sealed class AssetHandle<T> where T : class
{
    internal AssetHandle(Func<T?> load) => GameHost.Current.Post(() =>
    {
        if (IsDone)
        {
            return;
        }

        IsDone = true;
        Result = load();
        Completed?.Invoke(this);
    });

    public event Action<AssetHandle<T>>? Completed;

    public bool IsDone { get; private set; }

    public bool Succeeded => Result is not null;

    public T? Result { get; private set; }

    public Wait Done => Wait.Until(() => IsDone);

    /// <summary>Lets go of the asset, or calls off a load that has not finished.</summary>
    public void Release()
    {
        IsDone = true;
        Result = null;
    }
}

/// <summary>Loads sprites ("Atlas/name") and atlases ("Atlas") by address.</summary>
public static class AssetLoader
{
    public static AssetHandle<T> Load<T>(string address) where T : class => new(() => Find(address) as T);

    private static object? Find(string address) => (object?)Art.Find(address) ?? Art.FindAtlas(address);
}
