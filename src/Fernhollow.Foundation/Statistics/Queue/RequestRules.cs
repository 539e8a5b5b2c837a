using System.Text.RegularExpressions;
using Fernhollow.Foundation.Statistics.Records;

namespace Fernhollow.Foundation.Statistics.Queue;

/// <summary>What the statistics server accepts, checked before a request joins the queue.</summary>
internal static partial class RequestRules
{
    [GeneratedRegex(@"^[0-9A-Za-z_@()+,=;!*'%-]{3,250}\z")]
    private static partial Regex Action { get; }

    [GeneratedRegex(@"^[0-9A-Za-z_@()+,=;!*'%-]{1,250}\z")]
    private static partial Regex TargetOrItem { get; }

    public static bool ValidateRequest(IRequest request)
    {
        var content = request.GetContent();
        if (content is LogRequestData record && FirstFault(record) is { } fault)
        {
            Log.Error($"[GameStats] Request Invalid because of {fault}");
            return false;
        }

        // Answers are matched by position, so a request that sends nothing would shift them onto the wrong records.
        return content is not null;
    }

    private static string? FirstFault(LogRequestData record) =>
        !Action.IsMatch(record.Action ?? "") ? $"Action: {record.Action}"
        : !TargetOrItem.IsMatch(record.Item ?? "") ? $"Item: {record.Item}"
        : !TargetOrItem.IsMatch(record.Target ?? "") ? $"Target: {record.Target}"
        : record.Value < 0 ? $"Value: {record.Value} must be greater than 0"
        : record.CurrencyId < 0 ? $"CurrencyId: {record.CurrencyId} must be greater than 0"
        : null;
}
