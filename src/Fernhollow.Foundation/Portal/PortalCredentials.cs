/*
 * Keeps one portal account's name and password across runs. Saving turns the data into JSON,
 * encrypts it with AES-GCM and puts the result in the settings, while the key goes to the
 * protected storage; loading reverses this and needs both entries. Saving again replaces both, and
 * removal deletes both.
 */
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Portal;

/// <summary>The linked portal account's credentials in the device's settings, encrypted with a random key of this installation.</summary>
public static class PortalCredentials
{
    public const string PLAYERPREFSKEY = "PortalLoginData";
    public const string CipherKeyName = "PortalCipherKey";

    /// <summary>
    /// The stored bytes are nonce, tag, then cipher text, so the text starts at 12 + 16 = 28. GCM
    /// keeps the length: 50 bytes of JSON make a box of 78.
    /// </summary>
    private const int KeyBytes = 32, NonceBytes = 12, TagBytes = 16, HeaderBytes = NonceBytes + TagBytes;

    /// <summary>
    /// Tells only that an entry is there; whether it can be decrypted shows in loading.
    /// </summary>
    public static bool PortalDataExistsInPlayerPrefs() => Application.Settings.Has(PLAYERPREFSKEY);

    public static void PortalDataSaveToPlayerPrefs(PortalLoginData data)
    {
        // Only one text is ever kept, so each gets a key of its own.
        var key = RandomNumberGenerator.GetBytes(KeyBytes);
        var clear = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(data));
        var box = new byte[HeaderBytes + clear.Length].AsSpan();
        RandomNumberGenerator.Fill(box[..NonceBytes]);
        using var cipher = new AesGcm(key, TagBytes);
        cipher.Encrypt(box[..NonceBytes], clear, box[HeaderBytes..], box[NonceBytes..HeaderBytes]);
        Application.ProtectedStorage.Set(CipherKeyName, Convert.ToBase64String(key));
        Application.Settings.Set(PLAYERPREFSKEY, Convert.ToBase64String(box));
    }

    /// <summary>What cannot be decrypted or read counts as missing, and is removed.</summary>
    public static PortalLoginData? PortalDataLoadFromPlayerPrefs()
    {
        if (!PortalDataExistsInPlayerPrefs())
        {
            return null;
        }

        try
        {
            var box = Convert.FromBase64String(Application.Settings.GetString(PLAYERPREFSKEY)).AsSpan();
            // An entry shorter than 28 bytes makes this slice throw ArgumentOutOfRangeException,
            // which the filter below counts as unreadable.
            var clear = new byte[box[HeaderBytes..].Length];
            using var cipher = new AesGcm(Convert.FromBase64String(Application.ProtectedStorage.GetString(CipherKeyName)), TagBytes);
            // A wrong key or changed bytes fail the tag check, which throws a
            // CryptographicException instead of yielding garbage.
            cipher.Decrypt(box[..NonceBytes], box[HeaderBytes..], box[NonceBytes..HeaderBytes], clear);
            return JsonConvert.DeserializeObject<PortalLoginData>(Encoding.UTF8.GetString(clear));
        }
        catch (Exception e) when (e is FormatException or ArgumentOutOfRangeException or CryptographicException or JsonException)
        {
            Log.Warning("The stored portal credentials cannot be read and were removed.");
            PortalDataRemoveFromPlayerPrefs();
            return null;
        }
    }

    public static void PortalDataRemoveFromPlayerPrefs()
    {
        Application.Settings.Delete(PLAYERPREFSKEY);
        Application.ProtectedStorage.Delete(CipherKeyName);
    }
}
