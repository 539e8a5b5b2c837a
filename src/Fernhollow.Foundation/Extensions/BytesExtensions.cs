using System.Runtime.InteropServices;

namespace Fernhollow.Foundation.Extensions;

/// <summary>Turns the raw bytes of <see cref="StringExtensions.GetBytes"/> back into their text.</summary>
public static class BytesExtensions
{
    public static string GetString(this byte[] bytes) => new(MemoryMarshal.Cast<byte, char>(bytes));
}
