using System.Runtime.Serialization;
using Fernhollow.Foundation.Mathematics;

namespace Fernhollow.Foundation.Identifiers;

/// <summary>A 32-bit identifier that no other one made or read back in this run has.</summary>
public sealed class Uid
{
    private static readonly HashSet<int> s_deserializedIds = [];
    private static Permutation? s_permutation;
    private static int s_instances;

    public Uid()
    {
        s_permutation ??= new Permutation(int.MaxValue, new RandomSequence());
        do
        {
            Id = s_permutation.GetPermutatedIndex(s_instances++);
        }
        while (s_deserializedIds.Contains(Id));
    }

    public int Id { get; set; }

    public static implicit operator int(Uid uid) => uid.Id;

    public static implicit operator uint(Uid uid) => unchecked((uint)uid.Id);

    /// <summary>Reserves an id that came from storage; the JSON reader calls this by itself.</summary>
    [OnDeserialized]
    public void OnDeserializedMethod(StreamingContext context = default) => s_deserializedIds.Add(Id);
}
