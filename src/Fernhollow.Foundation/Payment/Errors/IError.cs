using Fernhollow.Foundation.Payment.Purchases;

namespace Fernhollow.Foundation.Payment.Errors;

/// <summary>Why a purchase failed.</summary>
public interface IError
{
    string ErrorCode { get; }
    string DisplayError { get; }
    object? Source { get; }
}

/// <summary>The payment was booked before.</summary>
public sealed class DuplicatePayoutError : IError
{
    public string ErrorCode => ErrorHelper.Prefix;
    public string DisplayError => "Payment has already been awarded";
    public object? Source => null;
}

/// <summary>A step of the purchase threw.</summary>
public sealed class InternalExceptionError(Exception exception) : IError
{
    public string ErrorCode => $"{ErrorHelper.Prefix}INTERNAL";
    public string DisplayError { get; } = $"An internal exception occured: \"{exception}\"";
    public object Source => exception;
}

/// <summary>A handler of one of the purchase's events threw.</summary>
public sealed class ListenerExceptionError(PurchaseEventKind kind, Exception exception) : IError
{
    public string ErrorCode => $"{ErrorHelper.Prefix}L-{(int)kind}";
    public string DisplayError { get; } = $"An exceptions occured in an event listener for \"{kind}\": \"{exception}\"";
    public object Source => exception;
}
