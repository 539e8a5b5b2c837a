/*
 * Builds the notice with its restart button, which Initialize wires, while OnOpened writes the
 * text.
 */
namespace Fernhollow.Game.Core.Screens;

public sealed partial class UITimeCheat
{
    private readonly Notice _notice = new();
    private readonly TextButton _restartButton = new("Button_ReloadGame");

    protected override Node Build() => _notice.WithButtons(_restartButton);
}
