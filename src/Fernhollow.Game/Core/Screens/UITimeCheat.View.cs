namespace Fernhollow.Game.Core.Screens;

public sealed partial class UITimeCheat
{
    private readonly Notice _notice = new();
    private readonly Button _restartButton = Notice.Button("Button_ReloadGame", "Green");

    protected override Node Build() => _notice.WithButtons(_restartButton);
}
