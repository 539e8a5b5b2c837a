/*
 * Builds a tree of nodes by keeping the open elements on a stack with Root at the bottom. Push
 * adds an element to the one on top and returns a marker; disposing the marker calls Pop, so the
 * next element becomes a sibling. Markers must be disposed in the reverse order of opening.
 */
namespace Fernhollow.Foundation.Payment.DebugUi;

/// <summary>Builds a throw-away interface for developers: every element goes into the one opened before it.</summary>
public sealed class DebugUiBuilder
{
    /// <summary>Its measures take the window to be a thousand units high.</summary>
    internal const float Unit = 1.92f;

    private readonly Stack<Node> _open = new();

    public DebugUiBuilder(int layer)
    {
        Root = Scene.Root.Add(new Node("DebugUiCanvas") { SortingOrder = layer }.Fill());
        _open.Push(Root);
    }

    public Node Root { get; }

    public UiStackMarker<Node> Push(string name) => Push(new Node(name));

    public UiStackMarker<T> Push<T>(T element) where T : Node
    {
        _open.Push(_open.Peek().Add(element));
        return new UiStackMarker<T>(this, element);
    }

    /// <summary>
    /// Throws while an inner element is still open, since later elements would otherwise land in
    /// the wrong parent.
    /// </summary>
    internal void Pop(Node element)
    {
        if (_open.Peek() != element)
        {
            throw new InvalidOperationException($"Popping invalid marker. Expected:{_open.Peek().Name} Got:{element.Name}");
        }

        _open.Pop();
    }
}

/// <summary>The ready-made elements of a developers' interface.</summary>
public static class DebugUiBuilderExtensions
{
    public static UiStackMarker<TextNode> PushLabel(this DebugUiBuilder builder, string text, float fontSize) =>
        builder.Push(new TextNode("") { Name = "Label" }).WithLabel(text, fontSize);

    public static UiStackMarker<Button> PushButton(this DebugUiBuilder builder, string text, Color color, float fontSize)
    {
        var button = builder.Push(new Button { Name = $"Button ({text})" }).WithBackground(color);
        // This marker closes on return, which leaves the button on top for the caller's marker.
        using var label = builder.PushLabel(text, fontSize);
        // The brightest channel decides: grey at 0.8 gets black text, dark blue at 0.4 gets white.
        label.Component.Color = Math.Max(color.R, Math.Max(color.G, color.B)) < 0.5f ? Color.White : Color.Black;
        return button;
    }
}
