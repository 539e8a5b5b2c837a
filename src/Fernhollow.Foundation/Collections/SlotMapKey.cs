using System.Diagnostics;

namespace Fernhollow.Foundation.Collections;

/// <summary>Names a slot of a slot map and the generation in which the value was put there.</summary>
[DebuggerTypeProxy(typeof(DebugView))]
public readonly record struct SlotMapKey(int Index, uint Generation)
{
    /// <summary>Set in every key that a map hands out, so that the default key never matches.</summary>
    internal const uint OccupiedBit = 0x8000_0000;

    public static bool SameSlot(in SlotMapKey a, in SlotMapKey b) => a.Index == b.Index;

    public override int GetHashCode() => unchecked(Index * 397 + (int)Generation);

    public override string ToString() => $"SlotMapKey: {new DebugView(this).Fields}";

    /// <summary>A key with its occupied bit shown apart from its generation.</summary>
    public sealed class DebugView(SlotMapKey key)
    {
        public int Index => key.Index;

        public uint Generation => key.Generation & ~OccupiedBit;

        public bool IsValid => (key.Generation & OccupiedBit) != 0;

        internal string Fields => $"{{ Index: {Index}, Generation: {Generation}, IsValid: {IsValid} }}";

        public override string ToString() => $"SlotMapKey {Fields}";
    }
}
