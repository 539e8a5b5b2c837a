/*
 * Builds the notice with its okay button, both of which Initialize sets up.
 */
namespace Fernhollow.Game.Core.Screens;

public sealed partial class UINotOpenYet
{
    private readonly Notice _notice = new();
    private readonly TextButton _okayButton = new("btn_ok");

    protected override Node Build() => _notice.WithButtons(_okayButton);
}
