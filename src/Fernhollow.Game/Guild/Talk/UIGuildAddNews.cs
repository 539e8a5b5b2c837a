/*
 * Takes a title and a text from the player and sends them as a guild news entry. The click starts
 * the waiting state before the call goes out, and the two answer events end it: success closes the
 * screen, while a failure only stops the waiting, so the typed text stays for another try.
 */
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Talk;

/// <summary>Writes an entry of the news feed.</summary>
public sealed class UIGuildAddNews : Screen, IMemberScreen
{
    private readonly TextField _title = new("Guild_AddNews_TitleInput") { CharacterLimit = GuildRules.LongestNewsTitle };
    private readonly TextField _content = new TextField("Guild_AddNews_DescriptionInput").ForParagraphs(520, GuildRules.LongestNews);
    private readonly TextButton _add = new("Guild_Button_AddNews");

    protected override Node Build() => new Dialog("Guild_AddNews", DialogSize.Small) { _title, _content, new ButtonRow { _add } };

    protected override void Initialize()
    {
        _add.Clicked.Add(() =>
        {
            AwaitAnswer();
            Guilds.AddNews(_title.Text, _content.Text);
        });
        Guilds.OnAddNews += _ => CloseOnAnswer();
        Guilds.OnAddNewsFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        // Both fields are emptied here, so text kept after a failure does not return at the next
        // opening.
        _title.Text = _content.Text = "";
        _title.Focus();
    }
}
