namespace Fernhollow.Foundation.Serialization;

/// <summary>Where the services' save texts are kept.</summary>
public interface ISaveDataProcessor
{
    string? LoadSaveData(string key, bool isPlayerData);

    /// <summary>May hold the content back until <see cref="Flush"/>.</summary>
    void WriteSaveData(string key, string content, bool isPlayerData);

    bool DeleteSaveData(string key);

    bool DeleteAllData();

    void Flush();
}
