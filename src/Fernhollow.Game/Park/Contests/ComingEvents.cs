/*
 * Turns contests or fairs into rows, each with a switch for its reminder. Both public Show
 * overloads project their data into entries and bind each check box to the matching reminder
 * flags; the private Show then sets the hint and swaps the old rows for the new. From there an
 * entry looks after itself: a change of its switch repaints the row and is written to the flags.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>A list of coming contests or fairs, each with a switch for its reminder.</summary>
public sealed class ComingEvents : Section
{
    private readonly Label _attention = new(TextStyle.Hint, "Contest_Notification_Disabled");
    private readonly ScrollArea _list = new();

    public ComingEvents() => this.With(_attention, _list).Grow();

    private static PushNotificationManager Reminders => PushNotificationManager.Instance;

    public void Show(IEnumerable<DataParkContest> contests) => Show(NotificationTypes.Contest, contests.Select(contest =>
        new ContestNotificationEntry(contest.TranslatedName, contest.Emblem, contest.Start, contest.End)
            .Switching(Reminders.Contests, contest.Id, ConfigManager.Config.ParkContest.Keys)));

    public void Show(IEnumerable<DataFairHouse> fairs) => Show(NotificationTypes.Fair, fairs.Select(fair =>
        new ContestNotificationEntry(fair.TranslatedName, fair.Emblem, fair.Start, fair.End)
            .Switching(Reminders.Fairs, fair.Id, ConfigManager.Config.Fair.Keys)));

    private void Show(NotificationTypes kind, IEnumerable<ContestNotificationEntry> rows)
    {
        // The hint appears if notifications are off altogether or if just this kind is unwanted.
        // It is worked out here alone, so a setting changed later shows only after another Show.
        _attention.Active = GameManager.User.Settings.DisableNotifications || !Reminders.IsWanted(kind);
        _list.Content.DestroyChildren();
        // The rows are a deferred query, so the entries come into being here. Going through it a
        // second time would build a second set, with handlers of its own.
        _list.Content.With([.. rows]);
        _list.ScrollToStart();
    }
}

/// <summary>A coming contest or fair.</summary>
public sealed class ContestNotificationEntry : ListRow
{
    private readonly Icon _bell = new(IconSize.Small, Art.Get("MainElementsAtlas/icon_notifications"));

    public ContestNotificationEntry(string name, Sprite? emblem, DateTime start, DateTime end) => this.With(
        new Icon(IconSize.Medium, emblem),
        new Split
        {
            Spacing = Gap.Tiny,
            Children =
            [
                new Section
                {
                    Spacing = 0,
                    Children =
                    [
                        new Label(TextStyle.Strong) { Text = name }.Left(),
                        new Label(TextStyle.Hint) { Text = Days(start, end) }.Left(),
                    ],
                },
                new Row { Spacing = Gap.Small, Alignment = Anchor.Left, Children = [Toggle, _bell] }.Stretch(),
            ],
        }.Grow());

    public CheckBox Toggle { get; } = new("Contest_Notification_Toggle");

    /// <summary>
    /// Call it once for an entry, as each call adds another handler to the toggle.
    /// </summary>
    public ContestNotificationEntry Switching(ReminderFlags flags, int id, IEnumerable<int> known)
    {
        // The stored choice is set silently, so that showing the list does not count as a change;
        // the look must therefore be refreshed by hand.
        Toggle.SetIsOnWithoutNotify(flags.IsSet(id));
        RefreshToggleVisuals();
        Toggle.ValueChanged.Add(isOn =>
        {
            RefreshToggleVisuals();
            flags.Set(id, isOn, known);
        });
        return this;
    }

    private static string Days(DateTime start, DateTime end)
    {
        var last = TimeHelper.LastDayBefore(end);
        // Only dates count: a start on the 3rd at 08:00 with the 3rd as last day gives one date,
        // with the 5th a range.
        return last == start.Date ? Text(start) : $"{Text(start)} - {Text(last)}";

        static string Text(DateTime day) => day.ToString("d", GameManager.CurrentCulture);
    }

    private void RefreshToggleVisuals() => (Plate, _bell.Alpha) = Toggle.IsOn ? (Ui.Kit.Plate.CardSelected, 1) : (Ui.Kit.Plate.Card, 0);
}
