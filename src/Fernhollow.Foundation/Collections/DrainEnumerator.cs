namespace Fernhollow.Foundation.Collections;

/// <summary>The rule that both drains share: their enumerator is handed out once.</summary>
internal static class DrainEnumerator
{
    public static T TakeOnce<T>(ref T? slot) where T : struct
    {
        var enumerator = slot ?? throw new InvalidOperationException("Attempted to acquire drain enumerator multiple times");
        slot = null;
        return enumerator;
    }
}
