namespace Fernhollow.Game.Services.Adverts;

public sealed partial class UIFakeVideo
{
    /// <summary>
    /// The snail covers 620 - 150 = 470 units, which in a countdown of 30 seconds is a little under
    /// 16 a second.
    /// </summary>
    private const float FilmWidth = 920, FilmHeight = 520, SnailSide = 250, SnailStart = 150, SnailFinish = 620, PathHeight = 44;

    private readonly Dialog _dialog = new("FakeVideo_Header");
    private readonly Image _snail = new Image(Art.Get("Services/snail")).Sized(SnailSide);
    private readonly Label _timerText = new(TextStyle.Heading);
    private readonly TextButton _skipButton = new("FakeVideo_Skip");

    protected override Node Build() => _dialog.With(
        new Split
        {
            new Image(Art.Get("Services/film")) { _snail.At(Anchor.BottomLeft, Anchor.Bottom) }.Sized(FilmWidth, FilmHeight),
            new Section
            {
                new Label(TextStyle.Body, "FakeVideo_Description"),
                new Row { new Pill { new Icon(IconSize.Tiny, KitArt.Clock), _timerText }.AtLeast(280) },
            },
        },
        new ButtonRow { _skipButton });

    // The whole plot: a snail sets out for a strawberry, and arrives as the countdown ends.
    private void Play(TimeSpan length)
    {
        // On a second opening the last tween may still run and would pull against the new one.
        _snail.StopTweens();
        _snail.Position = new Vector2(SnailStart, PathHeight);
        _snail.MoveTo(new Vector2(SnailFinish, PathHeight), (float)length.TotalSeconds, Ease.Linear);
    }
}
