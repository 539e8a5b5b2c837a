using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Kit;

/// <summary>How wide a dialog is in landscape. In portrait every dialog takes the window's width.</summary>
public enum DialogSize { Small = 1400, Medium = 1950, Large = 2700 }

/// <summary>The frame of a screen: wood around paper, a title and a close button which the screen wires.</summary>
/// <remarks>
/// Children go into <see cref="Body"/>, one below the other and as wide as the paper. The dialog is as high as they are,
/// and takes the window's height if one of them grows, as a list does.
/// </remarks>
public class Dialog : Stack
{
    private const float PortraitWidth = 1044, CloseSide = 150, CornerMargin = 26;

    private readonly Panel _ribbon;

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
        Padding = new Insets(0, 130, 0, Gap.Large);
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
}
