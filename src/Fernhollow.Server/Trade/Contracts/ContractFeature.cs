/*
 * Connects the game's contract calls to ContractBook, which holds the rules, and the contracts
 * table to the server's upkeep. List is where a player's waiting outcomes are booked: it settles
 * them first and then adds the public faces of both sides. Add and Confirm check the request
 * before they pass it on. The other overrides tidy, shift or cancel stored contracts when products
 * vanish, the clock is set back or a player is deleted.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Trade.Contracts;

/// <summary>The calls about contracts.</summary>
internal sealed class ContractFeature : ServerFeature
{
    private const int MostUnreadRevocations = 10;

    public override History History => new("contracts", ContractBook.Schema);

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Contract.GetContracts, List);
        routes.Map(ApiCalls_Contract.AddContract, Add);
        routes.Map(ApiCalls_Contract.ConfirmContract, Confirm);
        routes.Map(
            ApiCalls_Contract.RevokeContract,
            (player, request) => new ContractRevokeResponseData(request.ContractId, player.RevokeContract(request.ContractId)));
    }

    public override void Repair(Player player) => player.DropContractsOfLostProducts();

    public override void OnClockSetBack(Session session, TimeSpan by) => StoredDates.MoveBack(session, "contracts", "created", by);

    public override void OnPlayerDeleting(Player player) => player.CancelAllContracts();

    // Every load waits for this answer, so it needs no feature.
    private static ContractData List(Player player)
    {
        // Settling empties the outcomes, so a second listing right afterwards reports no further
        // products or coins.
        var settled = player.SettleContracts();
        var players = player.Session.Players;
        return settled with
        {
            Contracts = settled.Contracts.ConvertAll(contract => contract with
            {
                UserData = players.Known(contract.UserId).PublicFace,
                PartnerData = players.Known(contract.PartnerId).PublicFace,
            }),
        };
    }

    // Whoever sends contracts and takes them back all day would bury the other in news of it.
    private static ContractIdData Add(Player player, ContractAddData request)
    {
        // Counts the revocations by this player that the partner has not read: with nine another
        // contract may go out, with ten it is refused. The limit holds back new contracts and not
        // revocations, so reserved goods can still be taken back.
        var unread = player.Session.Players.Known(request.PartnerId).UnreadNotesOf(player, ConversationContractAttachment.Revoked);
        Refuse.If(unread >= MostUnreadRevocations, "messages_unread");
        return new(player.SendContract(request));
    }

    private static ContractIdData Confirm(Player player, ContractConfirmData request)
    {
        // Without this check an unknown state would count as a decline below.
        Refuse.Unless(request.State is ContractConfirmData.Accept or ContractConfirmData.Decline, Errors.InvalidRequest);
        player.AnswerContract(request.ContractId, request.State == ContractConfirmData.Accept);
        return new(request.ContractId);
    }
}
