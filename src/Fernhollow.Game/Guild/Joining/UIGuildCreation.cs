/*
 * Collects a name, tag, description and emblem, and founds a guild with them. The emblem is made
 * on UIGuildLogoCreation, which hands it back through SetLogo, so the _logo view itself holds the
 * choice until it is sent. CreateGuild starts the wait before it calls Guilds. The loaded overview
 * then closes the screen, while a failure ends the wait and leaves the fields as typed.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Management;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Joining;

/// <summary>Founds a guild. What was typed stays for the next opening.</summary>
public sealed class UIGuildCreation : Screen
{
    private readonly GuildLogo _logo = new(Landscape ? 480 : 340);
    private readonly TextButton _changeLogo = new TextButton("Button_ChangeGuildLogo", ButtonStyle.Blue).Compact();
    private readonly TextField _name = new("Input_GuildName") { CharacterLimit = GuildRules.LongestName };
    private readonly TextField _tag = new("Input_GuildTag") { CharacterLimit = GuildRules.LongestTag, Filter = char.IsLetterOrDigit };
    private readonly TextField _description = new TextField("Input_GuildDescription").ForParagraphs(400, GuildRules.LongestDescription);
    private readonly TextButton _create = new("Button_CreateGuild");

    protected override Node Build() => new Dialog("Header_CreateGuildUi")
    {
        new Split { new Column { Spacing = Gap.Medium, Children = [_logo, _changeLogo] }, new Section { _name, _tag, _description } },
        new ButtonRow { _create },
    };

    protected override void Initialize()
    {
        // Writing back without notice keeps this handler from setting itself off again; "ab1"
        // becomes "AB1".
        _tag.ValueChanged.Add(text => _tag.SetTextWithoutNotify(text.ToUpperInvariant()));
        _changeLogo.Clicked.Add(() => GameManager.OpenPopup<UIGuildLogoCreation>(new GuildLogoCreationPopupData(_logo.SetLogo)));
        _create.Clicked.Add(CreateGuild);
        Guilds.OnOverviewLoad += CloseOnAnswer;
        Guilds.OnCreateGuildFail += _ =>
        {
            // The error itself is dropped, so each refusal leads back to the name, whatever its
            // cause.
            StopAwaiting();
            ReturnTo(_name);
        };
        Guilds.OnOverviewLoadFail += _ => StopAwaiting();
    }

    /// <summary>
    /// Only the emblem starts afresh; the text fields are left alone here.
    /// </summary>
    protected override void OnOpened() => _logo.SetLogo(new());

    private void CreateGuild()
    {
        AwaitAnswer();
        Guilds.CreateGuild(_name.Text, _description.Text, ApplicationType.on, _tag.Text, _logo.Shown ?? new());
    }
}
