/*
 * Closes elements of a DebugUiBuilder through using statements and dresses them through chained
 * calls. Each extension changes the marker's component and returns the same marker, so a chain can
 * end in the using variable that later pops the element. Sizes, font sizes, paddings and spacings
 * are multiplied by Unit, while relative sizes and column counts are not.
 */
namespace Fernhollow.Foundation.Payment.DebugUi;

/// <summary>An open element of a <see cref="DebugUiBuilder"/>, which disposing closes.</summary>
public sealed class UiStackMarker<T>(DebugUiBuilder builder, T component) : IDisposable where T : Node
{
    private bool _disposed;

    public T Component => component;

    public void Dispose()
    {
        if (!_disposed)
        {
            // Pop throws if an inner element is still open; the flag is set only afterwards, so
            // this marker can then be disposed again in the right order.
            builder.Pop(component);
            _disposed = true;
        }
    }
}

/// <summary>Chainable ways to dress and lay out an open element.</summary>
public static class UiStackMarkerExtensions
{
    private const float Unit = DebugUiBuilder.Unit;

    extension<T>(UiStackMarker<T> marker) where T : Node
    {
        // The fill is a child of the element and goes behind the children that are already there,
        // so it does not cover them.
        public UiStackMarker<T> WithBackground(Color color) =>
            marker.Change(node => node.Add(new ColorFill(color) { HitTarget = true }.Fill()).SendToBack());

        /// <summary>Centres the element, as shares of its parent.</summary>
        public UiStackMarker<T> WithRelativeSize(float width, float height) => marker.Change(node =>
        {
            // For 0.8 by 0.6 the half is (0.4, 0.3), so the anchors lie that far to either side of
            // the centre.
            var half = new Vector2(width, height) / 2;
            (node.AnchorMin, node.AnchorMax) = (Anchor.Center - half, Anchor.Center + half);
            // Without offsets the element fills exactly the area between its anchors.
            node.SetOffsets(Vector2.Zero, Vector2.Zero);
        });

        // Sets a minimum, not a fixed size: (0, 50) asks for at least 0 by 96.
        public UiStackMarker<T> WithSize(float width, float height) => marker.Change(node => node.AtLeast(width * Unit, height * Unit));

        private UiStackMarker<T> Change(Action<T> change)
        {
            change(marker.Component);
            return marker;
        }
    }

    public static UiStackMarker<Button> WithButton(this UiStackMarker<Button> marker, Action action) =>
        marker.Change(button => button.Clicked.Add(action));

    public static UiStackMarker<TextNode> WithLabel(this UiStackMarker<TextNode> marker, string text, float fontSize) =>
        marker.Change(label =>
        {
            label.Text = text;
            label.FontSize = fontSize * Unit;
            // Not scaled, unlike the line above: 25 gives a font size of 48 and a minimum of 25.
            label.MinFontSize = fontSize;
        });

    public static UiStackMarker<Row> WithHorizontalLayout(this UiStackMarker<Row> marker, float padding, float spacing) =>
        marker.WithLayout(padding, spacing);

    public static UiStackMarker<Column> WithVerticalLayout(this UiStackMarker<Column> marker, float padding, float spacing) =>
        marker.WithLayout(padding, spacing);

    public static UiStackMarker<Grid> WithColumns(this UiStackMarker<Grid> marker, int count, float padding, float spacing) =>
        marker.Change(grid => grid.Columns = count).WithLayout(padding, spacing);

    private static UiStackMarker<T> WithLayout<T>(this UiStackMarker<T> marker, float padding, float spacing) where T : LayoutGroup =>
        marker.Change(group =>
        {
            group.Padding = padding * Unit;
            group.Spacing = spacing * Unit;
            group.StretchChildren = true;
        });
}
