/*
 * Asks for a header and a description for each NotificationTypes member and for two day-before
 * kinds listed by hand.
 */
using Fernhollow.Game.Services.Reminders;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The title and body of every reminder.</summary>
internal sealed class ReminderNeeds : DataNeeds
{
    protected override IEnumerable<string> Texts => Enum.GetNames<NotificationTypes>()
        .Concat(["Contest_OneDayBefore", "Fair_OneDayBefore"])
        .SelectMany(kind => (string[])[$"NotificationHeader_{kind}", $"NotificationDescription_{kind}"]);
}
