using System.Security.Cryptography;
using System.Text;

namespace Fernhollow.Foundation.Cryptography;

/// <summary>Digests of UTF-8 texts, and random hexadecimal texts.</summary>
public static class CryptoHelper
{
    private const int LongestRandomString = 64;

    public static string CreateMD5(string txt) => MD5Helper.CalculateHash(Encoding.UTF8.GetBytes(txt));

    public static byte[] GetSHA256Hash(string hashBase) => SHA256.HashData(Encoding.UTF8.GetBytes(hashBase));

    /// <summary>Names receipts, which must not repeat when a seeded game is started again, so it is not drawn from the seed.</summary>
    public static string GetRandomString(int length)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(length, LongestRandomString);
        return RandomNumberGenerator.GetHexString(length, lowercase: true);
    }
}
