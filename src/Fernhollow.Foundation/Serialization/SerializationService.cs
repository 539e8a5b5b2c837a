/*
 * Moves the state of the registered serializers to and from a save processor, one text for each
 * service under a hashed key. Initialize reads the services not yet read, and only then do Update,
 * pause and quit start to save. SerializeGame collects the changed services, hands their texts to
 * the processor and flushes it once at the end. The flags Serialized and DeSerialized on each
 * service decide what is read and written, so they must stay truthful. A text from another release
 * passes through the service's own conversion before it is read.
 */
using Fernhollow.Foundation.Cryptography;
using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Serialization;

/// <summary>Reads the services' save files at start-up and writes those that changed: every minute, on pause and on quit.</summary>
public class SerializationService : Component, IInitializeableService, IUpdate
{
    /// <summary>
    /// Lower limit for the wait before the first autosave only: with the default interval of 60 the
    /// first comes after 120 seconds, the later ones after 60.
    /// </summary>
    private const float EarliestAutosave = 120;

    // Only makes file names opaque; changing it would orphan every save file.
    private const string KeySalt = "mQQrtv47_hyc&%";

    /// <summary>
    /// The scene name last used in each service's key, needed once the service is destroyed and
    /// must still be saved under the same key.
    /// </summary>
    private readonly Dictionary<IGameSerializer, string> _lastScenes = [];
    /// <summary>
    /// Cached list, fetched anew after registration and after a scene change; a service that joins
    /// at another time is not seen until then.
    /// </summary>
    private List<IGameSerializer>? _serializers;
    private float _untilAutosave;

    /// <summary>Seconds between autosaves; 0 turns them off.</summary>
    public float SerializeInterval { get; set; } = 60;

    public bool AutoSaving { get; set; } = true;

    /// <summary>The scene under whose name services are saved, for a game whose scenes share them; else each scene has its own.</summary>
    public string? SharedScene { get; set; }

    public ISaveDataProcessor Processor { get => field ??= new StandardSaveDataProcessor(); private set; }

    public bool IsInitialized { get; private set; }

    public float Progress { get; private set; }

    public string InitializeMessage { get; private set; } = "";

    public GameInitializingPriorities Priority => GameInitializingPriorities.SerializationService;

    private static Version Release => Version.Parse(GameVersionUtilities.GetGameRelease());

    private List<IGameSerializer> Serializers => _serializers ??= ServiceManager.GetServices<IGameSerializer>();

    private StandardSaveDataProcessor? Files => Processor as StandardSaveDataProcessor;

    /// <summary>
    /// The key depends on the short type name and the scene name, so renaming a service class or
    /// its scene makes its existing file unreachable.
    /// </summary>
    public static string GetTypeHash(Type type, string sceneName)
    {
        if (sceneName.Length == 0 && type.IsAssignableTo(typeof(SceneObject)))
        {
            Log.Warning($"Found {type.Name} in a NULL-Scene this is likely unwanted.");
        }

        return MD5Helper.CalculateHash(type.Name + sceneName + KeySalt);
    }

    public void OnAllRegistered() => _serializers = ServiceManager.GetServices<IGameSerializer>();

    public void OnBeforeSceneChanged()
    {
        if (AutoSaving)
        {
            SerializeGame();
        }
    }

    public void OnAfterSceneChanged()
    {
        // Makes the loading run call Initialize again for the new scene's services, and holds back
        // autosaves and the saves on pause and quit until that is done.
        IsInitialized = false;
        _serializers = ServiceManager.GetServices<IGameSerializer>();
    }

    public IEnumerator<Wait> Initialize()
    {
        InitializeMessage = "Loading savegame...";
        // Services read in an earlier run are skipped, so their live state is not overwritten by
        // the file.
        var unread = Serializers.FindAll(serializer => !serializer.DeSerialized);
        foreach (var (position, serializer) in unread.Index())
        {
            InitializeMessage = $"Loading savegame - {serializer.GetType().Name}";
            Deserialize(serializer);
            // The position counts from 0, so four services report 0, 0.25, 0.5 and 0.75.
            Progress = (float)position / unread.Count;
            yield return Wait.Frame;
        }

        // Waits until the whole loop is over, so a service may rely here on the others' loaded
        // state. Those whose file could not be used are left out.
        unread.FindAll(serializer => serializer.DeSerialized).ForEach(serializer => serializer.OnAllDeserialized());
        _untilAutosave = Math.Max(SerializeInterval, EarliestAutosave);
        IsInitialized = true;
    }

    public void Update()
    {
        if (!AutoSaving || !IsInitialized || SerializeInterval <= 0)
        {
            return;
        }

        _untilAutosave -= Time.Delta;
        if (_untilAutosave > 0)
        {
            return;
        }

        // Rewound first and in full, or a failing save or one long frame would bring a save on every frame.
        _untilAutosave = SerializeInterval;
        SerializeGame();
    }

    public void SetDataProcessor(ISaveDataProcessor processor) => Processor = processor;

    /// <summary>Saves every service whose state has changed. One that fails keeps its old file, and holds up none of the others.</summary>
    public void SerializeGame()
    {
        var saved = "";
        // The filter runs lazily, just before each service's turn, so it sees flags that an
        // earlier service's saving has changed.
        foreach (var serializer in Serializers.Where(NeedsSaving))
        {
            var name = serializer.GetType().Name;
            try
            {
                Serialize(serializer);
                // Set only after the text was handed over; if serializing throws, the flag stays
                // false and the next save tries again.
                serializer.Serialized = true;
                saved += $"{name}, ";
            }
            catch (Exception exception)
            {
                Log.Error($"Could not serialize {name} because of: {exception}");
            }
        }

        // Should the game end while it writes, the last save is still whole in the backup.
        Files?.StoreBackup();
        // The standard processor has only buffered the texts so far, and its files change here.
        // That is why the backup is made before this call and removed after it. It runs even when
        // no service changed, which also retries texts left over from an earlier flush.
        Processor.Flush();
        Files?.DeleteBackup();
        ServiceLogger.Log(this, $"Serialized all: {saved}");
    }

    public void Serialize(IGameSerializer serializer) => Serialize(GetKey(serializer, false), serializer.Serialize(), false);

    public void Serialize(string key, string json, bool isPlayerData) =>
        Processor.WriteSaveData(key, new DeserializedData(json, Release).ToFileText(), isPlayerData);

    public void Deserialize(IGameSerializer serializer)
    {
        // One that another program holds is left alone for this run, or the defaults would replace it.
        serializer.DeSerialized = SpareFile.TryUse(() => Deserialize(serializer, GetKey(serializer, false)));
    }

    /// <summary>Reads a file into the service; a missing or damaged one leaves it with its defaults.</summary>
    public void Deserialize(IGameSerializer serializer, string key)
    {
        // Missing or empty content is no error: the method returns normally, the service counts as
        // read, and so a new game can be saved.
        if (Processor.LoadSaveData(key, false) is { Length: > 0 } text && !TryRead(serializer, text))
        {
            Warn($"{serializer.GetType().Name} - savegame cannot be read and is ignored.");
        }
    }

    /// <summary>
    /// A service type Gold in scene Farm is hashed from "GoldFarm", or from "GoldFarmPlayerData"
    /// for player data, each followed by the salt.
    /// </summary>
    public string GetKey(IGameSerializer serializer, bool isPlayerData) =>
        GetTypeHash(serializer.GetType(), SceneOf(serializer) + (isPlayerData ? "PlayerData" : ""));

    public bool DeleteSaveGame() => Processor.DeleteAllData();

    /// <summary>
    /// Ignores case and takes the first match; false if no registered service has that type name.
    /// </summary>
    public bool DeleteSaveGame(string typeName) =>
        Serializers.Find(candidate => candidate.GetType().Name.Equals(typeName, StringComparison.OrdinalIgnoreCase)) is { } serializer
        && Processor.DeleteSaveData(GetKey(serializer, false));

    /// <summary>
    /// Copies the files as last flushed, so changes not yet saved are not in the slot. With another
    /// processor this does nothing.
    /// </summary>
    public void SaveTo(string slotName) => Files?.SaveTo(slotName);

    /// <summary>
    /// Replaces only the files; services already read keep their state. False if the slot does not
    /// exist or another processor is in use.
    /// </summary>
    public bool LoadFrom(string slotName) => Files?.LoadFrom(slotName) ?? false;

    protected override void OnApplicationPause(bool paused)
    {
        if (paused)
        {
            OnApplicationQuit();
        }
    }

    protected override void OnApplicationQuit()
    {
        if (IsInitialized && AutoSaving)
        {
            SerializeGame();
        }
    }

    /// <summary>
    /// An unread service is excluded because its defaults would replace the file, and one whose
    /// start-up routine has not finished because its state may be incomplete.
    /// </summary>
    private static bool NeedsSaving(IGameSerializer serializer) =>
        serializer is { Serialized: false, DeSerialized: true } and not IInitializeableService { IsInitialized: false };

    /// <summary>
    /// Turns an exception into false, so that TryRead can go on to the conversion and a bad file
    /// cannot stop the loading.
    /// </summary>
    private static bool Succeeds(Action read)
    {
        try
        {
            read();
            return true;
        }
        catch (Exception exception)
        {
            Log.Info(exception.Message);
            return false;
        }
    }

    /// <summary>
    /// Reads directly only if the release matches, and falls back to conversion if that fails. With
    /// release 1.5.0, a file from 1.4.0 goes straight to ConvertOldJson with 1 and 4. The third
    /// number is not passed on, though a difference in it also leads to conversion.
    /// </summary>
    private bool TryRead(IGameSerializer serializer, string text)
    {
        if (DeserializedData.Parse(text) is not var (json, version))
        {
            return false;
        }

        var name = serializer.GetType().Name;
        if (version != Release)
        {
            ServiceLogger.Log(this, $"{name} - converting old savegame...");
        }
        else if (Succeeds(() => serializer.Deserialize(json)))
        {
            return true;
        }
        else
        {
            Warn($"{name} - Serialization failed: converting old savegame...");
        }

        return Succeeds(() => serializer.Deserialize(serializer.ConvertOldJson(json, version.Major, version.Minor)));
    }

    private string SceneOf(IGameSerializer serializer)
    {
        if (serializer is not SceneObject member)
        {
            // A service outside the scene tree has no scene in its key, so its one file serves all
            // scenes.
            return "";
        }

        var last = _lastScenes.GetValueOrDefault(serializer);
        if (member.IsDestroyed)
        {
            // Without a remembered name the key would be wrong. During SerializeGame this
            // exception is logged for the one service and the others are still saved.
            return last ?? throw new InvalidOperationException($"Failed to find scene for serializer: {serializer}");
        }

        var scene = _lastScenes[serializer] = SharedScene ?? Scene.Name ?? "";
        // A changed name means a changed key: from here on the service uses another file than
        // before.
        if (last is not null && last != scene)
        {
            Log.Warning($"Found service {serializer} in scenes: {last} and {scene}");
        }

        return scene;
    }

    private void Warn(string message) => ServiceLogger.Log(this, message, ServiceLogger.LogTypes.Warning);
}
