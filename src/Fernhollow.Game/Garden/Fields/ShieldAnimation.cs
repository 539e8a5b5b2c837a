using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Stage;

namespace Fernhollow.Game.Garden.Fields;

/// <summary>The bubble at the foot of a field: a picture with the time left, gold while that can be skipped.</summary>
public sealed class ShieldAnimation : Panel
{
    private const float ShownSeconds = 2, FadeSeconds = 0.2f, IconSide = 52;

    private static readonly Plate s_skipPlate = Ui.Kit.Plate.Chip(Palette.Gold);

    private readonly Image _icon = new Image().Sized(IconSide);
    private readonly Image _mark = new Image().Sized(IconSide);
    private readonly Label _time = new Label(TextStyle.Strong with { Size = TextStyle.SmallestSize }).OneLine();
    private readonly float _fullScale;
    private Routine? _hiding;
    private int? _seconds;

    /// <param name="bedScale">How much the bed is shrunk; a field of a shrunk bed has no room for picture and time side by side.</param>
    public ShieldAnimation(float bedScale) : base(Ui.Kit.Plate.Pill, Axis.Horizontal)
    {
        _fullScale = 1 / bedScale;
        (Padding, Spacing, SortingOrder, Scale) = (new Insets(Gap.Small, Gap.Tiny / 2), Gap.Tiny / 2, GardenOrders.Shields, Vector2.Zero);
        this.With(_icon, _time, _mark).AtLeast(2 * IconSide, IconSide).At(Anchor.Bottom, Anchor.Center, y: Gap.Medium).Hidden();
        if (bedScale < 1)
        {
            _icon.IgnoreLayout().At(Anchor.TopLeft, Anchor.Center, Gap.Small, Gap.Small);
            _mark.IgnoreLayout().At(Anchor.TopRight, Anchor.Center, -Gap.Small, Gap.Small);
        }
    }

    public bool IsShown { get; private set; }

    public void ShowTime(Sprite icon, bool offersSkip, bool autoHide)
    {
        (_time.Active, _mark.Active, _mark.Sprite, _seconds) = (true, offersSkip, FieldArt.Skip, null);
        Appear(offersSkip ? s_skipPlate : Ui.Kit.Plate.Pill, icon, autoHide);
    }

    /// <summary>Shows for a moment that the storage has no room for a product.</summary>
    public void ShowRefusal(Sprite icon)
    {
        (_time.Active, _mark.Active, _mark.Sprite) = (false, true, FieldArt.Full);
        Appear(Ui.Kit.Plate.Chip(Palette.Red), icon, autoHide: true);
    }

    public void RefreshTime(int seconds)
    {
        if (IsShown && seconds != _seconds)
        {
            (_seconds, _time.Text) = (seconds, TimeHelper.GetTimeString(TimeType.OnlyTwo, seconds));
        }
    }

    public void Hide()
    {
        if (IsShown)
        {
            IsShown = false;
            _hiding?.Stop();
            this.ScaleTo(0, FadeSeconds, Ease.InBack).Then(() => Active = IsShown);
        }
    }

    private void Appear(Plate plate, Sprite icon, bool autoHide)
    {
        (Plate, _icon.Sprite, IsShown, Active) = (plate, icon, true, true);
        this.StopTweens();
        this.ScaleTo(_fullScale, FadeSeconds, Ease.OutBack);
        _hiding = autoHide ? After(ShownSeconds, Hide) : null;
    }
}
