using System.Runtime.ExceptionServices;
using Fernhollow.Foundation.Pooling;

namespace Fernhollow.Foundation.Exceptions;

/// <summary>Collects the failures of several steps into one exception, which disposing throws.</summary>
public struct ExceptionPool(string? message) : IDisposable
{
    private List<Exception>? _list;
    private ListPool<Exception>.PooledObjectHandle _listHandle;

    public void Add(Exception exception)
    {
        if (_list is null)
        {
            _listHandle = ListPool<Exception>.Instance.GetAuto(0, out _list);
        }

        _list.Add(exception);
    }

    public void Clear()
    {
        _list = null;
        _listHandle.Dispose();
    }

    /// <summary>The collected failures as one exception, or null when there were none; leaves the pool empty.</summary>
    public Exception? IntoException()
    {
        var hasMessage = !string.IsNullOrEmpty(message);
        var result = _list switch
        {
            null or [] => null,
            [var only] => hasMessage ? new Exception(message, only) : only,
            _ => hasMessage ? new AggregateException(message, _list) : new AggregateException(_list),
        };
        Clear();
        return result;
    }

    public void MaybeThrowException()
    {
        if (IntoException() is { } exception)
        {
            ExceptionDispatchInfo.Throw(exception);
        }
    }

    public void Dispose() => MaybeThrowException();
}
