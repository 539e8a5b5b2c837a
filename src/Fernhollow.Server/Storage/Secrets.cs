using System.Security.Cryptography;
using System.Text;

namespace Fernhollow.Server.Storage;

/// <summary>Makes and checks the secrets that the server issues; they are random and long, so a fast hash protects them.</summary>
public static class Secrets
{
    private const int PassphraseLength = 48;

    public static string NewPassphrase() => RandomNumberGenerator.GetHexString(PassphraseLength, lowercase: true);

    public static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>Compares in a time that does not tell how much of a guess was right.</summary>
    public static bool AreEqual(string? given, string? expected) =>
        given is not null && expected is not null
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(expected));
}
