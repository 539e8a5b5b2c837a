using System.Globalization;
using System.Security.Cryptography;

namespace Fernhollow.Server.Storage;

/// <summary>A slow, salted hash for secrets that people choose. Its text names its rounds, so that they can be raised later.</summary>
public static class PasswordHash
{
    private const int Rounds = 210_000, SaltBytes = 16, HashBytes = 32;

    public static string Create(string password) => Derive(password, RandomNumberGenerator.GetBytes(SaltBytes), Rounds);

    public static bool Matches(string password, string stored) => stored.Split(':') is [var rounds, var salt, _]
        && Secrets.AreEqual(Derive(password, Convert.FromHexString(salt), int.Parse(rounds, CultureInfo.InvariantCulture)), stored);

    private static string Derive(string password, byte[] salt, int rounds)
    {
        var hash = Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, HashBytes);
        return $"{rounds}:{Convert.ToHexString(salt)}:{Convert.ToHexString(hash)}";
    }
}
