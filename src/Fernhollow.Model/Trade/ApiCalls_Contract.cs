using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Trade;

/// <summary>The calls about contracts: private sales between two players.</summary>
public static class ApiCalls_Contract
{
    private const string Signed = nameof(ContractIdData.ContractId);

    public static readonly Call<None, ContractData> GetContracts = new("api/contract/get");
    public static readonly Call<ContractAddData, ContractIdData> AddContract = new("api/contract/add", nameof(ContractAddData.PartnerId));
    public static readonly Call<ContractConfirmData, ContractIdData> ConfirmContract = new("api/contract/confirm", Signed);
    public static readonly Call<ContractIdData, ContractRevokeResponseData> RevokeContract = new("api/contract/revoke", Signed);
}

/// <summary>An open contract, with the price of one unit. The user is its sender, the partner its receiver.</summary>
public sealed record Contract
{
    /// <summary>The names of the notifications.</summary>
    public const string New = "new_contract", Revoked = "contract_revoked", PendingEarnings = "contract_pending_earnings",
        Declined = "contract_declined";

    public int ItemId { get; init; }
    public string PartnerId { get; init; } = "";
    public string UserId { get; init; } = "";
    public int Amount { get; init; }
    public DateTime Created { get; init; }
    public string Id { get; init; } = "";
    public int Price { get; init; }
    public int Currency { get; init; } = CurrencyIds.Money;
    public UserData UserData { get; init; } = new();
    public UserData PartnerData { get; init; } = new();

    [JsonIgnore]
    public long Total => (long)Price * Amount;

    [JsonIgnore]
    public MarketItem Item => MarketItem.Product(ItemId);
}

/// <summary>A new contract.</summary>
public sealed record ContractAddData(string PartnerId, int Amount, int Price, int ItemId, int Currency = CurrencyIds.Money);

/// <summary>Answers a received contract.</summary>
public sealed record ContractConfirmData(string State, string ContractId)
{
    public const string Accept = "accept", Decline = "decline";
}

/// <summary>Names a contract.</summary>
public sealed record ContractIdData(string ContractId);

/// <summary>The revoked contract and its units.</summary>
public sealed record ContractRevokeResponseData(string ContractId, int Amount);

/// <summary>A player's open contracts and, once, how their sent ones have ended since the last such list.</summary>
/// <param name="Count">The slots in use.</param>
public sealed record ContractData(List<Contract> Contracts, int Count, int MaxContracts)
{
    /// <summary>Reserved units that were delivered.</summary>
    public Dictionary<int, int> ProductsToUnlock { get; init; } = [];

    public Dictionary<int, long> EarnedCurrencies { get; init; } = [];

    /// <summary>Reserved units that come back.</summary>
    public Dictionary<int, int> ProductsToReturn { get; init; } = [];
}
