namespace Fernhollow.Game.Core.Screens;

public sealed partial class UINotOpenYet
{
    private readonly Notice _notice = new();
    private readonly Button _okayButton = Notice.Button("btn_ok", "Green");

    protected override Node Build() => _notice.WithButtons(_okayButton);
}
