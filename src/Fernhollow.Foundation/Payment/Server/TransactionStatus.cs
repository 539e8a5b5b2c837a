using Fernhollow.Foundation.Payment.Errors;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Payment.Server;

/// <summary>The payment server's verdict on a receipt.</summary>
/// <param name="Booking">What the server booked, as far as it says.</param>
public sealed record TransactionStatus(TransactionStatus.Kind StatusKind, IError? Error = null, Booking? Booking = null)
{
    public static readonly TransactionStatus Success = new(Kind.Success), DuplicatePayout = new(Kind.DuplicatePayout);

    private const string Scope = "B";

    public enum Kind { Success, DuplicatePayout, Error }

    public static TransactionStatus FromError(string code, string message, object response) =>
        new(Kind.Error, new PaymentServerError(code, message, response));

    public static TransactionStatus ParseTransactionResponse(string text)
    {
        PaymentTransactionResponse response;
        try
        {
            response = PaymentTransactionResponse.Parse(text);
        }
        catch (JsonException exception)
        {
            Log.Error($"Failed to parse payment response '{text}'");
            Log.Exception(exception);
            return text.Equals("OK", StringComparison.OrdinalIgnoreCase)
                ? Success
                : FromError(ErrorHelper.CreateErrorCode(Scope, "UNKNOWN"), $"Unknown payment response: \"{text}\"", text);
        }

        return response switch
        {
            { IsAccepted: true } => Success with { Booking = response.Booking },
            { IsDuplicate: true } => DuplicatePayout with { Booking = response.Booking },
            _ =>
                FromError(ErrorHelper.CreateErrorCode(Scope, response.ErrorCode), $"{response.Message}\n{response.DebugMessage}", response),
        };
    }
}

/// <summary>How the payment server booked a receipt.</summary>
/// <param name="Coins">The premium currency of the package, which may hold more or less now if a sale has begun or ended since.</param>
/// <param name="Offer">The offer that the package paid for.</param>
/// <param name="BookedAt">Only for a receipt that had been booked before.</param>
public sealed record Booking(int? Coins, string? Offer, DateTime? BookedAt);

/// <summary>The payment server refused a receipt.</summary>
public sealed record PaymentServerError(string ErrorCode, string DisplayError, object? Source) : IError;

/// <summary>The payment server's answer to a receipt, as it is sent.</summary>
public sealed record PaymentTransactionResponse(
    string? Message, string? ErrorCode, string? Result, string? DebugMessage,
    int? Coins = null, string? Offer = null, DateTime? BookedAt = null)
{
    internal Booking Booking => new(Coins, Offer, BookedAt);

    internal bool IsAccepted => Result?.ToUpperInvariant() is "OK" or "PAID";

    internal bool IsDuplicate => ErrorCode?.ToUpperInvariant() is "P-M-1" or "P-M-3";

    /// <exception cref="JsonException">The text is no such record.</exception>
    internal static PaymentTransactionResponse Parse(string text) =>
        JsonConvert.DeserializeObject<PaymentTransactionResponse>(text) ?? throw new JsonSerializationException("The answer is empty.");
}
