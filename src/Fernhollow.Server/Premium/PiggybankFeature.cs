/*
 * Pays out the piggy bank, at once if the player's level is free, or in two steps if it costs
 * money. In the second case Prepare works out the coins and keeps them in the player's state, and
 * the payment of the package later books that amount. Both ways share the checks in Payout and end
 * in Open.
 */
using Fernhollow.Model.Premium;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Premium;

/// <summary>Opens the piggy bank. Its coins are counted by the client, so a claim is held to the level's capacity.</summary>
internal sealed class PiggybankFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Piggybank.FreeBox, (player, box) => Open(player, Payout(player, box, free: true)));
        routes.Map(ApiCalls_Piggybank.PrepareTransaction, Prepare);
        routes.MapPackages((player, name) => name == player.Config.PiggybankPaymentPackageName, (player, _, _) => BookPaid(player));
    }

    private static string? BookPaid(Player player)
    {
        // A payment with no prepared box is refused. Open clears the amount, so one Prepare covers
        // one payment.
        Open(player, player.State<PiggybankState>().PreparedPayout ?? throw new Refusal(Errors.NotAvailable));
        player.Notify("piggybank", new PiggyBankBaseNotification());
        return null;
    }

    private static PiggybankResponseData Prepare(Player player, PiggybankRequestData box)
    {
        // The level, the waiting time and the amount are checked here and not again in BookPaid. A
        // second call replaces the amount of the first.
        player.State<PiggybankState>().PreparedPayout = Payout(player, box, free: false);
        return new(player.Config.PiggybankPaymentPackageName);
    }

    private static int Payout(Player player, PiggybankRequestData box, bool free)
    {
        var level = player.Config.PiggybankLevelOf(player.User);
        // The level must match the route, so a paid level cannot be opened by the free call, nor a
        // free one prepared for payment.
        Refuse.Unless(player.MayUse(FeatureType.Piggybank) && level.Free == free, Errors.NotAvailable);
        Refuse.If(player.MustWaitFor(player.Config.PiggybankLockedUntil(player.User)), "offer_not_ready");
        Refuse.If(box.Amount < 1, Errors.InvalidAmount);
        return level.Payout(box);
    }

    private static void Open(Player player, int payout)
    {
        player.Wallet.Add(CurrencyIds.Premium, payout);
        // The payout was worked out before this, so it belongs to the level just opened and not to
        // the next.
        player.User.PiggybankLevel++;
        player.User.LastPiggybank = player.Now;
        player.State<PiggybankState>().PreparedPayout = null;
    }
}

/// <summary>The box that waits for its payment.</summary>
public sealed class PiggybankState : IPlayerState
{
    public static string Key => "piggybank";

    public int? PreparedPayout { get; set; }
}
