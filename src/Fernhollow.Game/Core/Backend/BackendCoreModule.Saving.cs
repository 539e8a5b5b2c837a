using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Payment;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Fernhollow.Model.Core;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Game.Core.Backend;

// The save blobs: state that only the client understands, which the server keeps for it.
public sealed partial class BackendCoreModule
{
    /// <summary>A save is about to be uploaded: the moment to write blobs.</summary>
    public event Action? OnSaving;

    /// <summary>Keeps a record, which must write as a JSON object, for the next save.</summary>
    public void SetSaveData(string key, object record) => SetSerializedSaveData(key, Wire.ToObject(record));

    /// <summary>Ignored until the save game has loaded, so that defaults never replace what is stored.</summary>
    public void SetSerializedSaveData(string key, JObject? data)
    {
        if (IsLoaded && data is not null)
        {
            ActualUser.Blobs[key] = data;
        }
    }

    /// <summary>Reads a blob; one that does not fit the type is logged and counts as missing.</summary>
    public bool TryToGetSaveData<T>(string saveTag, [NotNullWhen(true)] out T? instance, JsonSerializerSettings? settings = null)
    {
        instance = default;
        if (!ActualUser.Blobs.TryGetValue(saveTag, out var blob))
        {
            return false;
        }

        try
        {
            var json = blob.ToString(Formatting.None);
            instance = settings is null ? Wire.Read<T>(json) : JsonConvert.DeserializeObject<T>(json, settings);
            return instance is not null;
        }
        catch (JsonException exception)
        {
            Log.Error(saveTag == "ContestNotificationData"
                ? $"Error trying to get {saveTag}: {exception}"
                : $"Problem with {saveTag}: {exception}");
            return false;
        }
    }

    /// <summary>As <see cref="TryToGetSaveData"/>, for a caller to whom a missing blob and its default are the same.</summary>
    public T? GetSavedData<T>(string saveTag) => TryToGetSaveData<T>(saveTag, out var instance) ? instance : default;

    public void Save()
    {
        OnSaving?.Invoke();
        SubModulePlayer.UpdateBlobs();
        SubModulePlayer.UpdateSettings();
    }

    /// <summary>Empties the data folder; if asked to, the device also forgets its player and settings.</summary>
    public void DeleteSaveGame(bool deletePlayerPrefs)
    {
        if (deletePlayerPrefs)
        {
            Application.ProtectedStorage.DeleteAll();
            Application.Settings.DeleteAll();
        }

        ServiceManager.Find<SerializationService>()?.AutoSaving = false;
        ServiceManager.Find<PaymentService>()?.CloseCache();
        var folder = new DirectoryInfo(Application.DataFolder);
        Array.ForEach(folder.GetFiles(), file => file.Delete());
        Array.ForEach(folder.GetDirectories(), child => child.Delete(recursive: true));
    }

    protected override void OnApplicationQuit()
    {
        if (IsLoaded && !IsDisposed)
        {
            _queue.ForceSendAllRequests();
            Save();
        }
    }
}
