namespace Fernhollow.Foundation.Files.Caching;

/// <summary>The type with exactly one value: the key of a cache that needs none.</summary>
public readonly record struct Unit
{
    public static Unit Value => default;
}
