using System.Diagnostics.CodeAnalysis;

namespace Fernhollow.Foundation.Files.Caching;

/// <summary>One entry of a cache, with metadata of its own.</summary>
public interface ICacheEntry<TKey, TValue>
{
    ICache<TKey, TValue> Cache { get; }

    TKey Key { get; }

    void SetMetadata<T>(string key, T value);

    bool TryGetMetadata<T>(string key, [MaybeNullWhen(false)] out T value);

    bool TryGetValue([MaybeNullWhen(false)] out TValue value);
}
