using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Premium;

/// <summary>The tents that leave a field when their offer is bought.</summary>
internal static class Tents
{
    /// <summary>Takes a tent away, refusing a field that has none with this offer.</summary>
    public static BlockerPaymentResponseData Clear(Player player, string offerId, int? gardenId, int? fieldId)
    {
        var plot = player.Garden(gardenId ?? -1).Plots.ElementAtOrDefault(fieldId ?? -1);
        if (fieldId is not { } field || plot?.Blocker is not { Kind: FieldBlockedState.BlockedTent } tent
            || player.Config.PremiumOfferBlockers.GetValueOrDefault(tent.Key)?.PremiumOfferId != offerId)
        {
            throw new Refusal(Errors.NotAvailable);
        }

        plot.Unblock(player.Now);
        player.User.CountRemoval(tent.Kind);
        return new(field, (int)FieldState.Empty);
    }
}
