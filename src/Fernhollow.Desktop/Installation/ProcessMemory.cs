using System.Runtime;
using System.Runtime.InteropServices;

namespace Fernhollow.Desktop.Installation;

/// <summary>Keeps the process small without slowing its start.</summary>
internal static unsafe class ProcessMemory
{
    /// <summary>More than a start allocates. Beyond it the collector resumes by itself.</summary>
    private const long StartingBytes = 128 << 20;

    /// <summary>M_MMAP_THRESHOLD: blocks of at least this size are mapped singly, and go back to the system when freed.</summary>
    private const int MappingThresholdOption = -3, LeastMappedBytes = 128 << 10;

    /// <summary>Well before the collector would act by itself, at the budget that the project file sets.</summary>
    private const long EarlyBytes = 2 << 20;

    private static (int Collections, long Allocated) s_last;

    public static void Prepare()
    {
        // Collections would stop every thread of the start again and again. One, in Tidy, does for them all.
        _ = Environment.Is64BitProcess && GC.TryStartNoGCRegion(StartingBytes);

        // Left alone, the GNU C library comes to put large pictures on its heap, where they leave holes that it never gives back.
        if (Export("mallopt") is { } configure)
        {
            ((delegate* unmanaged<int, int, int>)configure)(MappingThresholdOption, LeastMappedBytes);
        }
    }

    /// <summary>Collects young garbage in a frame that has time for it. Left alone, the collector stops the busy ones, which allocate most.</summary>
    public static void CollectEarly()
    {
        var now = (Collections: GC.CollectionCount(0), Allocated: GC.GetTotalAllocatedBytes());
        if (now.Collections != s_last.Collections)
        {
            s_last = now;
        }
        else if (now.Allocated - s_last.Allocated > EarlyBytes && GCSettings.LatencyMode != GCLatencyMode.NoGCRegion)
        {
            GC.Collect(1);
        }
    }

    /// <summary>Collects all garbage, and hands what is free back to the system.</summary>
    public static void Tidy()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        if (Export("malloc_trim") is { } trim)
        {
            ((delegate* unmanaged<nuint, int>)trim)(0);
        }
    }

    /// <summary>A function of the C library; null where it has none of that name, as on Windows and macOS.</summary>
    private static nint? Export(string name) =>
        NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out var address) ? address : null;
}
