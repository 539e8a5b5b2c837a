using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Garden;

/// <summary>The calls of the normal gardens.</summary>
public static class ApiCalls_Garden
{
    public static readonly Call<GardenIdData, Garden> GardenLoad = new("api/garden/load", "gardenId");
    public static readonly Call<None, GardenListData> GardenAll = new("api/garden/all");
    public static readonly Call<GardenBuyData, None> GardenBuy = new("api/garden/buy", GardenId);
    public static readonly Call<GardenSummerstormRequestData, None> GardenSummerStorm = new("api/garden/summerstorm", GardenId);
    public static readonly Call<None, None> GardenSummerStormUpgrade = new("api/garden/summerstorm/upgrade");
    public static readonly Call<GardenRemoveRequestData, RemovalChargeData> GardenRemove = new("api/garden/remove", GardenId);
    public static readonly Call<PlaceBoostFieldRequestData, Garden> PlaceBoosterField = new("api/garden/place/boostfield", GardenId);
    public static readonly Call<None, None> MinigameCollect = new("api/minigame/collect");

    public static readonly Call<FieldBulkData, GardenApplyResponseData> GardenApply =
        new("api/garden/apply", GardenId) { IsReport = true, OmitsNulls = true };

    // The blank is part of the path.
    public static readonly Call<CompleteRequestData, RemovalChargeData> GardenComplete = new("api/garden/complete ", GardenId);

    private const string GardenId = nameof(GardenId);
}

/// <summary>Names the garden to load.</summary>
public sealed record GardenIdData([property: JsonProperty("gardenId")] int GardenId);

/// <summary>Buys a garden with one of its two currencies.</summary>
public sealed record GardenBuyData(int GardenId, int CurrencyId);

/// <summary>Finishes the removal of a field's blocker at once.</summary>
public sealed record CompleteRequestData(int FieldId, int GardenId);

/// <summary>Clears all blockers of a garden.</summary>
public sealed record GardenRemoveRequestData(int GardenId);

/// <summary>The premium currency that a skip or a clearing took; it falls with time, so only the server knows it exactly.</summary>
public sealed record RemovalChargeData(int Price);

/// <summary>Buys a summer storm.</summary>
public sealed record GardenSummerstormRequestData(int GardenId, int Currency);

/// <summary>Spends boost fields.</summary>
public sealed record PlaceBoostFieldRequestData(int GardenId, int[] FieldIds);

/// <summary>A player's gardens, the ends of their protections by event id, and today's paid storms by currency.</summary>
public sealed record GardenListData(
    [property: JsonProperty("gardens")] List<Garden>? Gardens,
    [property: JsonProperty("protections")] Dictionary<string, DateTime>? Protections,
    [property: JsonProperty("usedSummerstorms")] Dictionary<int, int>? UsedSummerstorms);
