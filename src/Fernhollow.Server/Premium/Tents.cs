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

    /// <summary>Hears that a tent was paid for with money, with which it left; one that still stands was not.</summary>
    public static void ConfirmPaid(Player player, string offerId, TentPlace place) =>
        Refuse.Unless(Removal(player, offerId, place) is null, Errors.NotAvailable);

    /// <summary>Takes away tents whose receipts did not say which they were for.</summary>
    public static void ClearUnnamed(Player player)
    {
        var places = player.Gardens.Owned.Values.SelectMany(garden => garden.Plots.Select((_, field) => new TentPlace(garden.Id, field)))
            .Concat(MonsterGardenFeature.BlockedPlaces(player));
        player.State<PremiumState>().PaidTents.RemoveAll(offerId => places.Any(place => TryClear(player, offerId, place)));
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
