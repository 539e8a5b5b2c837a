using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Kit;

/// <summary>A scrolling column or row with a scroll bar. It takes the room that its dialog can spare.</summary>
public class ScrollArea : ScrollView
{
    /// <param name="direction">The way that it scrolls.</param>
    /// <param name="content">What scrolls, such as a grid, in place of the column or row.</param>
    public ScrollArea(Axis direction = Axis.Vertical, Node? content = null) : base(direction, content)
    {
        if (content is null && Content is LayoutGroup line)
        {
            line.Spacing = Gap.Small;
        }

        ThinScrollBar.Dress(this);
    }
}

/// <summary>A scrolling list or grid of equal cells for many items: only the cells in view exist.</summary>
public class CellList<TCell> : RecyclingList<TCell> where TCell : Node
{
    public CellList(Func<TCell> create, float cellLength) : base(create, cellLength)
    {
        Spacing = Gap.Small;
        ThinScrollBar.Dress(this);
    }
}

/// <summary>The list of a large dialog: its cards stand two abreast in landscape.</summary>
public class CardList<TCard> : CellList<TCard> where TCard : Node
{
    private const float LeastBreadth = 1100;

    public CardList(Func<TCard> create, float cardHeight) : base(create, cardHeight)
    {
        CellBreadth = GameSettings.Current.Landscape ? LeastBreadth : null;
        Alignment = Anchor.Top;
    }
}

/// <summary>Where lists begin anew. One that is only filled again, as after a purchase, stays where the player has scrolled it.</summary>
public static class ListPlaces
{
    extension(Node view)
    {
        /// <summary>Takes all lists in here to their start, for a player who turns to something else.</summary>
        public void BeginLists() =>
            view.FindAll<ScrollView>(includeInactive: true).FindAll(list => list.Offset > 0).ForEach(list => list.ScrollToStart());
    }
}

internal sealed class ThinScrollBar : ScrollBar
{
    private const float Thickness = 20;

    private static readonly Plate s_track = Plate.Chip(Palette.Sand, 0);

    public static void Dress(ScrollView view)
    {
        var bar = new ThinScrollBar();
        bar.Handle = bar.Add(new Image(Plate.Chip(Palette.Wood, 0)).Fill());
        view.Bar = view.Direction == Axis.Vertical ? bar.Wide(Thickness) : bar.High(Thickness);
        view.BarMargin = Thickness + Gap.Small;
        view.StretchesAcross = true;
    }

    protected override void Draw(Painter painter) => painter.DrawSprite(s_track, Rect);
}
