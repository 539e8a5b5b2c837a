/*
 * Lays out the transfer dialog, whose three sections share one place: the choice, the sending side
 * with name and code, and the receiving side with its two inputs. Build puts them all into the
 * tree, and ShowOnly leaves just one of them active, so going back and forth builds nothing anew
 * and keeps what was typed. Initialize wires the buttons and inputs to the methods that switch
 * sections or talk to the save module.
 */
namespace Fernhollow.Game.Services.Account;

public sealed partial class UIAccountTransfer
{
    /// <summary>
    /// Shown until a code arrives, and again while an expired code is being replaced.
    /// </summary>
    private const string NoCode = "…";

    private readonly Dialog _dialog = new("Transfer_Header");
    private readonly Section _choiceContent = new(), _sendContent = new(), _receiveContent = new();
    private readonly TextButton _openSendButton = new("Transfer_OpenSendAccountButton", ButtonStyle.Blue);
    private readonly TextButton _openReceiveButton = new("Transfer_OpenReceiveAccountButton");
    private readonly TextButton _sendBackButton = new("Transfer_Back", ButtonStyle.Normal);
    private readonly TextButton _receiveBackButton = new("Transfer_Back", ButtonStyle.Normal);
    /// <summary>
    /// Usable only while both inputs hold text; CheckInput decides this at the start and after each
    /// edit.
    /// </summary>
    private readonly TextButton _transferButton = new("Transfer_TransferAccountButton");
    /// <summary>
    /// Filled whenever the sending side opens, since the text depends on whether portal data is
    /// stored on this device.
    /// </summary>
    private readonly Label _whatBecomes = new(TextStyle.Small);
    private readonly Label _name = new Label(TextStyle.Heading).Literal();
    private readonly Label _code = new Label(TextStyle.Heading) { Name = "ReceivedCode", Text = NoCode }.Literal();
    private readonly TextField _nameInput = new("Transfer_UsernamePlaceholder") { TakesAllLetters = true };
    private readonly TextField _codeInput = new("Transfer_TransfercodePlaceholder");

    protected override Node Build() => _dialog.With(new Split
    {
        new Spotlight { new Icon(IconSize.Huge, Art.Get("Services/barrow")) },
        new Section
        {
            _choiceContent.With(
                new Label(TextStyle.Body, "Transfer_Description"),
                new Column { Spacing = Gap.Medium, Children = [_openSendButton.Wide(800), _openReceiveButton.Wide(800)] }),
            _sendContent.With(
                new Label(TextStyle.Small, "Transfer_SendAccountDescription"),
                _whatBecomes,
                new FormField("Transfer_UsernameLabel".Translate(), new Card { _name }),
                new FormField("Transfer_TransfercodeLabel".Translate(), new Panel(Plate.CardSpecial) { _code }),
                new Label(TextStyle.Hint, "Transfer_TransfercodeExpire"),
                new ButtonRow { _sendBackButton }),
            _receiveContent.With(
                new Label(TextStyle.Small, "Transfer_ReceiveAccountDescription"),
                new FormField("Transfer_UsernameLabel".Translate(), _nameInput),
                new FormField("Transfer_TransfercodeLabel".Translate(), _codeInput),
                new ButtonRow { _receiveBackButton, _transferButton }),
        },
    });
}
