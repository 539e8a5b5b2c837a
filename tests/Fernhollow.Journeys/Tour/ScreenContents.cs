/*
 * Turns a screen into a count of short descriptions, one for each node worth seeing, so that two
 * states can be compared as text.
 */
using Fernhollow.Engine.Drawing;
using Fernhollow.Engine.Text;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Journeys.Tour;

internal static class ScreenContents
{
    extension(Screen screen)
    {
        /// <summary>What a player sees in a screen, and how often each.</summary>
        public Dictionary<string, int> Contents() =>
            screen.FindAll<Node>().Select(Describe).OfType<string>().CountBy(part => part).ToDictionary();
    }

    /// <summary>
    /// The first match wins, so the general Control comes last. Nodes that yield null are dropped
    /// before counting; three images of one sprite give one key with the value 3.
    /// </summary>
    private static string? Describe(Node node) => node switch
    {
        TextNode { PlainText.Length: > 0 } text => $"\"{text.PlainText}\"",
        Image { Sprite: { } sprite } => $"{sprite}",
        Toggle toggle => $"{toggle.Name} {(toggle.Interactable ? "" : "locked")} {toggle.IsOn}",
        ScrollView list => $"{list.GetType().Name} from {list.Offset:F0}",
        Control control => $"{control.Name} {(control.Interactable ? "" : "locked")}",
        _ => null,
    };
}
