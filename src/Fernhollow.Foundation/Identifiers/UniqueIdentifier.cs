using System.Security.Cryptography;
using System.Text;

namespace Fernhollow.Foundation.Identifiers;

/// <summary>An identifier for this installation, made once and kept in the stored settings.</summary>
public static class UniqueIdentifier
{
    // Not "PlayerId": that key holds the player's account.
    private const string Key = "UniqueIdentifier";
    private const int RandomLimit = 99999999;

    public static string Identifier
    {
        get => LoadIdentifier();
        set => SaveIdentifier(value);
    }

    public static string LoadIdentifier() => Application.Settings.GetString(Key);

    public static void SaveIdentifier(string identifier) => Application.Settings.Set(Key, identifier);

    public static void DeleteIdentifier() => Application.Settings.Delete(Key);

    public static string GetUniqueDeviceIdentifier(bool hash, string salt) =>
        Identifier is { Length: > 0 } stored ? stored : Identifier = GenerateNewIdentifier(hash, salt);

    public static string GenerateNewIdentifier(bool hash, string salt)
    {
        var device = $"{Application.DeviceId}|{Application.DeviceModel}|{Application.OperatingSystem}";
        var text = $"{device}|{Time.Clock.GetLocalNow().DateTime}|{Chance.Range(1, RandomLimit)}{Chance.Range(1, RandomLimit)}|{salt}";
        return hash ? Convert.ToHexString(SHA512.HashData(Encoding.UTF8.GetBytes(text))) : text;
    }
}
