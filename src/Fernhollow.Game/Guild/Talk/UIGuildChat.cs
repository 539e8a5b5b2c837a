/*
 * Shows the guild's chat log and sends the player's own lines. The log is rebuilt from
 * Guilds.GuildChatMessages when the screen opens, when the chat has loaded and after the answer to
 * a sent line. A sent line is put into the log before the server has answered, and the rebuild
 * that follows replaces it by what Guilds holds.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Talk;

/// <summary>The guild whose chat it is.</summary>
public sealed record GuildChatPopupData(string GuildName, GuildLogoData GuildLogoData) : IPopupData;

/// <summary>The guild's chat, with the newest line at the bottom.</summary>
public sealed class UIGuildChat : Screen<GuildChatPopupData>, IMemberScreen
{
    private readonly GuildLogo _logo = new(150);
    private readonly Label _name = new Label(TextStyle.Heading).Left().Literal();
    private readonly ChatLog _messages = new();
    private readonly TextField _input = new("Input_MessagePlaceHolder") { CharacterLimit = GuildRules.LongestMessage };
    private readonly TextButton _send = new TextButton("Button_SendMessage").Compact();

    protected override Node Build() => new Dialog("Guild_Chat")
    {
        new Row { Spacing = Gap.Medium, Children = [_logo, _name.Wide(0).Grow()] },
        new Panel(Plate.Well) { _messages.Grow() }.Grow(),
        new Row { Spacing = Gap.Small, Children = [_input.Wide(0).Grow(), _send] },
    };

    protected override void Initialize()
    {
        _send.Clicked.Add(SendMessage);
        _input.Submitted.Add(_ => SendMessage());
        Guilds.OnLoadGuildChat += this.WhileShown(RefreshChat);
        Guilds.OnSendGuildMessage += () =>
        {
            _input.Text = "";
            HandleAnswer();
        };
        Guilds.OnSendGuildMessageFail += _ => HandleAnswer();
    }

    protected override void OnOpened()
    {
        _name.Text = Data.GuildName;
        _logo.SetLogo(Data.GuildLogoData);
        RefreshChat();
        if (Guilds.GuildChatMessages.Count == 0)
        {
            // The overview held none if the player has only since been given the right.
            Guilds.LoadGuildChat();
        }
    }

    /// <summary>
    /// Returns the action that fills a row instead of filling one, so the same code serves the
    /// whole list in RefreshChat and the single row in SendMessage.
    /// </summary>
    private static Action<ChatEntry> Line(GuildMessage message) => row =>
        row.SetMessage(
            message.Id ?? "", new Person(message.UserId, message.UserData), message.Message, message.Created, message.Data?.Currencies);

    /// <summary>
    /// Guilds holds the newest message first, so C, B, A is turned round to A, B, C for the log.
    /// </summary>
    private void RefreshChat() => _messages.Show(Guilds.GuildChatMessages.Select(Line).Reverse());

    private void SendMessage()
    {
        // The button and the field's submit both end here; IsAwaiting keeps the second of them
        // from sending the line twice, and blank text is dropped.
        if (!string.IsNullOrWhiteSpace(_input.Text) && !IsAwaiting)
        {
            _messages.Append(Line(Guilds.OwnMessage(_input.Text)));
            // The line is already in the log, so the wait needs no overlay.
            AwaitAnswer(showOverlay: false);
            Guilds.SendGuildMessage(_input.Text, OwnGuild.Id);
        }
    }

    // A line that was refused goes from the chat, and stays in the field.
    private void HandleAnswer()
    {
        StopAwaiting();
        RefreshChat();
        ReturnTo(_input);
    }
}
