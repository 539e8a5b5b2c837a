namespace Fernhollow.Game.Core.Screens;

public sealed partial class UICloseApp
{
    private readonly Notice _notice = new();
    private readonly Button _cancelButton = Notice.Button("Cancel", "Green");
    private readonly Button _closeAppButton = Notice.Button("CloseApp", "Red");

    protected override Node Build() => _notice.WithButtons(_cancelButton, _closeAppButton);
}
