/*
 * Builds the quit question's view: a Notice whose button row, inactive until WithButtons fills it,
 * holds both choices.
 */
namespace Fernhollow.Game.Core.Screens;

public sealed partial class UICloseApp
{
    private readonly Notice _notice = new();
    private readonly TextButton _cancelButton = new("Cancel");
    private readonly TextButton _closeAppButton = new("CloseApp", ButtonStyle.Red);

    protected override Node Build() => _notice.WithButtons(_cancelButton, _closeAppButton);
}
