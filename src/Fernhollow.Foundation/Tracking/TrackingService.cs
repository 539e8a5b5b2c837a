using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Fernhollow.Foundation.Tracking;

/// <summary>Sends to an outside party only with consent and a connection; until then everything waits in a saved queue.</summary>
/// <param name="noun">What the items are called, in the log and in the save text.</param>
/// <param name="knownTypes">The only classes that a save text may name.</param>
public abstract class TrackingService<TItem>(string noun, IEnumerable<Type> knownTypes)
    : Component, IConsentService, IInitializeableService, IGameSerializer
    where TItem : class
{
    protected const int DefaultLimit = 50;

    private const float ConnectionCheckSeconds = 1;

    private readonly JsonSerializerSettings _json = new()
    {
        TypeNameHandling = TypeNameHandling.Auto,
        SerializationBinder = new KnownTypes(knownTypes),
    };

    private List<TItem> _queue = [];
    private bool _awaitsConnection;

    public IReadOnlyList<TItem> Queued => _queue;

    public GroupIdentifier Group => GroupIdentifier.Analytics;

    public abstract SDKIdentifier Identifier { get; }

    public bool IsInitialized { get; protected set; }

    public float Progress => IsInitialized ? 1 : 0;

    public abstract string InitializeMessage { get; }

    /// <summary>Just after the consent is known.</summary>
    public GameInitializingPriorities Priority => GameInitializingPriorities.PreInitialization + 20;

    public bool Serialized { get; set; }

    public bool DeSerialized { get; set; }

    protected abstract int Limit { get; }

    /// <summary>Whether the outside party can take items, consent and connection apart.</summary>
    protected abstract bool IsReady { get; }

    private string QueueKey => $"{noun}Queue";

    public abstract IEnumerator<Wait> Initialize();

    public virtual IEnumerator<Wait> Deinitialize()
    {
        yield break;
    }

    public abstract void OnConsentChanged();

    public string Serialize() => JsonConvert.SerializeObject(new Dictionary<string, List<TItem>> { [QueueKey] = _queue }, _json);

    public void Deserialize(string json)
    {
        var saved = JsonConvert.DeserializeObject<Dictionary<string, List<TItem?>?>>(json, _json)?.GetValueOrDefault(QueueKey) ?? [];

        // What this run queued before its save game was read is newer, and stays.
        var early = DeSerialized ? [] : _queue;
        _queue = [.. saved.OfType<TItem>().Concat(early).Take(Limit)];
    }

    public string ConvertOldJson(string oldJson, int gameVersion, int patchVersion) => oldJson;

    public void OnAllDeserialized() { }

    protected abstract void Deliver(TItem item);

    /// <returns>Whether the item went out now.</returns>
    protected bool Send(TItem item)
    {
        var allowed = IsReady && this.HasConsent();
        if (allowed && Application.IsReachable)
        {
            Deliver(item);
            return true;
        }

        Enqueue(item);
        if (allowed && !_awaitsConnection)
        {
            _awaitsConnection = true;
            StartRoutine(SendWhenConnected());
        }

        return false;
    }

    protected void Enqueue(TItem item)
    {
        if (_queue.Count >= Limit)
        {
            this.LogInfo($"{noun} limit exceeded! Discarding {item}");
            return;
        }

        this.LogInfo($"Queueing {item}");
        _queue.Add(item);
        Serialized = false;
    }

    /// <summary>Sends oldest first, up to the first item that has to wait again.</summary>
    protected void SendQueued()
    {
        Serialized = false;
        for (var sent = true; sent && _queue is [var oldest, ..];)
        {
            _queue.RemoveAt(0);
            sent = Send(oldest);
        }
    }

    private IEnumerator<Wait> SendWhenConnected()
    {
        while (_queue.Count > 0 && this.HasConsent())
        {
            yield return Wait.RealSeconds(ConnectionCheckSeconds);
            if (Application.IsReachable)
            {
                SendQueued();
            }
        }

        _awaitsConnection = false;
    }

    private sealed class KnownTypes(IEnumerable<Type> types) : ISerializationBinder
    {
        public void BindToName(Type serializedType, out string? assemblyName, out string? typeName)
        {
            assemblyName = null;
            typeName = serializedType.Name;
        }

        public Type BindToType(string? assemblyName, string typeName) =>
            types.FirstOrDefault(type => type.Name == typeName)
            ?? throw new JsonSerializationException($"A queue may not hold the type '{typeName}'.");
    }
}
