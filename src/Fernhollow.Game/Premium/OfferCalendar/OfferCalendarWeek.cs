/*
 * Builds one box per date it is given and lets the season's bounds decide between a parcel and a
 * bare number.
 */
using Fernhollow.Game.Core;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.OfferCalendar;

/// <summary>One row of the calendar, from Monday to Sunday.</summary>
public sealed class OfferCalendarWeek(DataCalendar season) : Row
{
    private static float BoxSide => GameSettings.Current.Landscape ? 190 : 122;

    public void SetWeekOfferBoxes(IEnumerable<DateTime> dates)
    {
        Spacing = Gap.Tiny;
        foreach (var date in dates)
        {
            var box = new OfferCalendarBox().Sized(BoxSide);
            // Both bounds belong to the season: with a start on the 3rd, the 2nd is a bare number
            // and the 3rd a parcel.
            if (date < season.Start || date > season.End)
            {
                box.SetAsLastMonth(date.Day);
            }
            else
            {
                box.SetCurrentMonth(date);
            }

            Add(box);
        }
    }
}
