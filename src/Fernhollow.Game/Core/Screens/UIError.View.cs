/*
 * Builds the error screen's view: one Notice that receives every button up front. ShowOnly merely
 * switches buttons already in this row, so one left out here would not appear even when Show names
 * it.
 */
namespace Fernhollow.Game.Core.Screens;

public sealed partial class UIError
{
    private readonly Notice _notice = new();
    private readonly TextButton _supportButton = new("Button_SupportErrorPopup", ButtonStyle.Blue);
    private readonly TextButton _okayButton = new("Button_OkayErrorPopup");
    private readonly TextButton _logInButton = new("Portal_LoginButtonText");
    private readonly TextButton _newAccountButton = new("Button_NewAccount");
    private readonly TextButton _reloadButton = new("Button_ReloadErrorPopup");

    protected override Node Build() => _notice.WithButtons(_supportButton, _okayButton, _logInButton, _newAccountButton, _reloadButton);
}
