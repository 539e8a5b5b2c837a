using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Fields;

// The shield: the bubble that tells how long the field still needs.
public sealed partial class Field
{
    // Dynamite frees its field before the removal's time is up.
    private bool ShowsRemoval => IsEventClearing && !IsFree;

    private bool MayBeSkipped => FieldBlockedState is not (FieldBlockedState.BlockedWeed or FieldBlockedState.NotBlocked);

    /// <summary>Shows the time left of the removal or else of the crop, if there is any.</summary>
    public void ShowTimer(bool autoDeactivate)
    {
        var isTimed = ShowsRemoval || FieldState is FieldState.Dry or FieldState.Watered;
        if (isTimed && !_shield.IsShown && FieldBlockedState != FieldBlockedState.BlockedTent)
        {
            var offersSkip = MayBeSkipped && GetRemainingEventClearingTime() > BlockerRules.InstantSeconds;
            _shield.ShowTime(ShieldIcon(), offersSkip, autoDeactivate);
            RefreshShieldTimer();
            SoundManager.Instance.PlayNormalSound(SoundName.ShowShield, pitch: true);
        }
    }

    /// <summary>Shows that the crop cannot be harvested.</summary>
    public void ShowShield()
    {
        if (!_shield.IsShown)
        {
            _shield.ShowRefusal(ShieldIcon());
            SoundManager.Instance.PlayNormalSound(SoundName.CantHarvest);
        }
    }

    public void DeactivateShowTime() => _shield.Hide();

    private void RefreshShieldTimer() =>
        _shield.RefreshTime(ShowsRemoval ? GetRemainingEventClearingTime() : GetRemainingProductionTime());

    private Sprite ShieldIcon()
    {
        var premium = FieldBlockedState == FieldBlockedState.BlockedStump && _eventProcess?.Video == true ? "_premium" : "";
        return IsFree
            ? _plantedProduct?.ProductIcon ?? SpriteService.DefaultSprite
            : SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, $"icon_{FieldBlockedState:D}_shield{premium}");
    }

    /// <summary>A press on the shield of a long removal offers to skip it.</summary>
    private void OfferSkip()
    {
        if (_shield.IsShown && MayBeSkipped && _eventProcess?.Duration > BlockerRules.InstantSeconds)
        {
            var end = FernDateTime.UtcNow.AddSeconds(GetRemainingEventClearingTime());
            GameManager.OpenPopup<UISkipEvent>(new SkipEventPopupData(FieldBlockedState, FieldId, end));
        }
    }
}
