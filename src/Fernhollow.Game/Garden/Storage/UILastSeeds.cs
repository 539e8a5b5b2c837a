using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Garden.Storage;

/// <summary>The plant whose last seeds were about to go.</summary>
public sealed record LastSeedsPopupData(DataProduct Plant) : IPopupData;

/// <summary>Explains why a plant's last seeds stay with the player, and what to do about it.</summary>
public sealed partial class UILastSeeds : Screen<LastSeedsPopupData>
{
    protected override void Initialize() => _okayButton.Clicked.Add(OnClickClose);

    protected override void OnOpened() =>
        (_icon.Sprite, _name.Text) = (Data.Plant.ProductIcon, Data.Plant.TranslatedName);
}
