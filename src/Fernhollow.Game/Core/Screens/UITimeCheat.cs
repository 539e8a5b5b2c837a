using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Core.Screens;

/// <summary>Greets a player whose game was paused for a year or more, and restarts it.</summary>
public sealed partial class UITimeCheat : Screen<TimeCheatPopupData>
{
    // A place that is still on its way closes all screens as it arrives, and the game behind this one is a year old.
    protected override bool CanClose => GameManager.Instance.IsReloading;

    protected override void Initialize() => _restartButton.Clicked.Add(() => GameManager.Instance.ReloadScene(save: false));

    protected override void OnOpened() => _notice.Show(
        NoticePicture.Blooming,
        "Welcome back",
        $"Your app was {TimeSpan.FromSeconds(Data.TimePassed).Days} days in background ... <br> Okay. Restart and lets play :)");
}
