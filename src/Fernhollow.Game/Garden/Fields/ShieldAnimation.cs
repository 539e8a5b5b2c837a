using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Stage;

namespace Fernhollow.Game.Garden.Fields;

/// <summary>The bubble at the foot of a field: a picture with the time left, gold while that can be skipped.</summary>
public sealed class ShieldAnimation : Panel
{
    private const string FadeIn = "Field_TimeFadeIn", FadeOut = "Field_TimeFadeOut";
    private const float ShownSeconds = 2, FadeSeconds = 0.2f, IconSide = 52;

    private static readonly Plate s_skipPlate = Ui.Kit.Plate.Chip(Palette.Gold);

    private Routine? _hiding;
    private int? _seconds;

    /// <param name="bedScale">How much the bed is shrunk; a field of a shrunk bed has no room for picture and time side by side.</param>
    public ShieldAnimation(float bedScale) : base(Ui.Kit.Plate.Pill, Axis.Horizontal)
    {
        Padding = new Insets(Gap.Small, Gap.Tiny / 2);
        Spacing = Gap.Tiny / 2;
        SortingOrder = GardenOrders.Shields;
        this.With(Animation, ProductImage, Text, SkipParent, BlockedShieldImage)
            .AtLeast(2 * IconSide, IconSide).At(Anchor.Bottom, Anchor.Center, y: Gap.Medium).Hidden();
        Animation.Add(new Clip(FadeIn, FadeSeconds, t => Scale = new Vector2(Ease.OutBack(t) / bedScale)));
        Animation.Add(new Clip(FadeOut, FadeSeconds, t => Scale = new Vector2((1 - Ease.InBack(t)) / bedScale)));
        Animation.Finished += _ => Active = IsShown;

        // A shield that was put away with the bed does not come back half faded.
        Animation.DefaultClip = FadeOut;
        if (bedScale < 1)
        {
            ProductImage.IgnoreLayout().At(Anchor.TopLeft, Anchor.Center, Gap.Small, Gap.Small);
            SkipParent.IgnoreLayout().At(Anchor.TopRight, Anchor.Center, -Gap.Small, Gap.Small);
        }
    }

    public bool IsShown { get; private set; }

    public ClipPlayer Animation { get; } = new();

    public Image ProductImage { get; } = new Image().Sized(IconSide);

    /// <summary>The time left.</summary>
    public Label Text { get; } = new Label(TextStyle.Strong with { Size = TextStyle.SmallestSize }).OneLine();

    /// <summary>Marks a time that can be skipped.</summary>
    public Node SkipParent { get; } = new Image(FieldArt.Skip).Sized(IconSide);

    /// <summary>Marks a harvest that does not fit.</summary>
    public Image BlockedShieldImage { get; } = new Image(FieldArt.Full).Sized(IconSide);

    public void ShowTime(Sprite icon, bool offersSkip, bool autoHide)
    {
        Text.Active = true;
        SkipParent.Active = offersSkip;
        BlockedShieldImage.Active = false;
        _seconds = null;
        Appear(offersSkip ? s_skipPlate : Ui.Kit.Plate.Pill, icon, autoHide);
    }

    /// <summary>Shows for a moment that the storage has no room for a product.</summary>
    public void ShowRefusal(Sprite icon)
    {
        Text.Active = false;
        SkipParent.Active = false;
        BlockedShieldImage.Active = true;
        Appear(Ui.Kit.Plate.Chip(Palette.Red), icon, autoHide: true);
    }

    public void RefreshTime(int seconds)
    {
        if (IsShown && seconds != _seconds)
        {
            _seconds = seconds;
            Text.Text = TimeHelper.GetTimeString(TimeType.OnlyTwo, seconds);
        }
    }

    public void Hide()
    {
        if (IsShown)
        {
            IsShown = false;
            _hiding?.Stop();
            Animation.Play(FadeOut);
        }
    }

    private void Appear(Plate plate, Sprite icon, bool autoHide)
    {
        Plate = plate;
        ProductImage.Sprite = icon;
        IsShown = true;
        Active = true;
        Animation.Play(FadeIn);
        _hiding = autoHide ? After(ShownSeconds, Hide) : null;
    }
}
