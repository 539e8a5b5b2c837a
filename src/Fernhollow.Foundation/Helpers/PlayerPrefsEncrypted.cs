using System.Buffers.Text;
using System.Globalization;
using System.Text;

namespace Fernhollow.Foundation.Helpers;

/// <summary>Stored settings in a scrambled form, against casual editing only: secrets belong in the protected storage.</summary>
public static class PlayerPrefsEncrypted
{
    private const string Suffix = "_encoded";

    private static string s_secret = "moss-under-stones";

    private static StoredSettings Settings => Application.Settings;

    public static void Setup(string newSecret)
    {
        ArgumentException.ThrowIfNullOrEmpty(newSecret);
        s_secret = newSecret;
    }

    public static void SetString(string key, string text)
    {
        Settings.Set(key + Suffix, Convert.ToBase64String(Encoding.UTF8.GetBytes(Scramble(text))));
        Settings.Delete(key);
    }

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>The scrambled value, else a plain one from before; empty when there is none or it is damaged.</summary>
    public static string GetString(string key)
    {
        if (!Settings.Has(key + Suffix))
        {
            return Settings.GetString(key);
        }

        var stored = Settings.GetString(key + Suffix);
        return Base64.IsValid(stored) ? Scramble(Encoding.UTF8.GetString(Convert.FromBase64String(stored))) : "";
    }

    public static int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static bool HasKey(string key) => Settings.Has(key + Suffix) || Settings.Has(key);

    public static void DeleteKey(string key)
    {
        Settings.Delete(key + Suffix);
        Settings.Delete(key);
    }

    public static void DeleteAll() => Settings.DeleteAll();

    private static string Scramble(string text) => string.Concat(text.Select((c, i) => (char)(c ^ s_secret[i % s_secret.Length])));
}
