/*
 * Keeps contracts between two players from the offer to its acceptance, refusal or withdrawal,
 * with one table row for each that is open. SendContract reserves the sender's goods and adds the
 * row; AnswerContract and RevokeContract delete it through End. Acceptance charges and supplies
 * the receiver at once, but for the sender an answer is added to Outcomes, and their stock and
 * wallet change when SettleContracts runs for them. Announce sends notifications, while Write puts
 * messages into the players' conversation.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Guild;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Trade.Contracts;

/// <summary>The open contracts, with the rules by which they are sent and ended.</summary>
/// <remarks>The sender's game books an answer when it next lists its contracts, so until then their book stays as it was.</remarks>
public static class ContractBook
{
    /// <summary>
    /// The price is per unit, and created holds ticks that Read turns back into a UTC date. Both
    /// player columns cascade, so deleting either player removes the contract.
    /// </summary>
    internal const string Schema = """
        CREATE TABLE contracts (
            number INTEGER PRIMARY KEY,
            id TEXT NOT NULL UNIQUE,
            sender TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            partner TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            item INTEGER NOT NULL,
            amount INTEGER NOT NULL CHECK (amount > 0),
            price INTEGER NOT NULL,
            created INTEGER NOT NULL);
        CREATE INDEX contracts_by_sender ON contracts (sender);
        CREATE INDEX contracts_by_partner ON contracts (partner);
        """;

    private const string NotificationType = "contract", NotFound = "contract_not_found";

    extension(Player player)
    {
        public int ContractSlots => player.Config.MaxContractCount + player.User.MaxContracts;

        public List<Contract> SentContracts => Read(player, "sender = $1");

        public List<Contract> ReceivedContracts => Read(player, "partner = $1");

        /// <returns>The contract's id.</returns>
        public string SendContract(ContractAddData terms)
        {
            player.Require(FeatureType.Contracts);
            Refuse.Unless(terms.Currency == CurrencyIds.Money, Errors.InvalidRequest);
            var partner = player.Contact(terms.PartnerId);
            Refuse.Unless(player.IsFriendOf(partner) || AreGuildMates(player, partner), "contract_stranger");
            // Only open rows count, so an answer frees the slot even before the sender's game has
            // settled it.
            Refuse.If(player.SentContracts.Count >= player.ContractSlots, "max_contract_count_reached");
            // PutUp checks price and amount, reserves the units and takes the fee. It stands after
            // the checks on partner and slots, so that a refusal there costs nothing, and before
            // the insert, so that no row exists without reserved goods.
            new Holding(player, MarketItem.Product(terms.ItemId)).PutUp(terms.Amount, terms.Price, player.Config.ContractFee);

            var contract = new Contract { Id = player.Session.NewId(), ItemId = terms.ItemId, Amount = terms.Amount, Price = terms.Price };
            player.Session.Database.Execute(
                "INSERT INTO contracts (id, sender, partner, item, amount, price, created) VALUES ($1, $2, $3, $4, $5, $6, $7)",
                contract.Id, player.Id, partner.Id, contract.ItemId, contract.Amount, contract.Price, player.Now.Ticks);
            Announce(player, partner, contract, Contract.New);
            Write(player, partner, contract, ConversationContractAttachment.New);
            return contract.Id;
        }

        public void AnswerContract(string contractId, bool accept)
        {
            player.Require(FeatureType.Contracts);
            // Only the partner's own list is searched, and End deletes the row, so a second answer
            // to the same contract ends in this refusal.
            var contract = player.ReceivedContracts.Find(open => open.Id == contractId) ?? throw new Refusal(NotFound);
            var sender = accept ? player.Contact(contract.UserId) : player.Session.Players.Known(contract.UserId);
            if (accept)
            {
                // Purchase may still refuse, for instance 10 units when there is room for 8. That
                // happens before the outcome is noted and the row deleted, so the contract stays
                // open.
                new Holding(player, contract.Item).Purchase(contract.Amount, contract.Price);
                sender.Count(Deed.Contracts);
            }

            Announce(player, sender, contract, accept ? Contract.PendingEarnings : Contract.Declined);
            sender.State<Outcomes>().Note(contract, accept);
            // End retracts news from the receiver only, so the announcement just made to the
            // sender survives.
            End(player.Session, contract);
            Write(player, sender, contract, accept ? ConversationContractAttachment.Accepted : ConversationContractAttachment.Declined);
        }

        /// <returns>The units that came back.</returns>
        public int RevokeContract(string contractId)
        {
            var contract = player.SentContracts.Find(open => open.Id == contractId) ?? throw new Refusal(NotFound);
            var partner = player.Session.Players.Known(contract.PartnerId);
            // The sender is the one acting here, so the units come free at once and nothing goes
            // through Outcomes.
            new Holding(player, contract.Item).Release(contract.Amount);
            // End must come before Announce: it retracts the partner's notifications about this
            // contract and would take the news of the revocation with them.
            End(player.Session, contract);
            Announce(player, partner, contract, Contract.Revoked);
            Write(player, partner, contract, ConversationContractAttachment.Revoked);
            return contract.Amount;
        }

        /// <summary>Books how the player's contracts have ended since the last time, and lists that with the open ones.</summary>
        public ContractData SettleContracts()
        {
            var outcomes = player.State<Outcomes>();
            var sent = player.SentContracts;
            // Sent contracts come first, and their count tells where the received ones begin.
            var settled = new ContractData([.. sent, .. player.ReceivedContracts], sent.Count, player.ContractSlots)
            {
                ProductsToUnlock = outcomes.Delivered,
                ProductsToReturn = outcomes.Returned,
            };
            // Delivered units leave the reserve for good, since the partner has them; returned
            // units become free stock again.
            outcomes.Delivered.ToList().ForEach(units => player.Stock.TakeReserved(units.Key, units.Value));
            outcomes.Returned.ToList().ForEach(units => player.Stock.Release(units.Key, units.Value));
            if (outcomes.Coins > 0)
            {
                player.Wallet.Add(CurrencyIds.Money, outcomes.Coins);
                settled.EarnedCurrencies[CurrencyIds.Money] = outcomes.Coins;
            }

            // The dictionaries are replaced rather than cleared, because the answer was given the
            // old ones and must still list what was settled. Without the reset the next call would
            // book the same outcomes again.
            outcomes.Delivered = [];
            outcomes.Returned = [];
            outcomes.Coins = 0;
            return settled;
        }

        /// <summary>Gives others back what they had reserved for this player, and takes back what the player offered them.</summary>
        internal void CancelAllContracts()
        {
            var players = player.Session.Players;
            // This counts as a decline: the senders' units stay reserved until their own next
            // settlement releases them.
            player.ReceivedContracts.ForEach(contract => players.Known(contract.UserId).State<Outcomes>().Note(contract, accepted: false));
            // The news goes out without a sender. The rows are not deleted here; the schema
            // removes them together with the player.
            player.SentContracts.ForEach(contract => Announce(null, players.Known(contract.PartnerId), contract, Contract.Revoked));
        }

        internal void DropContractsOfLostProducts()
        {
            // Contracts over products that the configuration no longer has end without an outcome
            // or a message to either player.
            player.SentContracts.Concat(player.ReceivedContracts).Where(contract => !contract.Item.IsIn(player.Config)).ToList()
                .ForEach(contract => End(player.Session, contract));
            // Outcomes still waiting are pruned as well, or the next settlement would book units
            // of a lost product. Coins already earned stay.
            player.State<Outcomes>().Delivered.KeepKnown(player.Config.Products);
            player.State<Outcomes>().Returned.KeepKnown(player.Config.Products);
        }
    }

    /// <summary>
    /// The first player must have a guild, since two players without one would otherwise compare as
    /// equal nulls.
    /// </summary>
    private static bool AreGuildMates(Player one, Player other) => one.OwnGuild is { } guild && guild.Id == other.OwnGuild?.Id;

    private static void End(Session session, Contract contract)
    {
        session.Database.Execute("DELETE FROM contracts WHERE id = $1", contract.Id);

        // News of it that is still waiting would bring it back into the receiver's list.
        session.Players.Known(contract.PartnerId)
            .RetractAbout(NotificationType, nameof(ContractBaseNotification.ContractId), contract.Id);
    }

    private static void Announce(Player? from, Player to, Contract contract, string name)
    {
        var notification = new ContractBaseNotification(
            from?.Id, from?.User.UserName, contract.ItemId, contract.Id, contract.Amount, contract.Currency, contract.Price);
        to.Notify(NotificationType, notification with { Name = name }, from);
    }

    /// <summary>
    /// A blocked pair gets no message in the conversation, though Announce has still told the other
    /// player's game.
    /// </summary>
    private static void Write(Player from, Player to, Contract contract, string key)
    {
        if (!from.IsBlockedWith(to))
        {
            from.SendMessage(
                to, key, new() { Contract = new(contract.Id, contract.ItemId, contract.Amount, contract.Currency, contract.Price) });
        }
    }

    /// <summary>
    /// The condition becomes part of the SQL text, so the callers pass fixed text, and the player's
    /// id is bound to its $1. Sorting by number puts the oldest contract first.
    /// </summary>
    private static List<Contract> Read(Player player, string condition) => player.Session.Database.Query(
        $"SELECT id, sender, partner, item, amount, price, created FROM contracts WHERE {condition} ORDER BY number",
        row => new Contract
        {
            Id = row.GetString(0),
            UserId = row.GetString(1),
            PartnerId = row.GetString(2),
            ItemId = row.GetInt32(3),
            Amount = row.GetInt32(4),
            Price = row.GetInt32(5),
            Created = new DateTime(row.GetInt64(6), DateTimeKind.Utc),
        },
        player.Id);

    /// <summary>Answers that the sender's game has not been told of.</summary>
    private sealed class Outcomes : IPlayerState
    {
        public static string Key => "contracts";

        public long Coins { get; set; }
        public Dictionary<int, int> Delivered { get; set; } = [];
        public Dictionary<int, int> Returned { get; set; } = [];

        /// <summary>
        /// Amounts of the same product add up: two accepted contracts over 3 and 4 units leave 7 in
        /// Delivered. A decline adds units to Returned and no coins.
        /// </summary>
        public void Note(Contract contract, bool accepted)
        {
            var units = accepted ? Delivered : Returned;
            units[contract.ItemId] = units.GetValueOrDefault(contract.ItemId) + contract.Amount;
            Coins += accepted ? contract.Total : 0;
        }
    }
}
