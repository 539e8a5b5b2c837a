using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild.Management;

/// <summary>The text to start from, and who gets the new one and checks it.</summary>
public sealed record GuildEditPopupData(Action<string> ButtonAction, string PreviousString, bool IsLong = false) : IPopupData;

/// <summary>Edits the guild's name, tag or description.</summary>
public sealed class UIGuildEditStrings : Screen<GuildEditPopupData>, IMemberScreen
{
    private const float LineHeight = 124, TextHeight = 520;

    private readonly TextField _input = new("Guild_Edit_Input") { CharacterLimit = GuildRules.LongestDescription };
    private readonly TextButton _apply = new("Guild_Button_Apply");

    protected override Node Build() => new Dialog("Guild_Edit", DialogSize.Small) { _input, new ButtonRow { _apply } };

    protected override void Initialize() => _apply.Clicked.Add(() =>
    {
        OnClickClose();
        Data.ButtonAction(_input.Text);
    });

    protected override void OnOpened() =>
        (_input.Multiline, _input.Height, _input.Text) = (Data.IsLong, Data.IsLong ? TextHeight : LineHeight, Data.PreviousString);
}
