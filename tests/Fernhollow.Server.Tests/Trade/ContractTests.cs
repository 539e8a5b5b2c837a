/*
 * Checks the rules for contracts between two befriended players, run through protocol calls
 * against a test server. The constructor makes Ada and Bob friends, and the tests start from the
 * shared terms in Ten and vary them. Goods are reserved when a contract is sent, and they come
 * back through a decline, a revocation or the partner's deletion, which the tests confirm from
 * Ada's Book after her contract list has been fetched.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Trade;
using static Fernhollow.Model.Trade.ApiCalls_Contract;
using static Fernhollow.Server.Tests.Trade.Traders;

namespace Fernhollow.Server.Tests.Trade;

public sealed class ContractTests : IDisposable
{
    /// <summary>
    /// Coins taken for sending one contract worth 170. The balances below show that neither a
    /// decline nor a revocation gives it back.
    /// </summary>
    private const int Fee = 8;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada, _bob;

    public ContractTests()
    {
        _ada = _test.NewTrader("Ada");
        _bob = _test.NewTrader("Bob", _ada);
    }

    /// <summary>
    /// Built anew on each use because it needs Bob's id, which exists only after the constructor
    /// has run. The terms are worth 10 * 17 = 170 coins.
    /// </summary>
    private ContractAddData Ten => new(_bob.Id, 10, Price, Tomato);

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_bad_contract_or_answer_is_refused_with_its_key()
    {
        var stranger = _test.NewTrader("Cleo");
        (ContractAddData Terms, string Error)[] cases =
        [
            (Ten with { PartnerId = stranger.Id }, "contract_stranger"),
            (Ten with { PartnerId = _ada.Id }, "invalid_request"),
            (Ten with { Currency = CurrencyIds.Premium }, "invalid_request"),
            (Ten with { Price = 1 }, "invalid_price"),
            (Ten with { Amount = 0 }, "invalid_amount"),
        ];
        Assert.All(cases, bad => Assert.Equal(bad.Error, _ada.Refused(AddContract, bad.Terms)));

        // Five contracts of 10 use up all 50 tomatoes, so the sixth also shows that the count
        // limit is reported ahead of the missing stock. ToList makes all five calls run before the
        // first id is taken.
        var id = Enumerable.Range(0, 5).Select(_ => _ada.Call(AddContract, Ten).ContractId).ToList()[0];
        Assert.Equal("max_contract_count_reached", _ada.Refused(AddContract, Ten));
        // The sender cannot accept, an outsider cannot accept and the receiver cannot revoke; each
        // gets the same key as for an unknown id.
        Assert.Equal("contract_not_found", _ada.Refused(ConfirmContract, new("accept", id)));
        Assert.Equal("contract_not_found", stranger.Refused(ConfirmContract, new("accept", id)));
        Assert.Equal("contract_not_found", _bob.Refused(RevokeContract, new(id)));

        // 169 coins, one short of what accepting costs.
        _bob.Arrange(player => player.User.Money[CurrencyIds.Money] = (10 * Price) - 1);
        Assert.Equal("not_enough_money", _bob.Refused(ConfirmContract, new("accept", id)));
    }

    [Fact]
    public void A_block_stops_new_contracts_and_leaves_open_ones_to_be_declined_or_revoked()
    {
        var (id, other) = (_ada.Call(AddContract, Ten).ContractId, _ada.Call(AddContract, Ten).ContractId);
        _bob.Call(ApiCalls_Relationship.RelationshipsBlock, new(_ada.Id));

        Assert.Equal("user_blocked", _ada.Refused(AddContract, Ten));
        Assert.Equal("user_blocked", _bob.Refused(ConfirmContract, new("accept", id)));
        _bob.Call(ConfirmContract, new("decline", id));
        _ada.Call(RevokeContract, new(other));

        // Bob hears of the contract Ada took back, not of the one he declined himself.
        Assert.Equal(other, Assert.Single(_bob.Poll<ContractBaseNotification>("contract")).ContractId);
        // Fetching the list hands over the declined goods, so a second fetch has nothing left to
        // return.
        Assert.Equal(10, _ada.Call(GetContracts).ProductsToReturn[Tomato]);
        Assert.Empty(_ada.Call(GetContracts).ProductsToReturn);
        Assert.Equal((Coins - (2 * Fee), Units, 0), _ada.Book);
    }

    [Fact, Untold]
    public void Contracts_sent_and_taken_back_push_no_talk_out_of_a_conversation()
    {
        _ada.Call(ApiCalls_Conversation.ConversationSend, new([new(_bob.Id, "Tea at four?", "", [])]));
        for (var contract = 0; contract < 110; contract++)
        {
            // Without these readings AddContract would be refused midway. The last one comes at
            // contract 100, so ten contracts are unread when the loop ends.
            if (contract % 10 == 0)
            {
                _bob.Call(ApiCalls_Conversation.ConversationRead, new(_ada.Id));
            }

            _ada.Call(RevokeContract, new(_ada.Call(AddContract, Ten with { Amount = 1 }).ContractId));
        }

        Assert.Equal("messages_unread", _ada.Refused(AddContract, Ten));

        // Messages come newest first: the last entry is the opening line, still there after 110
        // contracts, and the first is the latest revocation.
        var messages = _bob.Call(ApiCalls_Conversation.ConversationLoad, new(_ada.Id)).Messages;
        Assert.Equal(("Tea at four?", ConversationContractAttachment.Revoked), (messages[^1].Text, messages[0].Text));
    }

    [Fact]
    public void A_deleted_account_returns_what_was_reserved_for_it_and_revokes_what_it_offered()
    {
        _ada.Call(AddContract, Ten);
        var his = _bob.Call(AddContract, Ten with { PartnerId = _ada.Id }).ContractId;
        _bob.Arrange(player => player.Session.Players.Delete(player));

        // The news concerns Bob's own offer, and its partner name is null because his account no
        // longer exists.
        var news = Assert.Single(_ada.Poll<ContractBaseNotification>("contract"));
        Assert.Equal(("contract_revoked", his, null), (news.Name, news.ContractId, news.PartnerName));
        Assert.Empty(_ada.Call(GetContracts).Contracts);
        Assert.Equal((Coins - Fee, Units, 0), _ada.Book);
    }
}
