using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Premium;

/// <summary>The calls that open the piggy bank.</summary>
public static class ApiCalls_Piggybank
{
    public static readonly Call<PiggybankRequestData, None> FreeBox = new("api/piggybank/free", "amount");

    public static readonly Call<PiggybankRequestData, PiggybankResponseData> PrepareTransaction =
        new("api/piggybank/prepare/transaction", "amount");
}

/// <summary>The coins in the bank, and whether the box is bought while its bonus runs.</summary>
public sealed record PiggybankRequestData(
    [property: JsonProperty("amount")] int Amount, [property: JsonProperty("discount")] bool Discount);

/// <summary>The store package that pays for the prepared box.</summary>
public sealed record PiggybankResponseData([property: JsonProperty("packagename")] string? PackageName);
