namespace Fernhollow.Foundation.Helpers;

/// <summary>The type with one value, for a key or a result that carries nothing.</summary>
public readonly record struct Unit
{
    public static Unit Value => default;
}
