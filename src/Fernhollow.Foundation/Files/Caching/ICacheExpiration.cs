namespace Fernhollow.Foundation.Files.Caching;

/// <summary>Says when a cached value may no longer be used.</summary>
public interface ICacheExpiration
{
    bool IsExpired();
}
