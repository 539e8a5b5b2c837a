using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Favours;

/// <summary>Keeps the state of the favours up to date, and books each that is collected.</summary>
public sealed class DwarvenFavourManager : SaveLoadManager<DwarvenFavourManager>
{
    private static SubModule_DwarfenFavour Module => SubModule_DwarfenFavour.Instance;

    public override void Initialize()
    {
        Module.OnCollectFavour += HandleCollectFavour;
        FeatureManager.WhenUnlocked(FeatureType.DwarvenFavour, () =>
        {
            Module.GetOverview();

            // Any purchase may have been the one that a favour asks for.
            SubModule_Premium.Instance.OnBuy += (_, _, _) => Module.GetOverview();
            SubModule_Premium.Instance.OnBuyToInventory += (_, _) => Module.GetOverview();
            PaymentManager.Instance.EventPaymentSuccess += _ => Module.GetOverview();
        });
    }

    private static void HandleCollectFavour(DataDwarvenFavour favour)
    {
        if (ConfigManager.Config.FavourAfter(favour) is null)
        {
            FlyingTextService.Instance.SpawnFlyingTextCongratulations("dwarvenfavour_congratulation".Translate());
        }

        if (favour.Need() is { } need)
        {
            Owners.All.Take(need);
        }

        if (favour.Reward() is { } reward)
        {
            PlayerManager.Instance.AddReward(RewardData.Of(reward));
        }
    }
}

/// <summary>The needs that only favours have, as far as the client can know of them.</summary>
internal sealed class FavourGoods : IOwner
{
    private static DwarvenFavourResponseData Current => SubModule_DwarfenFavour.Instance.CurrentFavour;

    public void Claim(Owners owners)
    {
        owners.Need(NeededType.Offer, Wordless(() => null), _ => Current.AsyncRequirementsDone ? 1 : 0);
        owners.Need(
            NeededType.WaitTime,
            Wordless(() => KitArt.Clock),
            need => Current.Cooldown < FernDateTime.UtcNow.AddSeconds(1) ? need.Amount : 0);

        // A video is watched in the very act of collecting.
        owners.Need(NeededType.VideoAd, Wordless(() => KitArt.Video), _ => 0);
    }

    // The rows of the favours word these themselves.
    private static NeedLook Wordless(Func<Sprite?> picture) => new("", _ => picture());
}

/// <summary>Calls the player back when a favour's wait, or the pause between two chains, is over.</summary>
public sealed class FavourReminder : IReminder
{
    public IEnumerable<Reminder> Plan() => Reminder.After(
        NotificationTypes.DwarvenFavourWait, (SubModule_DwarfenFavour.Instance.CurrentFavour.Cooldown - FernDateTime.UtcNow)?.TotalSeconds);
}
