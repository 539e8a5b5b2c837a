/*
 * Edits one string and passes it to the action that the caller supplied. IsLong picks between a
 * single line and a paragraph field; both are built once, and OnOpened shows only the one that
 * Input returns. The action does the sending, and the edit events from Guilds then close the
 * screen or end its wait.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Management;

/// <summary>The text to start from, and who gets the new one and checks it.</summary>
public sealed record GuildEditPopupData(Action<string> ButtonAction, string PreviousString, bool IsLong = false) : IPopupData;

/// <summary>Edits the guild's name, tag or description.</summary>
public sealed class UIGuildEditStrings : Screen<GuildEditPopupData>, IMemberScreen
{
    private readonly TextField _line = new("Guild_Edit_Input") { CharacterLimit = GuildRules.LongestName };
    private readonly TextField _text = new TextField("Guild_Edit_Input").ForParagraphs(520, GuildRules.LongestDescription);
    private readonly TextButton _apply = new("Guild_Button_Apply");

    private TextField Input => Data.IsLong ? _text : _line;

    protected override Node Build() => new Dialog("Guild_Edit", DialogSize.Small) { _line, _text, new ButtonRow { _apply } };

    protected override void Initialize()
    {
        _apply.Clicked.Add(() => AwaitAnswerTo(() => Data.ButtonAction(Input.Text)));
        Guilds.OnEditGuild += CloseOnAnswer;
        // An unchanged text comes back as a failure but leaves nothing to mend, so it closes the
        // screen as a success does. Other errors keep the typed text open for another try.
        Guilds.OnEditGuildFail += error => (error == GuildRules.NothingChanged ? CloseOnAnswer : (Action)StopAwaiting)();
    }

    protected override void OnOpened()
    {
        _line.Active = !Data.IsLong;
        _text.Active = Data.IsLong;
        Input.Text = Data.PreviousString;
    }
}
