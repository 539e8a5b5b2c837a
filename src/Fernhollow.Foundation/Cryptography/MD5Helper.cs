using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace Fernhollow.Foundation.Cryptography;

/// <summary>Lower-case hexadecimal MD5 digests, for naming things rather than protecting them.</summary>
public static class MD5Helper
{
    public static string CalculateHash(string input) => CalculateHash(Encoding.ASCII.GetBytes(input));

    [SuppressMessage("Security", "CA5351", Justification = "The protocol fixes the digest.")]
    public static string CalculateHash(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));
}
