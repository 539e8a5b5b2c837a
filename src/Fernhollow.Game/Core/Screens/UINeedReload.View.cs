namespace Fernhollow.Game.Core.Screens;

public sealed partial class UINeedReload
{
    private readonly Notice _notice = new();
    private readonly Button _restartButton = Notice.Button("Button_ReloadGame", "Green");
    private readonly Button _shopButton = Notice.Button("Button_GoTo_Store", "Green");
    private readonly Button _closeAppButton = Notice.Button("closeapp", "Red");

    protected override Node Build() => _notice.WithButtons(_restartButton, _shopButton, _closeAppButton);
}
