namespace Fernhollow.Foundation.Serialization;

/// <summary>Something that turns its state into JSON and back.</summary>
public interface ISerializer
{
    string Serialize();

    void Deserialize(string json);

    /// <summary>Brings the JSON of another release into the current form.</summary>
    string ConvertOldJson(string oldJson, int gameVersion, int patchVersion);
}

/// <summary>A service whose state the <see cref="SerializationService"/> keeps in a file.</summary>
public interface IGameSerializer : ISerializer
{
    /// <summary>Whether the file matches the state; the service clears this whenever its state changes.</summary>
    bool Serialized { get; set; }

    /// <summary>Whether the file has been read, or found missing.</summary>
    bool DeSerialized { get; set; }

    void OnAllDeserialized();
}
