using System.Diagnostics.CodeAnalysis;

namespace Fernhollow.Foundation.Pooling;

/// <summary>Lends reusable objects, the most recently released first; for the main thread only.</summary>
public abstract class ObjectPool<T>
{
    private readonly Stack<T> _stack = new();

    public virtual T Get() => TryGet(out var element) ? element : CreateInstance();

    public virtual bool TryGet([MaybeNullWhen(false)] out T value) => _stack.TryPop(out value);

    public virtual void Release(T element) => _stack.Push(element);

    public PooledObjectHandle GetAuto(out T element) => CreateHandle(element = Get());

    protected abstract T CreateInstance();

    protected PooledObjectHandle CreateHandle(T element) => new(this, element);

    /// <summary>Gives a borrowed element back when disposed; each copy would do so again, so keep it in one place.</summary>
    public struct PooledObjectHandle : IDisposable
    {
        private readonly T _element;
        private ObjectPool<T>? _pool;

        internal PooledObjectHandle(ObjectPool<T> pool, T element) => (_pool, _element) = (pool, element);

        public void Dispose()
        {
            var pool = _pool;
            _pool = null;
            pool?.Release(_element);
        }
    }
}
