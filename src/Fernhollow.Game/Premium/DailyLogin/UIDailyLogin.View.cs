/*
 * Holds the controls of the daily gift dialog: a row of days between two arrows, the gift in the
 * middle and the buttons below. The texts and icon of the gift stay blank until the other part of
 * the class fills them in OnOpened.
 */
namespace Fernhollow.Game.Premium.DailyLogin;

public sealed partial class UIDailyLogin
{
    private const float ArrowSide = 100, DaysHeight = 380;

    /// <summary>
    /// Kept in a field because the dialog's own close button, left out in Build, is switched on
    /// when collecting fails.
    /// </summary>
    private readonly Dialog _dialog = new Dialog("Header_DailyLoginBonus", DialogSize.Large).WithRibbon(Palette.Gold);
    private readonly ScrollArea _days = new(Axis.Horizontal, new Row { Spacing = Gap.Small, StretchChildren = true });
    private readonly IconButton _leftButton = new(KitArt.Left, side: ArrowSide), _rightButton = new(KitArt.Right, side: ArrowSide);
    private readonly Icon _productIcon = new(IconSize.Huge);
    /// <summary>
    /// The amount is written twice: at opening, and again after collecting with the multiplier
    /// applied.
    /// </summary>
    private readonly Label _dayHeader = new(TextStyle.Heading), _dayAmount = new(TextStyle.Display), _productName = new(TextStyle.Body);
    private readonly Label _collected = new(TextStyle.Hint, "DailyLogin_Collected");
    private readonly TextButton _collectButton = new("Button_Collect_DailyLoginBonus");
    private readonly TextButton _videoButton = new("Button_CollectVideo_DailyLoginBonus", ButtonStyle.Blue, KitArt.Video);
    /// <summary>
    /// Takes the place of the two collect buttons once the gift is taken.
    /// </summary>
    private readonly TextButton _closeButton = new("Button_Close_DailyLoginBonus");

    protected override Node Build() => _dialog.WithoutCloseButton().With(
        new Row { Spacing = Gap.Small, Children = [_leftButton, _days.High(DaysHeight).Wide(0).Grow(), _rightButton] },
        new Split
        {
            new Spotlight { new Sunbeams(), _productIcon },
            new Column { _dayHeader, _dayAmount, _productName, _collected }.AtLeast(600),
        },
        new ButtonRow { _collectButton, _videoButton, _closeButton });
}
