using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Core.Screens;

/// <summary>Asks whether to quit. It belongs to the back key, which the game leaves switched off.</summary>
public sealed partial class UICloseApp : Screen, ICloseGamePopup
{
    public event Action? EventCloseGame;

    protected override bool AllowsInputOnClose => false;

    protected override void Initialize()
    {
        _notice.Show(NoticePicture.Asleep, "CloseApp_Header".Translate(), "CloseApp_Description".Translate());
        _cancelButton.Clicked.Add(OnClickClose);
        _closeAppButton.Clicked.Add(() => EventCloseGame?.Invoke());
        _closeAppButton.Clicked.Add(Application.Quit);
    }
}
