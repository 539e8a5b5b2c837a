/*
 * Fills one dialog with the list of coming fairs, handing FairManager.Coming to that list each
 * time the screen opens.
 */
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The coming fairs, shown while none is running.</summary>
public sealed class UIFairHouse : Screen
{
    private readonly ComingEvents _fairs = new();

    protected override Node Build() => new Dialog("fairhouse_header") { _fairs };

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened() => _fairs.Show(FairManager.Coming);
}
