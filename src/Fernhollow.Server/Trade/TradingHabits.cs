using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Content;
using Fernhollow.Server.Storage;
using Fernhollow.Server.Trade.Contracts;
using Fernhollow.Server.Trade.Market;

namespace Fernhollow.Server.Trade;

/// <summary>How the neighbours trade. They never ask less than the base price nor pay more, so no round trip makes a profit.</summary>
/// <param name="ExtraOfferSlots">As many as a person can buy.</param>
/// <param name="DailyCoinsPerLevelSquared">What they spend on one person in a day.</param>
[ServerFile(FileName)]
internal sealed record NeighbourTrade(
    int ExtraOfferSlots, int FewestUnits, int MostUnits, int RestockMinutes,
    int FewestMinutesToBuy, int MostMinutesToBuy, int DailyCoinsPerLevelSquared, int ContractUnits)
{
    public const string FileName = "NeighbourTrade";

    /// <summary>How long a stall that was bought empty stays so.</summary>
    public TimeSpan Pause => TimeSpan.FromMinutes(RestockMinutes);

    public static NeighbourTrade Of(Player player) => player.Data.Read<NeighbourTrade>(FileName);

    public static IEnumerable<MarketItem> GoodsFor(Player person) => person.Config.Products.Keys.Select(MarketItem.Product)
        .Concat(person.Config.Herbs.Keys.Select(id => new MarketItem(MarketItemType.Herb, id)))
        .Where(item => Serves(person, item));

    /// <summary>They sell what a person has unlocked. Like the store, they keep premium plants for those who have the licence.</summary>
    public static bool Serves(Player person, MarketItem item) => new Holding(person, item).IsUnlocked
        && (item.IsHerb || !person.User.LacksLicence(person.Config.Products[item.Id]));
}

/// <summary>The neighbours keep an offer of everything that they sell to a person.</summary>
internal sealed class StallKeepingHabit : NeighbourHabit
{
    public override void MoveIn(Neighbourhood neighbours)
    {
        foreach (var neighbour in neighbours)
        {
            neighbour.User.MaxMarketOffers += NeighbourTrade.Of(neighbour).ExtraOfferSlots;
        }
    }

    // They start once the person is in town, so that the stalls are full when the market opens.
    public override void Act(Neighbourhood neighbours, Player person)
    {
        if (!person.HasEarned(FeatureType.Shop) && !person.HasEarned(FeatureType.Market))
        {
            return;
        }

        var plan = NeighbourTrade.Of(person);
        var offered = neighbours.SelectMany(neighbour => neighbour.OwnOffers).Select(offer => offer.Item);
        foreach (var item in NeighbourTrade.GoodsFor(person).Except(offered).ToList())
        {
            // Whoever bought it waits, and nobody else.
            if (Neighbourhood.TakeTurn(neighbours[0], $"offer of {item.Type} {item.Id}", plan.Pause)
                || !person.State<NeighbourPurchases>().HasJustBought(person, item))
            {
                Restock(neighbours, item, plan);
            }
        }
    }

    private static void Restock(Neighbourhood neighbours, MarketItem item, NeighbourTrade plan)
    {
        var chance = neighbours[0].Random;
        var prices = item.Prices(neighbours[0].Config);
        var amount = chance.Next(plan.FewestUnits, plan.MostUnits + 1);
        var seller = neighbours.Where(one => new Holding(one, item).Free >= amount && FreeSlots(one) > 0).MaxBy(FreeSlots);
        seller?.SettleSales();
        seller?.Offer(item, amount, chance.Next(prices.Base, prices.Max + 1));

        static int FreeSlots(Player neighbour) => neighbour.User.MaxMarketOffers - neighbour.OwnOffers.Count;
    }
}

/// <summary>After a while the neighbours buy what a person offers at a fair price, and answer their contracts.</summary>
internal sealed class BuyingHabit : NeighbourHabit
{
    public override void Act(Neighbourhood neighbours, Player person)
    {
        foreach (var contract in person.SentContracts.Where(contract => IsDue(person, contract.Id, contract.Created)))
        {
            if (neighbours.FirstOrDefault(neighbour => neighbour.Id == contract.PartnerId) is { } partner)
            {
                Answer(partner, contract, person);
            }
        }

        foreach (var offer in Enumerable.Reverse(person.OwnOffers).Where(offer => IsDue(person, offer.Id, offer.Created)))
        {
            Buy(neighbours[Draw(offer.Id, neighbours.Count)], offer, person);
        }
    }

    // An id is drawn by chance and never changes, so it can stand for a throw of the dice that is the same at every poll.
    private static int Draw(string id, int count) => Convert.ToInt32(id[^4..], 16) % count;

    private static bool IsDue(Player person, string id, DateTime created)
    {
        var plan = NeighbourTrade.Of(person);
        return (person.Now - created).TotalMinutes >= plan.FewestMinutesToBuy + Draw(id, plan.MostMinutesToBuy - plan.FewestMinutesToBuy);
    }

    private static long DailyBudget(Player person) =>
        (long)NeighbourTrade.Of(person).DailyCoinsPerLevelSquared * person.User.Level * person.User.Level;

    private static long Spendable(Player buyer, Player person) =>
        Math.Min(buyer.Wallet[CurrencyIds.Money], DailyBudget(person) - person.State<Spending>().On(person.Now));

    private static void Buy(Player buyer, MarketOffer offer, Player person)
    {
        var affordable = Spendable(buyer, person) / Math.Max(1, offer.PriceAmount);
        var amount = (int)Math.Min(offer.ItemAmount, Math.Min(affordable, new Holding(buyer, offer.Item).Room));
        if (amount > 0 && offer.PriceAmount <= offer.Item.Prices(person.Config).Base)
        {
            person.State<Spending>().Note(person.Now, (long)offer.PriceAmount * buyer.BuyFrom(offer.Id, amount));
        }
    }

    // One that only today's spending stands in the way of waits for tomorrow.
    private static void Answer(Player partner, Contract contract, Player person)
    {
        if (contract.Price > contract.Item.Prices(person.Config).Base || contract.Total > DailyBudget(person)
            || contract.Amount > new Holding(partner, contract.Item).Room || partner.IsBlockedWith(person))
        {
            partner.AnswerContract(contract.Id, accept: false);
        }
        else if (contract.Total <= Spendable(partner, person))
        {
            partner.AnswerContract(contract.Id, accept: true);
            person.State<Spending>().Note(person.Now, contract.Total);
        }
    }

    /// <summary>What the neighbours paid a person on the day of their last purchase.</summary>
    private sealed class Spending : IPlayerState
    {
        public static string Key => "neighbours-spending";

        public DateTime Day { get; set; }
        public long Coins { get; set; }

        public long On(DateTime time) => Day == time.Date ? Coins : 0;

        public void Note(DateTime time, long coins)
        {
            Coins = On(time) + coins;
            Day = time.Date;
        }
    }
}

/// <summary>Once a day a neighbour who is a friend sends a contract at the base price. Unanswered ones lapse after a day.</summary>
internal sealed class ContractingHabit : NeighbourHabit
{
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    public override void Act(Neighbourhood neighbours, Player person)
    {
        if (!person.HasEarned(FeatureType.Contracts) || neighbours.Where(person.IsFriendOf).ToList() is not [_, ..] friends
            || !Neighbourhood.TakeTurn(person, "contract", Day))
        {
            return;
        }

        foreach (var neighbour in neighbours)
        {
            neighbour.SentContracts.FindAll(old => person.Now - old.Created >= Day).ForEach(old => neighbour.RevokeContract(old.Id));
            neighbour.SettleContracts();
        }

        var units = NeighbourTrade.Of(person).ContractUnits;
        var choices = (
            from friend in friends
            where friend.SentContracts.Count < friend.ContractSlots
            from item in NeighbourTrade.GoodsFor(person)
            where !item.IsHerb && new Holding(person, item).Room >= units && new Holding(friend, item).Free >= units
            select (Sender: friend, Item: item)).ToList();
        if (choices.Count > 0)
        {
            var (sender, item) = choices[person.Random.Next(choices.Count)];
            sender.SendContract(new(person.Id, units, item.Prices(person.Config).Base, item.Id));
        }
    }
}
