/*
 * Joins a prefix and cleaned parts into codes: scope "buy" with id "gem_10" gives "T-P-BUY-GEM10",
 * and a null id drops the last part.
 */
namespace Fernhollow.Foundation.Payment.Errors;

/// <summary>Builds the codes of payment errors.</summary>
public static class ErrorHelper
{
    public const string Prefix = "T-P-";

    public static string CreateErrorCode(string scope, string? id = null) =>
        Prefix + CreateSafePart(scope) + (id is null ? "" : $"-{CreateSafePart(id)}");

    public static string CreateSafePart(string text) => string.Concat(text.Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant();
}
