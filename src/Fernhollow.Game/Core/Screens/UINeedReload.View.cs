/*
 * Builds the reload screen's view: a Notice with restart, shop and quit buttons, the only ones
 * ShowOnly can switch here.
 */
namespace Fernhollow.Game.Core.Screens;

public sealed partial class UINeedReload
{
    private readonly Notice _notice = new();
    private readonly TextButton _restartButton = new("Button_ReloadGame");
    private readonly TextButton _shopButton = new("Button_GoTo_Store");
    private readonly TextButton _closeAppButton = new("closeapp", ButtonStyle.Red);

    protected override Node Build() => _notice.WithButtons(_restartButton, _shopButton, _closeAppButton);
}
