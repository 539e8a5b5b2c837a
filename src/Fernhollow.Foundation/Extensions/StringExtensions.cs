using System.Runtime.InteropServices;

namespace Fernhollow.Foundation.Extensions;

/// <summary>Splits texts once and turns them into raw, optionally masked, bytes.</summary>
public static class StringExtensions
{
    // Masking only keeps stored texts from a casual glance. Changing the table makes what was stored unreadable.
    private static ReadOnlySpan<byte> MaskTable =>
    [
        0x5B, 0xC1, 0x2E, 0x97, 0x40, 0xF3, 0x1A, 0x6D, 0xB8, 0x05, 0xE2, 0x79, 0x34, 0xAF,
        0x8C, 0x13, 0xD6, 0x61, 0x9E, 0x27, 0xFA, 0x4F, 0x08, 0xB5, 0x72, 0xCB, 0x3C, 0xE9,
    ];

    public static (string Before, string After) SplitOnceAt(this string s, int start, int splitLength) =>
        (s[..start], s[(start + splitLength)..]);

    public static (string Before, string After) SplitOnceAt(this string s, string split) =>
        s.TrySplitOnceAt(split, out var result) ? result : throw PatternMissing();

    public static (string Before, string After) SplitOnceAtLast(this string s, string split) =>
        s.TrySplitOnceAtLast(split, out var result) ? result : throw PatternMissing();

    public static bool TrySplitOnceAt(this string s, string split, out (string Before, string After) result) =>
        TrySplit(s, s.IndexOf(split, StringComparison.Ordinal), split.Length, out result);

    public static bool TrySplitOnceAtLast(this string s, string split, out (string Before, string After) result) =>
        TrySplit(s, s.LastIndexOf(split, StringComparison.Ordinal), split.Length, out result);

    /// <summary>The UTF-16 code units as they are; an encoder would replace the lone surrogates that masking produces.</summary>
    public static byte[] GetBytes(this string str) => MemoryMarshal.AsBytes(str.AsSpan()).ToArray();

    public static byte[] Mask(this string str) => ApplyMask(str.GetBytes());

    /// <summary>Unmasks the array in place and returns its text.</summary>
    public static string Mask(this byte[] bytes) => ApplyMask(bytes).GetString();

    private static byte[] ApplyMask(byte[] bytes)
    {
        for (var i = 0; i < bytes.Length; i++)
        {
            bytes[i] ^= MaskTable[i % MaskTable.Length];
        }

        return bytes;
    }

    private static bool TrySplit(string s, int start, int length, out (string Before, string After) result)
    {
        result = start < 0 ? default : s.SplitOnceAt(start, length);
        return start >= 0;
    }

    private static ArgumentException PatternMissing() => new("String did not contain the expected split pattern");
}
