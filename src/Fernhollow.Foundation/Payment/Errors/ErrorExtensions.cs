/*
 * Turns an error into several lines of text, with its source described by Describe.
 */
namespace Fernhollow.Foundation.Payment.Errors;

/// <summary>Writes errors for the log.</summary>
public static class ErrorExtensions
{
    public static string GetDebugFormat(this IError error) =>
        $"{error.GetType().Name}: {error.ErrorCode}\n{error.DisplayError}\nContext: {Describe(error.Source)}\n";

    /// <summary>
    /// Simple values are printed as they are. Other objects are listed by their public properties,
    /// one level deep, without indexers, whose values cannot be read without an index.
    /// </summary>
    private static string Describe(object? source) => source switch
    {
        null => "NULL",
        string or Exception => $"{source}",
        _ when source.GetType().IsPrimitive => $"{source}",
        _ => source.GetType().Name + string.Concat(source.GetType().GetProperties()
            .Where(property => property.GetIndexParameters() is [])
            .Select(property => $"\n  - {property.Name}: {property.GetValue(source)}")),
    };
}
