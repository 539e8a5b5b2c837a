/*
 * Shows a title, a text and one button for each value of an enumeration, and returns an awaitable
 * for the choice. Show adds the buttons, places the panel below the bottom edge and slides it in;
 * a click slides it out again and destroys it.
 */
using Fernhollow.Foundation.Await;

namespace Fernhollow.Foundation.Payment.DebugUi;

/// <summary>A panel that slides in at the bottom and asks a developer for one value of an enumeration.</summary>
public sealed class FakePurchasePopup : Column
{
    private const int Layer = 10000;
    private const float SlideSeconds = 0.5f, PanelWidth = 1000, Margin = 30, ButtonHeight = 100, TitleSize = 64;

    private FakePurchasePopup(string title, string text)
    {
        SortingOrder = Layer;
        Padding = Margin;
        Spacing = Margin / 2;
        StretchChildren = true;
        this.Wide(PanelWidth).At(Anchor.Bottom).With(
            new ColorFill(Color.White) { HitTarget = true }.Fill(), new TextNode(title) { FontSize = TitleSize }, new TextNode(text));
    }

    public static IAwaitable<T> Show<T>(string title, string text) where T : struct, Enum
    {
        var choice = new SyncOneshot<T>();
        var popup = Scene.Root.Add(new FakePurchasePopup(title, text));
        foreach (var value in Enum.GetValues<T>())
        {
            var button = popup.Add(new Button { new ColorFill(Color.Gray).Fill(), new TextNode($"{value}") }.High(ButtonHeight));
            button.Clicked.Add(() =>
            {
                // Blocks further clicks during the slide, because the one-shot result is meant to
                // be set once. The result does not wait for the slide to end.
                popup.Interactable = false;
                popup.MoveTo(new Vector2(0, -popup.Height), SlideSeconds, Ease.Linear).Then(popup.Destroy);
                choice.SetResult(value);
            });
        }

        // The height depends on the buttons just added, so the layout must be rebuilt before
        // Height is read for the starting position.
        popup.RebuildLayout();
        popup.Position = new Vector2(0, -popup.Height);
        popup.MoveTo(Vector2.Zero, SlideSeconds, Ease.Linear);
        return choice;
    }
}
