/*
 * Lays out the chat dialog: the partner's avatar and name with the contract button on top, the
 * message log filling the middle, and the input line with its send button below.
 */
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Community.People.Messages;

public sealed partial class UIChat
{
    private readonly AvatarObject _avatar = new AvatarObject().Sized(150);
    /// <summary>
    /// Literal, so that markup in a partner's name is shown as typed.
    /// </summary>
    private readonly Label _name = new Label(TextStyle.Heading).Left().OneLine().Literal();

    public ChatLog Messages { get; } = new();
    /// <summary>
    /// Stops typing at the conversation's character limit, before anything is sent.
    /// </summary>
    public TextField Input { get; } = new("Input_MessagePlaceHolder") { CharacterLimit = Conversation.MostCharacters };
    public TextButton SendButton { get; } = new TextButton("Button_SendMessage").Compact();

    public IconButton ContractButton { get; } =
        new IconButton(Art.Get("MainElementsAtlas/icon_vertraege"), side: 170).WithCaption("Button_ChatContract");

    protected override Node Build() => new Dialog("Header_Chat")
    {
        new Row { Spacing = Gap.Medium, Children = [_avatar, _name.Grow(), ContractButton] },
        new Panel(Plate.Well) { Messages }.Grow(),
        new Row { Spacing = Gap.Small, Children = [Input.Grow(), SendButton] },
    };
}
