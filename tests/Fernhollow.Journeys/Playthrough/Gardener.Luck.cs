/*
 * Offers a spin of the wheel before the gift house's login reward, and gives null when neither is
 * ready.
 */
using Fernhollow.Game.Attractions.Gifts;
using Fernhollow.Game.Attractions.Wheel;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Journeys.Playthrough;

// The wheel's free spins, and the gift house's reward for coming back.
internal sealed partial class Gardener
{
    /// <summary>
    /// Spins may also be left without a free one, as long as NextItem is set. The gift needs
    /// LoginProgress to have reached GifthouseLoginDays.
    /// </summary>
    private Move? TryLuck() =>
        SubModule_WheelOfFortune.Instance is { FreeSpinsLeft: > 0 } or { NextItem: not 0, Spins: > 0 } ? new("spin", SpinWheel)
        : FeatureManager.IsUnlocked(FeatureType.GiftHouse)
            && SubModule_GiftHouse.Instance.GiftHouseOverview.LoginProgress >= Config.GifthouseLoginDays ? new("gift", CollectLogins)
        : null;

    private void SpinWheel()
    {
        var screen = game.Visit<UIWheelOfFortune>(FeatureType.WheelOfFortune);
        // The free spin is taken first if it is offered; a visit made for spins already in hand
        // goes straight on to the spin button.
        if (screen.FreeSpinButton.Interactable)
        {
            game.Click(screen.FreeSpinButton);
        }

        game.WaitUntil(() => screen.SpinButton.Interactable || game.IsOpen<UIRewardPopup>());
        game.Click(screen.SpinButton);
        game.Screen<UIRewardPopup>();
    }

    private void CollectLogins()
    {
        game.Click(game.Visit<UIGiftHouse>(FeatureType.GiftHouse).LoginButton);
        game.Settle();
    }
}
