/*
 * Builds the parts of a chat bubble and keeps its layout rules. Build runs once, from the
 * constructor, while SetSide and LimitText run whenever the row is filled, because side, colour
 * and text width depend on the message.
 */
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Community.People.Messages;

public sealed partial class ChatEntry
{
    private readonly SpeechBubble _bubble = new();
    private readonly Label _author = new Label(TextStyle.Strong).Left().OneLine().Literal();
    private readonly Icon _icon = new(IconSize.Small);
    private readonly ProductIcon _product = new(IconSize.Small);
    private readonly Label _attachmentText = new Label(TextStyle.Strong).Left();
    private readonly Label _date = new Label(TextStyle.Hint).OneLine();

    public Label MessageText { get; } = new Label(TextStyle.Body).Left().Literal();
    public TextButton AttachmentButton { get; } = new TextButton("Button_ChatAttachment").Compact();
    public LinkButton ReportButton { get; } = new("Report_Message_Accept");

    private static float Widest => GameSettings.Current.Landscape ? 1300 : 720;

    private void Build()
    {
        StretchesAcross = true;
        Padding = new Insets(Gap.Large, 0);
        _bubble.Spacing = Gap.Tiny;
        _bubble.StretchChildren = true;
        // The text may not shrink below its normal size, so a long message has to wrap within the
        // width that LimitText sets.
        MessageText.MinFontSize = MessageText.FontSize;
        Add(_bubble.AtMost(Widest).With(
            _author,
            new Row { Spacing = Gap.Small, Alignment = Anchor.Left, Children = [_icon, MessageText, _product] },
            _attachmentText,
            AttachmentButton,
            new Row { Spacing = Gap.Small, Alignment = Anchor.Right, Children = [ReportButton, _date] }));
    }

    // So that a word too long for the bubble is broken.
    private void LimitText()
    {
        // Each visible icon takes its own width and one gap from the text. In landscape with both
        // icons, 1300 less two large gaps, two icons and two small gaps is left. Both Active flags
        // must therefore be set before this runs.
        var icons = (_icon.Active ? 1 : 0) + (_product.Active ? 1 : 0);
        MessageText.AtMost(Widest - 2 * Gap.Large - icons * ((float)IconSize.Small + Gap.Small));
    }

    private void SetSide(bool isOwn)
    {
        IsOwn = isOwn;
        Alignment = _bubble.Tail = isOwn ? Anchor.Right : Anchor.Left;
        _author.Color = isOwn ? Palette.Link : Palette.Lacking;
    }
}
