using System.Diagnostics.CodeAnalysis;
using System.Net;

namespace Fernhollow.Server.Hosting;

/// <summary>Ends a request with an error key that has a text; whatever the request changed until then is undone.</summary>
public static class Refuse
{
    public static void If([DoesNotReturnIf(true)] bool condition, string error)
    {
        if (condition)
        {
            throw new Refusal(error);
        }
    }

    public static void Unless([DoesNotReturnIf(false)] bool condition, string error) => If(!condition, error);

    /// <summary>Refuses with what a check found, if it found anything.</summary>
    public static void With(string? error)
    {
        if (error is not null)
        {
            throw new Refusal(error);
        }
    }

    /// <summary>The row that a request names, refusing an id that the table lacks.</summary>
    public static TValue Known<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> table, TKey id) =>
        table.TryGetValue(id, out var row) ? row : throw new Refusal(Errors.UnknownId, HttpStatusCode.NotFound);
}

/// <summary>A request that the rules do not allow.</summary>
public sealed class Refusal(string error, HttpStatusCode status = HttpStatusCode.BadRequest) : Exception(error)
{
    public string Error => Message;
    public HttpStatusCode Status => status;

    /// <summary>The answer, for a protocol that words its refusals in its own way.</summary>
    public Reply? Reply { get; init; }
}

/// <summary>The error keys that many features share.</summary>
public static class Errors
{
    public const string InvalidRequest = "invalid_request";
    public const string TooManyRequests = "too_many_requests";
    public const string InvalidCredentials = "invalid_credentials";
    public const string InvalidAmount = "invalid_amount";
    public const string UnknownId = "unknown_id";
    public const string NotAvailable = "not_available";
    public const string NotReadyYet = "not_ready_yet";
    public const string LevelTooLow = "level_too_low";
    public const string MaxLevelReached = "max_level_reached";
    public const string AlreadyRewarded = "already_rewarded";
    public const string NotEnoughMoney = "not_enough_money";
    public const string NotEnoughProducts = "not_enough_products";
}
