using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Kit;

/// <summary>A row or column on a plate.</summary>
public class Panel : LinearGroup
{
    public Panel(Sprite? plate, Axis direction = Axis.Vertical) : base(direction)
    {
        Plate = plate;
        Padding = Gap.Medium;
        Spacing = Gap.Small;
    }

    public Sprite? Plate { get; set => Change(ref field, value); }

    protected override void Draw(Painter painter)
    {
        if (Plate is not null)
        {
            painter.DrawSprite(Plate, Rect);
        }
    }
}

/// <summary>A light card whose children stand one below the other.</summary>
public class Card() : Panel(Kit.Plate.Card);

/// <summary>A card as wide as its list, whose children stand side by side.</summary>
public class ListRow : Panel
{
    public ListRow() : base(Kit.Plate.Card, Axis.Horizontal)
    {
        Padding = new Insets(Gap.Medium, Gap.Small);
        Spacing = Gap.Medium;
        StretchesAcross = true;
    }
}

/// <summary>A short text or a few small things on a rounded backing: a timer, an amount.</summary>
public class Pill : Panel
{
    public Pill() : base(Kit.Plate.Pill, Axis.Horizontal)
    {
        Padding = new Insets(Gap.Medium, Gap.Tiny);
        Spacing = Gap.Tiny;
    }
}

/// <summary>Children side by side in landscape and one below the other in portrait: picture, then facts.</summary>
public class Split : LinearGroup
{
    public Split() : base(GameSettings.Current.Landscape ? Axis.Horizontal : Axis.Vertical)
    {
        Spacing = Direction == Axis.Horizontal ? Gap.Large : Gap.Medium;
        StretchesAcross = true;
    }
}

/// <summary>A column that takes the room it can get and hands its whole width to its children. Those of a split share evenly.</summary>
public class Section : Column
{
    public Section()
    {
        Spacing = Gap.Medium;
        StretchChildren = true;
        StretchesAcross = true;
    }

    protected override void OnCreate()
    {
        if (Parent is LinearGroup { Direction: Axis.Horizontal } && FixedWidth is null)
        {
            Growth = Growth > 0 ? Growth : 1;
            FixedWidth = Parent is Split ? 0 : null;
        }
    }
}

/// <summary>The buttons at the foot of a dialog.</summary>
public class ButtonRow : Row
{
    public ButtonRow()
    {
        Spacing = GameSettings.Current.Landscape ? Gap.Huge : Gap.Medium;
        Padding = new Insets(0, Gap.Small, 0, 0);
    }
}

/// <summary>A soft disc with a figure or a prize on it.</summary>
public class Spotlight : Stack
{
    private const float DiscShare = 0.9f;

    public Spotlight(float side = 520) => this.Sized(side);

    protected override void Draw(Painter painter) =>
        painter.DrawSprite(Plate.Disc, new Rect(Rect.Center, default).Inflated(DiscShare * Math.Min(Width, Height) / 2));
}

/// <summary>A thin line between the parts of a column.</summary>
public sealed class Divider : ColorFill
{
    public Divider() : base(Palette.Line)
    {
        Height = 5;
        CornerRadius = 2.5f;
        StretchesAcross = true;
    }
}
