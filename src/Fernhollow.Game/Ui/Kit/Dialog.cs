using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Kit;

/// <summary>How wide a dialog is in landscape. In portrait every dialog takes the window's width.</summary>
public enum DialogSize { Small = 1400, Medium = 1950, Large = 2700 }

/// <summary>The frame of a screen: wood around paper, a title and a close button which the screen wires.</summary>
/// <remarks>
/// Children go into <see cref="Body"/>, one below the other and as wide as the paper. The dialog is as high as they are.
/// One with a list, or with anything else that grows, keeps the height and the upper edge that it has once had until it
/// closes, as far as the window allows: what the player is clicking on must not run away when a row unfolds or a tab changes.
/// </remarks>
public class Dialog : Stack
{
    private const float PortraitWidth = 1044, CloseSide = 150, CornerMargin = 26;
    private const float LeastHeightWithList = 1000;

    private readonly Panel _ribbon;
    private float? _top;
    private float _height;

    public Dialog(string? titleKey = null, DialogSize size = DialogSize.Medium)
    {
        var landscape = GameSettings.Current.Landscape;
        var (width, rim, margin) = landscape ? ((float)size, 38, 64) : (PortraitWidth, 22, Gap.Medium + Gap.Tiny);
        Title = new Label(TextStyle.Title, titleKey).OneLine();
        CloseButton = new IconButton(KitArt.Close, ButtonStyle.Red, CloseSide) { Name = "Close" };
        Body = new Panel(Plate.Paper) { Padding = new Insets(margin, 84, margin, Gap.Large), Spacing = Gap.Medium, StretchChildren = true };
        var titleMargin = landscape ? 110 : Gap.Large;
        _ribbon = new Panel(Plate.Raised(Palette.Green, 64)) { Padding = new Insets(titleMargin, 30, titleMargin, 46) };
        Frame = new Panel(Plate.Wood)
        {
            HitTarget = true,
            OpaqueWithin = CornerMargin,
            Padding = new Insets(rim, rim, rim, rim + 14),
            Children =
            [
                Body.Stretch(),
                _ribbon.With(Title).IgnoreLayout().At(Anchor.Top, Anchor.Center, y: -6).AtLeast(width / 3).AtMost(width - 2 * CloseSide),
                CloseButton.IgnoreLayout().At(Anchor.TopRight, Anchor.Center, landscape ? -40 : -64, -24),
            ],
        }.Wide(width);

        // Upright, a tall dialog also covers the captions of the buttons at the foot of the window.
        Padding = new Insets(0, 130, 0, landscape ? Gap.Large : Gap.Small);
        Frame.SetParent(this.Fill());
    }

    public Label Title { get; }

    public IconButton CloseButton { get; }

    public Panel Body { get; }

    /// <summary>The wooden frame, for what hangs over its edge.</summary>
    public Panel Frame { get; }

    /// <summary>The colour behind the title: green as a rule, blue for premium things, gold for prizes, red for trouble.</summary>
    public Shade Ribbon { set => _ribbon.Plate = Plate.Raised(value, 64); }

    public Dialog WithRibbon(Shade shade)
    {
        Ribbon = shade;
        return this;
    }

    public Dialog WithoutCloseButton()
    {
        CloseButton.Active = false;
        return this;
    }

    protected override void Adopt(Node child) => Body.Add(child);

    protected override void OnDisable()
    {
        _top = null;
        _height = 0;
    }

    protected override void Arrange(Axis axis)
    {
        base.Arrange(axis);
        if (axis == Axis.Vertical && Largest(axis) is { Flexible: > 0 } wanted)
        {
            var room = Room(axis);
            _height = Math.Min(room, Math.Max(wanted.Preferred, Math.Max(_height, LeastHeightWithList)));
            _top = Math.Min(_top ?? (room - _height) / 2, room - _height);
            Place(Frame, axis, Padding.Top + _top.Value, _height);
        }
    }
}
