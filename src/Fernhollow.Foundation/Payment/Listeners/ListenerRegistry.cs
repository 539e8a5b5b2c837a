/*
 * Calls its listeners in the order they were added and gathers what they throw into one failure at
 * the end. While Invoke walks the list, Add and Remove only note their change in _add and _cull,
 * because changing a list during a foreach makes it throw. Invoke may not be called from within
 * itself.
 */
using System.Collections;
using Fernhollow.Foundation.Exceptions;

namespace Fernhollow.Foundation.Payment.Listeners;

/// <summary>Listeners that are all called even when some throw. Changes made during a call take effect at its end.</summary>
public sealed class ListenerRegistry<T> : IEnumerable<T> where T : class
{
    private readonly List<T> _registered = [], _add = [], _cull = [];
    private bool _invoking;

    public void Add(T obj)
    {
        ArgumentNullException.ThrowIfNull(obj);
        (_invoking ? _add : _registered).Add(obj);
    }

    public void Remove(T listener)
    {
        if (_invoking)
        {
            _cull.Add(listener);
        }
        else
        {
            _registered.Remove(listener);
        }
    }

    public void Invoke(Action<T> invoker)
    {
        ArgumentNullException.ThrowIfNull(invoker);
        if (_invoking)
        {
            throw new InvalidOperationException("ListenerRegistry does not support recursive invocation");
        }

        _invoking = true;
        var failures = new ExceptionPool("Exceptions were thrown while invoking listeners");
        // Destroyed scene objects that never unregistered are dropped before they can be called.
        _registered.RemoveAll(listener => listener is SceneObject { IsDestroyed: true });
        foreach (var listener in _registered)
        {
            try
            {
                invoker(listener);
            }
            catch (Exception exception)
            {
                failures.Add(exception);
            }
        }

        // Must be reset first, or Remove would add to _cull while it is being walked. Removals
        // precede additions, so a listener removed and then added again stays, now last.
        _invoking = false;
        _cull.ForEach(Remove);
        _registered.AddRange(_add);
        _cull.Clear();
        _add.Clear();
        failures.MaybeThrowException();
    }

    public IEnumerator<T> GetEnumerator() => _registered.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
