/*
 * Keeps the player's open contracts, sent and received together, and makes the calls that fetch,
 * add, answer and revoke them. When a call succeeds, its handler first brings the local list,
 * purse and stock into line and then raises the event that other code listens to. The whole list
 * is fetched once the save has loaded. Later notifications add or remove a received contract
 * locally, or fetch the list again when a partner's answer has to be settled. Each fetch replaces
 * the list, so contracts are looked up and removed by id.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Contracts;

/// <summary>The lists of contracts.</summary>
public enum ContractType { All, Received, Sent }

/// <summary>The calls about contracts, and those that are open. A contract is open exactly while it is listed.</summary>
public sealed class SubModule_Contract : SubModule<SubModule_Contract>
{
    private List<Contract> _contracts = [];

    /// <summary>A list has arrived or changed; there is none if the request failed.</summary>
    public event Action<List<Contract>?, ContractType>? OnGetContracts;

    public event Action<Contract>? OnAdd;
    public event Action<string>? OnAddFail;
    public event Action<Contract>? OnConfirm;
    public event Action? OnDecline;
    public event Action<string>? OnConfirmFail;
    public event Action<Contract>? OnRevoke;
    public event Action<string>? OnRevokeFail;

    /// <summary>The slots in use: received contracts take none.</summary>
    public int ActualContractCount => ListOf(ContractType.Sent).Count;

    /// <summary>
    /// Zero until the first list arrives with the real limit, so HasFreeSlot depends on that fetch.
    /// </summary>
    public int MaxContracts { get; private set; }

    public bool HasFreeSlot => ActualContractCount < MaxContracts;

    public static int CalculateFee(long price) => TradeRules.Fee(price, ConfigManager.Config.ContractFee);

    /// <summary>
    /// Returns a new list each time, so changing it does not touch the open contracts, though the
    /// Contract objects in it are shared.
    /// </summary>
    public List<Contract> ListOf(ContractType type) => _contracts.FindAll(contract => type switch
    {
        ContractType.Sent => contract.UserId == User.Id,
        ContractType.Received => contract.PartnerId == User.Id,
        _ => true,
    });

    public Contract? GetContract(string contractId) => _contracts.Find(contract => contract.Id == contractId);

    public void IncreaseMaxContracts(int amount)
    {
        User.Upgrade(AccountUpgrades.ContractsUpgrade, amount);
        // Raised locally so that the slots can be used at once; the next fetched list overwrites
        // the number.
        MaxContracts += amount;
    }

    /// <summary>
    /// The type only picks what the event hands out, as the request covers all contracts. On
    /// failure the event carries null and All, whatever type was asked for, so listeners must
    /// handle both.
    /// </summary>
    public void GetContracts(ContractType type) =>
        Post(ApiCalls_Contract.GetContracts, answer => HandleList(answer, type), _ => OnGetContracts?.Invoke(null, ContractType.All));

    public void AddContract(ContractAddData terms, string partnerUserName)
    {
        // The cast comes before the multiplication: 100,000 units at 50,000 make 5,000,000,000,
        // which an int cannot hold. HandleAdd uses this same fee, so the sum charged is the sum
        // that was checked.
        var fee = CalculateFee((long)terms.Amount * terms.Price);
        // The first obstacle found is reported and nothing is sent. A currency missing from the
        // purse counts as zero, and the sender needs only the fee, not the contract's total.
        var obstacle = Backend.IsPending(ApiCalls_Contract.AddContract) ? "already_pending"
            : !HasFreeSlot ? "max_contract_count_reached"
            : User.Money.GetValueOrDefault(terms.Currency) < fee ? "not_enough_money"
            : null;
        if (obstacle is null)
        {
            Post(ApiCalls_Contract.AddContract, terms, HandleAdd, error => OnAddFail?.Invoke(error));
        }
        else
        {
            OnAddFail?.Invoke(obstacle);
        }

        void HandleAdd(ContractIdData answer)
        {
            // The answer brings only the id, so the rest is put together from the terms that were
            // sent and the local clock.
            var contract = Draft(answer.ContractId, terms, (User.Id, User.UserName), partnerUserName, FernDateTime.UtcNow);
            Backend.SubModulePlayer.RemoveCurrency(contract.Currency, fee);
            _contracts.Add(contract);
            // The goods stay the sender's but are locked while the contract is open; HandleRevoke
            // releases them again.
            contract.Item.Lock(contract.Amount);
            OnAdd?.Invoke(contract);
        }
    }

    public void ConfirmContract(Contract contract, bool accept) => Post(
        ApiCalls_Contract.ConfirmContract,
        new(accept ? ContractConfirmData.Accept : ContractConfirmData.Decline, contract.Id),
        _ => HandleConfirm(contract, accept),
        error => OnConfirmFail?.Invoke(error));

    public void RevokeContract(Contract contract) =>
        Post(ApiCalls_Contract.RevokeContract, new(contract.Id), _ => HandleRevoke(contract), error => OnRevokeFail?.Invoke(error));

    protected override void OnRegister()
    {
        Backend.OnSaveLoaded += () => GetContracts(ContractType.All);
        SubModule_Notification.Instance.OnContractNotification += HandleNotification;
    }

    private static Contract Draft(string id, ContractAddData terms, (string Id, string Name) sender, string partner, DateTime created) =>
        new()
        {
            Id = id,
            UserId = sender.Id,
            UserData = new() { UserName = sender.Name },
            PartnerId = terms.PartnerId,
            PartnerData = new() { UserName = partner },
            ItemId = terms.ItemId,
            Amount = terms.Amount,
            Price = terms.Price,
            Currency = terms.Currency,
            Created = created,
        };

    /// <summary>
    /// Tells whether anything was removed, which HandleNotification uses to decide if listeners
    /// need a new list.
    /// </summary>
    private bool RemoveContract(string? contractId) => _contracts.RemoveAll(contract => contract.Id == contractId) > 0;

    private void HandleList(ContractData answer, ContractType type)
    {
        (_contracts, MaxContracts) = (answer.Contracts, answer.MaxContracts);
        var stock = SubModule_Product.Instance;
        // The list also brings the results of contracts that partners have answered. Earnings go
        // to the purse, units to unlock are released without raising the stock, and units to
        // return are released and added back. All this is booked before the event, so listeners
        // see the new state.
        answer.EarnedCurrencies.ToList().ForEach(paid => Backend.SubModulePlayer.AddCurrency(paid.Key, paid.Value));
        answer.ProductsToUnlock.ToList().ForEach(units => stock.UnlockProductAmount(units.Key, units.Value, increaseAmount: false));
        answer.ProductsToReturn.ToList().ForEach(units => stock.UnlockProductAmount(units.Key, units.Value, increaseAmount: true));
        OnGetContracts?.Invoke(ListOf(type), type);
        Initialized = true;
    }

    /// <summary>
    /// Declining only takes the contract off the list. Accepting also charges the receiver the full
    /// total and puts the goods into stock, before OnConfirm is raised.
    /// </summary>
    private void HandleConfirm(Contract contract, bool accepted)
    {
        RemoveContract(contract.Id);
        if (!accepted)
        {
            OnDecline?.Invoke();
            return;
        }

        Backend.SubModulePlayer.RemoveCurrency(contract.Currency, contract.Total);
        contract.Item.AddToStock(contract.Amount);
        OnConfirm?.Invoke(contract);
    }

    private void HandleRevoke(Contract contract)
    {
        // The lock from HandleAdd is undone and the units become available to the sender again;
        // this handler does not touch the purse, so it refunds no fee.
        contract.Item.Unlock(contract.Amount, comesBack: true);
        RemoveContract(contract.Id);
        OnRevoke?.Invoke(contract);
    }

    // The partner's message tells of it too, and the purse must not contradict that.
    private void FetchOutcomes()
    {
        // Several messages may arrive close together; while a fetch is pending, further ones start
        // no second request.
        if (!Backend.IsPending(ApiCalls_Contract.GetContracts))
        {
            GetContracts(ContractType.Sent);
        }
    }

    /// <summary>
    /// Listeners are told only if the received list changed here. A new contract that is already
    /// listed fails the first test, is neither an outcome nor a revocation, and so ends at the last
    /// return.
    /// </summary>
    private void HandleNotification(ContractBaseNotification news)
    {
        SubModule_Notification.Instance.AddNotificationToBatch(news.Id);
        if (news is { Name: Contract.New, ContractId: { } id } && GetContract(id) is null)
        {
            // The terms are written from the sender's side: this player is the partner, and the
            // partner named in the message becomes the sender. That is what makes ListOf count the
            // contract as received.
            var terms = new ContractAddData(User.Id, news.Amount, news.Price, news.ItemId, news.Currency);
            _contracts.Add(Draft(id, terms, (news.PartnerId ?? "", news.PartnerName ?? ""), User.UserName, news.Created));
        }
        else if (news.Name is Contract.PendingEarnings or Contract.Declined)
        {
            FetchOutcomes();
            // The event below is skipped because the fetch raises its own when the list arrives.
            return;
        }
        else if (news.Name != Contract.Revoked || !RemoveContract(news.ContractId))
        {
            return;
        }

        OnGetContracts?.Invoke(ListOf(ContractType.Received), ContractType.Received);
    }
}
