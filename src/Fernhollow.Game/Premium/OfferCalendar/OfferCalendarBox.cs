using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.OfferCalendar;

/// <summary>One day of the calendar: a parcel that is open once its day has passed, or a bare number outside the season.</summary>
public sealed class OfferCalendarBox : Node
{
    private const float PastAlpha = 0.55f, HopHeight = 14, HopSeconds = 0.5f;

    private readonly Image _box = new Image().Fill();
    private readonly bool _hops;

    public OfferCalendarBox(DateTime date, DataCalendar season, bool isTakenToday)
    {
        var today = FernDateTime.UtcNow.Date;
        if (date < season.Start || date > season.End)
        {
            Add(new Label(TextStyle.Hint) { Text = $"{date.Day}" }.Fill());
            return;
        }

        if (date == today || (date > today && date.DayOfWeek is DayOfWeek.Sunday))
        {
            Add(date == today ? new Image(Plate.CardSelected).Fill(-Gap.Tiny) : new Sunbeams(Gap.Small));
        }

        _hops = date == today && isTakenToday;
        (_box.Sprite, _box.Color) = (Art.Get($"PremiumAtlas/Calendar_{(date < today ? "Open" : "Closed")}"), ColorOf(date, today));
        _box.Alpha = date < today ? PastAlpha : 1;
        Add(_box);
        if (date >= today)
        {
            _box.Add(new Label(TextStyle.Caption) { Text = $"{date.Day}" }.OneLine().At(Anchor.Center, y: -Gap.Small));
        }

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

    private static Color ColorOf(DateTime date, DateTime today) => date.DayOfWeek switch
    {
        _ when date == today => Palette.Red.Top,
        DayOfWeek.Sunday => Palette.Gold.Top,
        DayOfWeek.Monday or DayOfWeek.Friday => Palette.Wood.Top,
        DayOfWeek.Wednesday => Palette.Sand,
        _ => Palette.Green.Top,
    };
}
