/*
 * Draws a raised button from a plate that is cached between draws and depends on style, radius and
 * control state. A change of style or radius goes through Restyle and a change of state through
 * OnStateChanged; both drop the cached plate, and the next Draw chooses a new one. Children that
 * take part in the layout land in an inner row, which moves down with the plate during a press.
 */
namespace Fernhollow.Game.Ui.Kit;

/// <summary>The looks of a button. <see cref="Grey"/> only looks disabled.</summary>
public enum ButtonStyle { Blue, Red, Green, Gold, Orange, Grey, Normal, Premium }

/// <summary>A raised button that lights up under the pointer and sinks when pressed. Its children stand in a row on its face.</summary>
public class StyledButton : Button
{
    private const float Lip = 12, Travel = 9;

    private Plate? _plate;
    private ButtonStyle _style;

    public StyledButton(ButtonStyle style = ButtonStyle.Green)
    {
        Style = style;
        // The last inset is larger by the lip, which keeps the row of children off it.
        Padding = new Insets(Gap.Large - Gap.Tiny, Gap.Small, Gap.Large - Gap.Tiny, Gap.Small + Lip);
        // Attached directly, since Adopt would send the row to itself.
        Face.SetParent(this);
    }

    public ButtonStyle Style { get => _style; init => _style = value; }

    public float Radius { get; set => Restyle(ref field, value); } = 42;

    protected Row Face { get; } = new() { Spacing = Gap.Small };

    public void SetButtonStyle(ButtonStyle style) => Restyle(ref _style, style);

    // A badge hangs on the button itself; everything else moves with the face.
    protected override void Adopt(Node child) => child.SetParent(child.IgnoresLayout ? this : Face);

    protected override void OnStateChanged()
    {
        _plate = null;
        // The same 9 units as Sunk in ChoosePlate, so that the children stay in place on the
        // sunken plate.
        Face.Shift = new Vector2(0, State == ControlState.Pressed ? -Travel : 0);
        Face.Alpha = State == ControlState.Disabled ? 0.9f : 1;
        Redraw();
    }

    protected override void Draw(Painter painter) => painter.DrawSprite(_plate ??= ChoosePlate(), Rect);

    /// <summary>
    /// Blue has no arm of its own and shares the default with undefined values.
    /// </summary>
    private static Shade ShadeOf(ButtonStyle style) => style switch
    {
        ButtonStyle.Red => Palette.Red,
        ButtonStyle.Green => Palette.Green,
        ButtonStyle.Gold => Palette.Gold,
        ButtonStyle.Orange => Palette.Orange,
        ButtonStyle.Grey => Palette.Grey,
        ButtonStyle.Normal => Palette.Wood,
        ButtonStyle.Premium => Palette.Violet,
        _ => Palette.Blue,
    };

    private Plate ChoosePlate()
    {
        // The disabled state overrides the style's own shade.
        var shade = State switch
        {
            ControlState.Disabled => Palette.Grey,
            ControlState.Hovered => ShadeOf(Style).Toward(Color.White, 0.2f),
            ControlState.Pressed => ShadeOf(Style).Toward(Palette.Ink, 0.1f),
            _ => ShadeOf(Style),
        };
        return Plate.Of(new PlateLook(shade, Radius) { Lip = Lip, Sunk = State == ControlState.Pressed ? Travel : 0, Shines = true });
    }

    private void Restyle<T>(ref T value, T next)
    {
        if (Change(ref value, next))
        {
            _plate = null;
        }
    }
}
