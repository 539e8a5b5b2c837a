using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Garden;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Server.Premium;

/// <summary>The tents that leave a field when their offer is bought.</summary>
internal static class Tents
{
    /// <summary>Takes a tent away, unless none with this offer stands there.</summary>
    public static bool TryClear(Player player, string offerId, TentPlace place)
    {
        var removal = Removal(player, offerId, place);
        removal?.Invoke();
        return removal is not null;
    }

    /// <summary>Hears that a tent was paid for with money. It left with the payment, unless an older receipt did not name it.</summary>
    public static void ClearPaid(Player player, string offerId, TentPlace place)
    {
        if (Removal(player, offerId, place) is { } removal)
        {
            Refuse.Unless(player.State<PremiumState>().PaidTents.Remove(offerId), Errors.NotAvailable);
            removal();
        }
    }

    private static Action? Removal(Player player, string offerId, TentPlace place) => place.IsMonsterGarden
        ? MonsterGardenFeature.TentRemoval(player, offerId, place)
        : PlotRemoval(player, offerId, place);

    private static Action? PlotRemoval(Player player, string offerId, TentPlace place)
    {
        var plot = player.Gardens.Owned.GetValueOrDefault(place.GardenId)?.Plots.ElementAtOrDefault(place.FieldId);
        return plot?.Blocker is { Kind: FieldBlockedState.BlockedTent } tent
            && player.Config.PremiumOfferBlockers.GetValueOrDefault(tent.Key)?.PremiumOfferId == offerId
                ? Remove
                : null;

        void Remove()
        {
            plot.Unblock(player.Now);
            player.User.CountRemoval(tent.Kind);
        }
    }
}
