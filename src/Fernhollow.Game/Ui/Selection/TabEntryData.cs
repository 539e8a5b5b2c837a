/*
 * Draws a tab in one of two shapes: a small pager dot, or a wide tab with an icon, a caption and a
 * hidden badge. The constructor decides which, and Draw tells them apart by the badge, which a dot
 * lacks. After a choice ChangeTabSystem calls MarkCurrent on each tab, which locks the current one
 * and frees the others.
 */
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Selection;

/// <summary>One tab of a <see cref="ChangeTabSystem"/>. The current one is green and cannot be clicked again.</summary>
public sealed class TabEntryData : Button
{
    private const float DotSide = 52, Radius = 34;

    private static readonly Plate s_current = Plate.Raised(Palette.Green, Radius), s_resting = Plate.Raised(Palette.Wood, Radius);
    private static readonly Plate s_hovered = Plate.Raised(Palette.Wood.Toward(Color.White, 0.2f), Radius);

    private bool _isCurrent;

    /// <summary>A pager dot.</summary>
    internal TabEntryData() => this.Sized(DotSide);

    internal TabEntryData(Sprite? icon, string caption)
    {
        // Read once here, so a tab keeps its direction if the setting changes later.
        var landscape = GameSettings.Current.Landscape;
        Padding = new Insets(Gap.Small - 4, Gap.Small, Gap.Small - 4, Gap.Medium);
        Add(new LinearGroup(landscape ? Axis.Horizontal : Axis.Vertical)
        {
            Spacing = landscape ? Gap.Small : 0,
            Children =
            [
                new Icon(IconSize.Small, icon) { Active = icon is not null },
                new Label(TextStyle.Caption) { Text = caption, Active = caption != "" },
            ],
        });
        NotificationGameObject = Add(new Badge().Hidden());
        this.Wide(0).Grow().Stretch().AtLeast(height: 128).AtMost(620);
    }

    public Badge? NotificationGameObject { get; }

    internal void MarkCurrent(bool current)
    {
        Change(ref _isCurrent, current);
        Interactable = !current;
        if (current)
        {
            // Choosing the tab clears its notice.
            NotificationGameObject?.Active = false;
            Scale = Vector2.One;
        }
    }

    protected override void OnStateChanged() => Redraw();

    /// <summary>
    /// The order matters: a dot has no hovered look, and the current tab stays green under the
    /// pointer.
    /// </summary>
    protected override void Draw(Painter painter) => painter.DrawSprite(
        NotificationGameObject is null ? Plate.Chip(_isCurrent ? Palette.Green : Palette.Sand)
        : _isCurrent ? s_current
        : State is ControlState.Hovered or ControlState.Pressed ? s_hovered
        : s_resting,
        Rect);
}
