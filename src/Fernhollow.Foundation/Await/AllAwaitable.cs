/*
 * Joins several awaitables into one through a Join, which holds the result, the failures and the
 * number of members still to report. Each constructor subscribes to its members through Await,
 * whose callbacks store a value or a failure and count down. The last report settles the awaiter
 * that GetAwaiter hands out.
 */
using Fernhollow.Foundation.Exceptions;

namespace Fernhollow.Foundation.Await;

/// <summary>Completes when every member has reported, with their failures if any failed.</summary>
public sealed class AllAwaitable : IAwaitable
{
    private readonly Join<ValueTuple> _join;

    public AllAwaitable(IReadOnlyCollection<IAwaitable> members)
    {
        // The full count is set before subscribing, because Await calls back at once for a
        // completed member: with 3 members and the first done, 2 remain.
        _join = new Join<ValueTuple>(members.Count, default);
        foreach (var member in members)
        {
            member.Await(_join.MemberCompleted, _join.MemberFailed);
        }
    }

    public IAwaiter GetAwaiter() => _join.Awaiter;
}

/// <summary>Completes when every member has reported, with their values in member order.</summary>
public sealed class AllAwaitable<T> : IAwaitable<IReadOnlyList<T>>
{
    private readonly Join<T[]> _join;

    public AllAwaitable(IReadOnlyCollection<IAwaitable<T>> members)
    {
        _join = new Join<T[]>(members.Count, new T[members.Count]);
        foreach (var (slot, member) in members.Index())
        {
            _join.Add(member, value => _join.Result[slot] = value);
        }
    }

    public IAwaiter<IReadOnlyList<T>> GetAwaiter() => _join.Awaiter;
}

/// <summary>Completes when two awaitables of different types have reported, with both values.</summary>
public sealed class AllAwaitable<T1, T2> : IAwaitable<(T1, T2)>
{
    private readonly Join<(T1, T2)> _join = new(2, default);

    public AllAwaitable(IAwaitable<T1> first, IAwaitable<T2> second)
    {
        _join.Add(first, value => _join.Result.Item1 = value);
        _join.Add(second, value => _join.Result.Item2 = value);
    }

    public IAwaiter<(T1, T2)> GetAwaiter() => _join.Awaiter;
}

/// <summary>The count-down behind every join: a failure never cuts the wait short.</summary>
internal sealed class Join<TResult>
{
    /// <summary>
    /// A field, not a property, so that a callback can assign one tuple item in place.
    /// </summary>
    public TResult Result;

    private int _remaining;
    private ExceptionPool _failures;

    public Join(int members, TResult result)
    {
        (_remaining, Result) = (members, result);
        if (members == 0)
        {
            // Without members nothing would call MemberCompleted, so the join completes here.
            Awaiter.TryComplete(result);
        }
    }

    public BasicAwaiter<TResult> Awaiter { get; } = new();

    /// <summary>
    /// The value is stored before the count-down, since the last count-down passes Result to the
    /// awaiter.
    /// </summary>
    public void Add<T>(IAwaitable<T> member, Action<T> store) => member.Await(store + (_ => MemberCompleted()), MemberFailed);

    public void MemberFailed(Exception exception)
    {
        // Recorded first, because this count-down may be the last and reads the failures.
        _failures.Add(exception);
        MemberCompleted();
    }

    public void MemberCompleted()
    {
        if (--_remaining > 0)
        {
            return;
        }

        if (_failures.IntoException() is { } failure)
        {
            Awaiter.TryFail(failure);
        }
        else
        {
            Awaiter.TryComplete(Result);
        }
    }
}
