/*
 * Draws one day tile of the calendar grid. The owning week calls one of the two Set methods before
 * it adds the box: a day outside the season becomes a bare number, a past day an open, faded
 * parcel, and today or a later day a closed parcel with its number. SetCurrentMonth also decides
 * whether the parcel hops, and OnCreate starts that motion.
 */
using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Premium.OfferCalendar;

/// <summary>One day of the calendar: a parcel that is open once its day has passed, or a bare number outside the season.</summary>
public sealed class OfferCalendarBox : Node
{
    private const float PastAlpha = 0.55f, HopHeight = 14, HopSeconds = 0.5f;

    private readonly Image _box = new Image().Fill();
    private bool _hops;

    private static DateTime Today => FernDateTime.UtcNow.Date;

    /// <summary>Shows a day outside the season.</summary>
    public void SetAsLastMonth(int day) => Add(new Label(TextStyle.Hint) { Text = $"{day}" }.Fill());

    /// <summary>Shows a day of the season.</summary>
    public void SetCurrentMonth(DateTime date)
    {
        SetBoxColor(date);
        if (date < Today)
        {
            OpenBox();
            return;
        }

        if (date == Today)
        {
            Add(new Image(Plate.CardSelected).Fill(-Gap.Tiny));
        }
        else if (date.DayOfWeek is DayOfWeek.Sunday)
        {
            Add(new Sunbeams(Gap.Small));
        }

        Add(_box).Sprite = Art.Get("PremiumAtlas/Calendar_Closed");
        _box.Add(new Label(TextStyle.Caption) { Text = $"{date.Day}" }.OneLine().At(Anchor.Center, y: -Gap.Small));
        // Today's parcel hops and wears a tick once UsedAmount is above 0. OnCreate reads this
        // flag, so the day has to be set before the node is created.
        _hops = date == Today && OfferCalendarManager.Instance.UsedAmount > 0;
        if (_hops)
        {
            Add(new Icon(IconSize.Tiny, KitArt.Done).At(Anchor.TopRight, Gap.Small, Gap.Small));
        }
    }

    protected override void OnCreate()
    {
        if (_hops)
        {
            _box.ShiftTo(new Vector2(0, HopHeight), HopSeconds).Looping();
        }
    }

    private void OpenBox()
    {
        (_box.Sprite, _box.Alpha) = (Art.Get("PremiumAtlas/Calendar_Open"), PastAlpha);
        Add(_box);
    }

    /// <summary>
    /// The first matching arm wins, so a Sunday that is today turns red instead of gold.
    /// </summary>
    private void SetBoxColor(DateTime date) => _box.Color = date.DayOfWeek switch
    {
        _ when date == Today => Palette.Red.Top,
        DayOfWeek.Sunday => Palette.Gold.Top,
        DayOfWeek.Monday or DayOfWeek.Friday => Palette.Wood.Top,
        DayOfWeek.Wednesday => Palette.Sand,
        _ => Palette.Green.Top,
    };
}
