/*
 * Shows a fixed notice that something is not open yet; Initialize sets its texts once, as no data
 * changes them, and the okay button closes the screen.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Core.Screens;

/// <summary>What <see cref="GameManager.ShowNotOpenYet"/> shows, above whichever screen led there.</summary>
[Path(nameof(UINotOpenYet), defaultLayer: 78)]
public sealed partial class UINotOpenYet : Screen
{
    protected override void Initialize()
    {
        _notice.Show(NoticePicture.Building, "NotOpenYet_Header".Translate(), "NotOpenYet_Description".Translate());
        _notice.Closable = true;
        _okayButton.Clicked.Add(OnClickClose);
    }
}
