namespace Fernhollow.Game.Core.Backend;

/// <summary>Who plays on this device, as it is kept between starts; what is not stored reads as empty.</summary>
public static class Credentials
{
    public const string PlayerIdKey = "PlayerId";
    public const string PassphraseKey = "Passphrase";
    public const string SupportKeyKey = "SupportKey";
    public const string PaymentIdKey = "PaymentId";

    /// <summary>It lies beside the passphrase that it belongs to, and in the settings, where alone it was once kept.</summary>
    public static string PlayerId => Application.ProtectedStorage.GetString(PlayerIdKey, Application.Settings.GetString(PlayerIdKey));

    public static string Passphrase => Application.ProtectedStorage.GetString(PassphraseKey, Application.Settings.GetString(PassphraseKey));

    /// <summary>Whether a file was lost with one half of the pair, so that the other opens no garden.</summary>
    public static bool AreIncomplete => (PlayerId.Length == 0) != (Passphrase.Length == 0);

    public static string SupportKey
    {
        get => Application.Settings.GetString(SupportKeyKey);
        set => Application.Settings.Set(SupportKeyKey, value);
    }

    public static string PaymentId
    {
        get => Application.Settings.GetString(PaymentIdKey);
        set => Application.Settings.Set(PaymentIdKey, value);
    }

    /// <summary>Makes an account this device's. Half a pair is not stored, as it would only lose the present account.</summary>
    public static bool TryStore(string? playerId, string? passphrase)
    {
        if (string.IsNullOrEmpty(playerId) || string.IsNullOrEmpty(passphrase))
        {
            return false;
        }

        Application.ProtectedStorage.Set((PassphraseKey, passphrase), (PlayerIdKey, playerId));
        Application.Settings.Delete(PassphraseKey);
        Application.Settings.Set(PlayerIdKey, playerId);
        return true;
    }
}
