using Fernhollow.Model.Core;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Fernhollow.Model.Park;

/// <summary>The calls of the park.</summary>
public static class ApiCalls_Park
{
    public static readonly Call<ParkOverviewRequestData, ParkOverviewResponse> Overview = new("api/park/overview");
    public static readonly Call<ParkViewRequest, Park> Add = new("api/park/add", "ParkId");
    public static readonly Call<ParkViewRequest, Park> View = new("api/park/view", "ParkId");
    public static readonly Call<ParkExtendRequest, ParkExtendResponse> Extend = new("api/park/extend", "ExtensionId");
    public static readonly Call<ParkCollectRequestData, ParkUpgradeResponseData> Collect = new("api/park/collect", "Overflow");
    public static readonly Call<None, ParkUpgradeResponseData> Upgrade = new("api/park/upgrade");
    public static readonly Call<ParkUpdateRequest, ParkUpdateResponse> Update = new("api/park/update", "ParkId") { OmitsNulls = true };
    public static readonly Call<ParkDecorationBuyRequest, ParkInventory> BuyDeco = new("api/park/buydeco", "DecorationId");
    public static readonly Call<ParkSetCellsRequestData, None> SetCells = new("api/park/setcells", "ParkId");
    public static readonly Call<ParkMergeRequestData, ParkMergeResponseData> MergeParts = new("api/park/mergeparts", "DecorationId");
    public static readonly Call<ParkMergeRequestData, ParkMergeResponseData> SellParts = new("api/park/sellparts", "DecorationId");
    public static readonly Call<ParkIncreaseRequestData, ParkIncreaseResponseData> Increase = new("api/park/increaselimit", "Type");
    public static readonly Call<ParkVisitRequestData, ParkVisitResponseData> Visit = new("api/park/visit", "VisitUserId");

    public static readonly Call<ParkVisitCollectRequestData, ParkVisitCollectResponseData> VisitCollect =
        new("api/park/visitcollect", "VisitUserId");

    public static readonly Call<None, ParkVisitCollectResponseData> VisitCollectAll = new("api/park/visitcollectall");

    public static readonly Call<ParkCollectPinRequestData, ParkCollectEventPinResponseData> CollectEventPin =
        new("api/park/contest/collect/pin", "ParkId");

    public static readonly Call<ParkEventCollectRewardRequestData, ParkCollectEventRewardResponseData> CollectEventReward =
        new("api/park/contest/collect/reward", "Points");
}

/// <summary>Asks for what the player owns of the park.</summary>
public sealed record ParkOverviewRequestData(bool NewSystem);

/// <summary>What the player owns; the well is absent while the park is locked.</summary>
/// <param name="Popuplarity">That of all parks together, by which the game knows when the well is full. The wire spells it so.</param>
public sealed record ParkOverviewResponse(
    List<int>? Parks, ParkWishingWell? WishingWell, float? Popuplarity, ParkInventory? Inventory, List<ParkContests>? Contests);

/// <summary>Names a park, to see or to buy.</summary>
public sealed record ParkViewRequest(int ParkId);

/// <summary>Buys an extension for one of its two prices.</summary>
public sealed record ParkExtendRequest(int ExtensionId, int CurrencyId);

/// <summary>All the extensions that a park has now.</summary>
public sealed record ParkExtendResponse(int ParkConfigId, List<int> ParkExtensions);

/// <summary>Empties the wishing well.</summary>
public sealed record ParkCollectRequestData(bool Overflow);

/// <summary>The well after it was emptied or enlarged, and the coins that it paid.</summary>
public sealed record ParkUpgradeResponseData(ParkWishingWell WishingWell, int? CollectAmount = null);

/// <summary>What can happen to a decoration.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum ParkUpdateType { remove, place, move }

/// <summary>A change to one decoration, with where it stands afterwards. The id is empty until the server has given one.</summary>
public sealed record ParkAction(ParkUpdateType Action, string? Id, int X, int Y, int Decoration, bool IsMirrored);

/// <summary>Changes to a park's decorations, by the time at which they were made.</summary>
public sealed record ParkUpdateRequest(int ParkId, Dictionary<DateTime, ParkAction> Actions, bool ContestDecorations);

/// <summary>The decorations that were placed or moved, with their ids, and all that follows from the park's popularity.</summary>
public sealed record ParkUpdateResponse(
    int ParkId, List<ParkDecoration>? Decorations, List<ParkDecoration>? ContestDecorations,
    float? ParkPopularity, float? TotalPopularity, ParkWishingWell WishingWell);

/// <summary>Buys pieces of a decoration, path or ground.</summary>
public sealed record ParkDecorationBuyRequest(
    int DecorationId, [property: JsonConverter(typeof(StringEnumConverter))] ParkDecorationType Type, int Amount);

/// <summary>Cells as they are to be from now on.</summary>
public sealed record ParkSetCellsRequestData(int ParkId, List<ParkCell> Cells);

/// <summary>Makes whole pieces out of parts, or sells parts.</summary>
/// <param name="AllowCurrency">Whether tickets may stand in for missing parts.</param>
public sealed record ParkMergeRequestData(
    int DecorationId, [property: JsonConverter(typeof(StringEnumConverter))] ParkDecorationType Type, int Amount, bool AllowCurrency);

/// <summary>The inventory after parts were merged or sold.</summary>
public sealed record ParkMergeResponseData(ParkInventory Inventory);

/// <summary>Buys the next step of a buy limit for one of its two prices.</summary>
public sealed record ParkIncreaseRequestData(
    int DecorationId, [property: JsonConverter(typeof(StringEnumConverter))] ParkDecorationType Type, int CurrencyId);

/// <summary>How far the limit is raised in all, and by which step last.</summary>
public sealed record ParkIncreaseResponseData(int NewLimit, int LimitConfigId);

/// <summary>Asks to see a friend's park.</summary>
public sealed record ParkVisitRequestData(string VisitUserId);

/// <summary>A friend's park, and whether its rainbow coins are still there today.</summary>
public sealed record ParkVisitResponseData(Park Park, string? UserName, bool CanCollect)
{
    public int WishingWellLevel { get; init; } = 1;
}

/// <summary>The rainbow coins picked up in a friend's park.</summary>
public sealed record ParkVisitCollectRequestData(string VisitUserId, int Amount);

/// <summary>What a visit, or a round of all friends, paid.</summary>
public sealed record ParkVisitCollectResponseData(int AmountCollected, int Currency);
