/*
 * Lays out the news dialog, a picture beside a card of fixed height with the tabs beneath, and
 * keeps as fields the nodes that SetNews refills for each entry.
 */
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Services.News;

public sealed partial class UINews
{
    // Every page is equally high, so that the arrows stay under the pointer while the player leafs through.
    private const float PageHeight = 760;

    private readonly Label _heading = new Label(TextStyle.Heading).Left();
    private readonly Label _text = new Label(TextStyle.Body).Left();
    /// <summary>
    /// The text alone sits in the scroll area, so the heading and the link button keep their place
    /// however long an entry is.
    /// </summary>
    private readonly ScrollArea _page = new();
    private readonly TextButton _linkButton = new TextButton(style: ButtonStyle.Blue).Compact();
    private readonly ChangeTabSystem _tabs = new();

    protected override Node Build() => new Dialog("Header_News")
    {
        new Split
        {
            new Spotlight(Landscape ? 600 : 400) { new Image(Art.Get("Services/letterbox")).Fill() },
            new Section
            {
                new Card { _heading.Stretch(), new Divider(), _page.With(_text.Stretch()).Grow(), _linkButton }.High(PageHeight),
            },
        },
        _tabs,
    };
}
