/*
 * Ties the wheel's save module to the rest of the game. Once the feature unlocks, it fetches the
 * wheel's overview, listens for collected spins and has the spins reset on every new day. A
 * collected spin goes through Book, which hands out the goods first and raises OnItemCollected
 * afterwards, so listeners only have to show what the player already owns. Tries won elsewhere
 * bypass that path: WheelGoods adds them straight to the module's Spins.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Attractions.Wheel;

/// <summary>Starts the wheel at its unlock, renews its daily spins and books its prizes.</summary>
public sealed class WheelOfFortuneManger : SaveLoadManager<WheelOfFortuneManger>
{
    /// <summary>The goods of a prize, which are booked already, and whether they came in an offer.</summary>
    public event Action<List<RewardData>, bool>? OnItemCollected;

    /// <summary>The band of the player's level.</summary>
    public DataWheelOfFortuneLevel? ConfigData => ConfigManager.Config.WheelBand(GameManager.User.Level);

    private static SubModule_WheelOfFortune Wheel => SubModule_WheelOfFortune.Instance;

    public void CollectAdSpin() => AdManager.Instance.AdButtonClicked(Wheel.AdSuccess, null, new VideoAdData(VideoAdType.wheelOfFortune));

    public override void Initialize() => FeatureManager.WhenUnlocked(FeatureType.WheelOfFortune, () =>
    {
        Wheel.GetOverview();
        Wheel.OnItemCollected += Book;
        // ConfigData is read when the day turns, not when this is subscribed, so the allowance
        // follows the level the player has by then. Without a band for that level both counts are
        // 0.
        GameManager.SaveModule.OnNewDay += () =>
            Wheel.ResetCollectableSpins(ConfigData?.FreeSpinsPerDay ?? 0, ConfigData?.VideoSpinsPerDay ?? 0);
    });

    private void Book(WheelOfFortuneCollectItemData spin)
    {
        // The pattern asks for at least one entry, so a null or empty offer falls through to the
        // config prize that CollectedItem selects.
        if (spin.OfferContent is [_, ..] content)
        {
            Array.ForEach(content, PaymentManager.Instance.AddPremiumOfferReward);
            // One entry of the offer can turn into several rewards, so they are flattened into a
            // single list and listeners are called once per spin.
            OnItemCollected?.Invoke([.. content.SelectMany(goods => goods.ToRewardData())], true);
        }
        else if (ConfigManager.Config.WheelofFortune[spin.CollectedItem] is { RewardData: { } reward } prize)
        {
            // A prize without RewardData fails the pattern above; for such a spin nothing is
            // booked, logged or raised.
            PlayerManager.Instance.AddReward(reward);
            GameManager.GameStats.LoggingHandler.Log(
                1, 0, 0, "Fortunewheel", "Collected", $"{prize.ItemType}_{prize.ItemId}_{prize.ItemAmount}");
            OnItemCollected?.Invoke([reward], false);
        }
    }
}

/// <summary>Books spins that are won elsewhere.</summary>
internal sealed class WheelGoods : IOwner
{
    public void Claim(Owners owners) => owners.Reward(
        RewardType.WheelOfFortuneTries,
        new(_ => Art.Get("WheelOfFortune/spin")) { IsNamedByText = true },
        reward => SubModule_WheelOfFortune.Instance.Spins += reward.Amount);
}

/// <summary>The wheel's booth in the town.</summary>
public sealed class WheelDoor() : CityDoor<UIWheelOfFortune>(new(FeatureType.WheelOfFortune, "WheelOfFortune", 1480, 3990));
