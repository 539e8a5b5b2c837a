using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Model.Attractions;

/// <summary>The calls of the pair game.</summary>
public static class ApiCalls_PairGame
{
    public static readonly Call<None, PairGameOverviewResponseData> Overview = new("api/pairs/overview");
    public static readonly Call<FlipPairRequestData, FlipPairResponseData> Flip = new("api/pairs/flip");
    public static readonly Call<None, BuyTryResponseData> Buy = new("api/pairs/buy");
}

/// <summary>The cards that are matched and the tries that are left on the board of a date.</summary>
public sealed record PairGameOverviewResponseData(int[] Flipped, int TriesLeft, int TriesBought, string Date);

/// <summary>Turns two cards.</summary>
public sealed record FlipPairRequestData(int Field1, int Field2);

/// <summary>The board after a try, and the goods if the pair was the offer's.</summary>
public sealed record FlipPairResponseData(PremiumBuyResponseData[]? Offer, int Tries, int[] Flipped);

/// <summary>The tries that are left after one was bought.</summary>
public sealed record BuyTryResponseData(int Tries);
