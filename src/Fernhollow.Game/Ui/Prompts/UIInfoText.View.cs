/*
 * Sets a sprout picture and the help text in a Split, so the text aligns left beside it or centred
 * below it.
 */
namespace Fernhollow.Game.Ui.Prompts;

public sealed partial class UIInfoText
{
    private readonly Dialog _dialog = new Dialog("Header_InfoText").WithRibbon(Palette.Blue);
    private readonly Label _content = new(TextStyle.Body) { Alignment = Landscape ? Anchor.Left : Anchor.Center };

    protected override Node Build() => _dialog.With(new Split { new Icon(IconSize.Large, KitArt.Sprout), new Section { _content } });
}
