namespace Fernhollow.Game.Core.Screens;

public sealed partial class UIError
{
    private readonly Notice _notice = new();
    private readonly Button _supportButton = Notice.Button("Button_SupportErrorPopup", "Blue");
    private readonly Button _okayButton = Notice.Button("Button_OkayErrorPopup", "Green");
    private readonly Button _newAccountButton = Notice.Button("Button_NewAccount", "Green");
    private readonly Button _reloadButton = Notice.Button("Button_ReloadErrorPopup", "Green");

    protected override Node Build() => _notice.WithButtons(_supportButton, _okayButton, _newAccountButton, _reloadButton);
}
