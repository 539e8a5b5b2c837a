using Fernhollow.Model.Premium;

namespace Fernhollow.Server.Premium;

/// <summary>A player's dealings with the catalogue, for every rule that sells or gives an offer.</summary>
public sealed class PlayerOffers(Player player)
{
    private const int LevelsWhilePaying = 3;

    private PremiumState State => player.State<PremiumState>();

    /// <summary>The offer with this player's last purchase; an unknown id is refused.</summary>
    public PremiumOffer this[string offerId] =>
        player.Data.Offers.Known(offerId) with { LastBuy = State.LastBuys.GetValueOrDefault(offerId) };

    /// <summary>The error key that keeps the player from buying the offer now, or null.</summary>
    /// <param name="paidAt">When the money was taken. What has changed since must not cost the player the goods.</param>
    public string? Obstacle(string offerId, DateTime? paidAt = null) => this[offerId] switch
    {
        // A special dwarf comes with his package at any level; his own says only when he is advertised.
        var offer when player.User.Level < offer.MinLevel && !offer.IsIn(ShopCategory.SpecialDwarfs) => Errors.LevelTooLow,
        var offer when player.User.Level - (paidAt is null ? 0 : LevelsWhilePaying) > offer.MaxLevel => Errors.NotAvailable,
        var offer when !IsOnSale(offer, paidAt ?? player.Now) || !PlantsFit(offer) => Errors.NotAvailable,
        var offer when offer.IsSoldOut(player.User) => "offer_sold_out",
        var offer when offer.SecondsToWait(paidAt ?? player.Now) > 0 => "offer_not_ready",
        _ => null,
    };

    /// <summary>Rolls and books the goods of some units of an offer, free of charge; a booster answers once for each unit.</summary>
    public PremiumBuyResponseData[] Give(string offerId, int units = 1)
    {
        var offer = this[offerId];
        PremiumBuyResponseData[] answers = offer.IsBooster
            ? [.. Enumerable.Range(0, units).Select(_ => OfferRoll.Roll(player, offer, 1))]
            : [OfferRoll.Roll(player, offer, units)];
        foreach (var answer in answers)
        {
            player.Grant(answer.Rewards());
            if (offer.IsBooster)
            {
                player.State<BoosterLog>().Add(new BoosterContentData(answer, player.Now, offerId));
            }
        }

        return answers;
    }

    /// <summary>Books an offer that was paid for with money, exactly as the client does. Ask <see cref="Obstacle"/> first.</summary>
    /// <param name="tent">The tent that the buyer clicked.</param>
    public void BookPaid(string offerId, TentPlace? tent = null)
    {
        var offer = this[offerId];
        player.Grant(offer.Rewards());
        NotePurchase(offerId);
        if (offer.IsIn(ShopCategory.PremiumBlockerOffer) && !(tent is not null && Tents.TryClear(player, offerId, tent)))
        {
            State.PaidTents.Add(offerId);
        }
    }

    public void NotePurchase(string offerId, int count = 1)
    {
        player.User.CountPurchase(offerId, count);
        State.LastBuys[offerId] = player.Now;
    }

    public void AddToInventory(string offerId, int units) => State.Inventory[offerId] = State.Inventory.GetValueOrDefault(offerId) + units;

    public bool HoldsPass(int passId) => player.User.BoughtProducts.ContainsKey(player.Config.SpecialPass.Known(passId).OfferId);

    private static bool IsOnSale(PremiumOffer offer, DateTime time) =>
        offer.Availability is [] || offer.Availability.Any(window => window.Contains(time));

    private bool PlantsFit(PremiumOffer offer) => offer.PlantIds.All(id =>
        !player.User.PlantLicense.Contains(id) && player.User.UnlockedBiomes.Contains(player.Config.Products[id].Biome));
}

/// <summary>The way from a player to the shop.</summary>
public static class PlayerOffersAccess
{
    extension(Player player)
    {
        public PlayerOffers Offers => new(player);
    }
}
