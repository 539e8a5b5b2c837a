/*
 * Holds callbacks, with one argument or none, in a list that is made at the first addition. The +
 * and - operators edit that list in place, so copies taken after the first addition share it,
 * while adding to a default value gives a new value that the caller must store. SafeInvoke
 * collects what the callbacks throw and returns it; Invoke calls SafeInvoke and throws that
 * result.
 */
using Fernhollow.Foundation.Exceptions;

namespace Fernhollow.Foundation.Await;

/// <summary>Callbacks that all run even when some throw; one added during a pass runs in that pass.</summary>
public readonly struct ActionList
{
    internal const string FailureMessage = "Delegates within a ActionList threw exceptions";

    private readonly List<Action>? _delegates;

    private ActionList(List<Action> delegates) => _delegates = delegates;

    public static ActionList operator +(ActionList list, Action? action)
    {
        if (action is null)
        {
            return list;
        }

        var delegates = list._delegates ?? [];
        delegates.Add(action);
        return new ActionList(delegates);
    }

    public static ActionList operator -(ActionList list, Action? action)
    {
        if (action is not null)
        {
            // Remove takes out the first equal delegate only: after adding A, B, A, removing A
            // leaves B, A.
            list._delegates?.Remove(action);
        }

        return list;
    }

    public Exception? SafeInvoke()
    {
        var failures = new ExceptionPool(FailureMessage);
        // Count is read anew each turn: if the last of 2 callbacks appends another, Count becomes
        // 3 and index 2 runs too. Without a list the comparison with null is false, so nothing
        // runs.
        for (var i = 0; i < _delegates?.Count; i++)
        {
            try
            {
                _delegates[i]();
            }
            catch (Exception exception)
            {
                failures.Add(exception);
            }
        }
        return failures.IntoException();
    }

    public void Invoke()
    {
        if (SafeInvoke() is { } failure)
        {
            throw failure;
        }
    }
}

/// <summary>Callbacks with one argument that all run even when some throw.</summary>
public readonly struct ActionList<T>
{
    private readonly List<Action<T>>? _delegates;

    private ActionList(List<Action<T>> delegates) => _delegates = delegates;

    public static ActionList<T> operator +(ActionList<T> list, Action<T>? action)
    {
        if (action is null)
        {
            return list;
        }

        var delegates = list._delegates ?? [];
        delegates.Add(action);
        return new ActionList<T>(delegates);
    }

    public static ActionList<T> operator -(ActionList<T> list, Action<T>? action)
    {
        if (action is not null)
        {
            list._delegates?.Remove(action);
        }

        return list;
    }

    public AggregateException? SafeInvoke(T arg)
    {
        // Created at the first failure, so a pass in which nothing throws returns null.
        List<Exception>? failures = null;
        for (var i = 0; i < _delegates?.Count; i++)
        {
            try
            {
                _delegates[i](arg);
            }
            catch (Exception exception)
            {
                (failures ??= []).Add(exception);
            }
        }
        return failures is null ? null : new AggregateException(ActionList.FailureMessage, failures);
    }

    public void Invoke(T arg)
    {
        if (SafeInvoke(arg) is { } failure)
        {
            throw failure;
        }
    }
}
