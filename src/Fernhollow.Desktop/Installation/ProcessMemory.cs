using System.Runtime.InteropServices;

namespace Fernhollow.Desktop.Installation;

/// <summary>Moves the collector's work from the start, where it would stop every thread again and again, to one quiet moment.</summary>
internal static unsafe class ProcessMemory
{
    /// <summary>More than a start allocates. Beyond it the collector resumes by itself.</summary>
    private const long StartingBytes = 128 << 20;

    public static void PutOffCollecting() => GC.TryStartNoGCRegion(StartingBytes);

    /// <summary>Collects all garbage, and hands what is free back to the system.</summary>
    public static void Tidy()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);

        // The GNU C library keeps freed pictures for itself until it is asked.
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
        {
            ((delegate* unmanaged<nuint, int>)trim)(0);
        }
    }
}
