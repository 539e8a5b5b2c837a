/*
 * Brings decorations, parts, extensions and rangers into a player's park, by request or as
 * rewards. The four routes begin with Find, which pairs the config's decoration with the player's
 * inventory item, and then check the request before they take payment or parts. Buying and merging
 * raise the stored amount, while selling turns parts into decoration tickets. The reward handlers
 * registered in Claim skip prices and limits.
 */
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Server.Park;

/// <summary>How decorations come into the inventory: bought within their limits, made from parts, or given.</summary>
internal sealed class DecorationShopFeature : ServerFeature, IOwner
{
    /// <summary>
    /// Caps a single request, apart from any limit on the decoration itself.
    /// </summary>
    private const int MostInOnePurchase = 999;
    private const string NotEnoughParts = "park_not_enough_parts";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Park.BuyDeco, Buy);
        routes.Map(ApiCalls_Park.Increase, IncreaseLimit);
        routes.Map(ApiCalls_Park.MergeParts, Merge);
        routes.Map(ApiCalls_Park.SellParts, Sell);
    }

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.DecorationPart, AddParts, config => config.ParkDecoration.Keys);
        owners.Reward(RewardType.ContestDecoration, AddContestDecoration, config => config.ParkContestDecoration.Keys);
        owners.Reward(RewardType.ParkExtension, AddExtension, config => config.ParkExtension.Keys);
        owners.Reward(RewardType.ParkRanger, AddRanger);
    }

    private static ParkInventory Buy(Player player, ParkDecorationBuyRequest request)
    {
        var (decoration, item) = Find(player, request.Type, request.DecorationId);
        Refuse.Unless(request.Amount is > 0 and <= MostInOnePurchase, Errors.InvalidAmount);
        Refuse.If(player.User.Level < decoration.UnlockLevel, Errors.LevelTooLow);

        Refuse.If(request.Type == ParkDecorationType.contestdecoration && !IsOnSaleInContest(player, decoration), Errors.NotAvailable);
        // A limit of 0 means none, since the pattern only matches above 0. With a limit of 10 and
        // 8 bought, 2 more pass and 3 are refused. AmountBought rises only here, so decorations
        // merged from parts do not use up the limit.
        Refuse.If(decoration.BuyLimit(item) is > 0 and var limit && item.AmountBought + request.Amount > limit, "park_limit_reached");
        // The cast comes before the multiplication, so a high price times 999 cannot overflow an
        // int.
        player.Wallet.Pay(decoration.Currency, (long)decoration.Amount * request.Amount);
        item.AmountBought += request.Amount;
        item.AmountStored += request.Amount;
        return player.Parks.Inventory;
    }

    /// <summary>
    /// Internal users may buy at any time; others need access to contests and the decoration's own
    /// contest to be the active one.
    /// </summary>
    private static bool IsOnSaleInContest(Player player, DataParkDecoration decoration) => player.User.IsInternal
        || (player.MayUse(FeatureType.ParkContests) && player.Config.ActiveContest(player.Now)?.Id == decoration.ContestId);

    private static ParkIncreaseResponseData IncreaseLimit(Player player, ParkIncreaseRequestData request)
    {
        var (decoration, item) = Find(player, request.Type, request.DecorationId);
        // A BasicMaxShopAmount of 0 leaves no limit to raise.
        Refuse.If(decoration.BasicMaxShopAmount == 0 || request.Type == ParkDecorationType.contestdecoration, Errors.NotAvailable);
        var step = player.Config.NextLimitStep(item) ?? throw new Refusal(Errors.MaxLevelReached);
        // The price is worked out before Pay runs, so a currency the step has no price in is
        // refused with nothing taken.
        player.Wallet.Pay(request.CurrencyId, step.PriceIn(request.CurrencyId) ?? throw new Refusal(Errors.InvalidRequest));
        (item.LimitIncrease, item.LimitIncreaseConfigId) = (item.LimitIncrease + step.IncreaseAmount, step.Id);
        return new ParkIncreaseResponseData(item.LimitIncrease, step.Id);
    }

    /// <summary>
    /// Makes one decoration from parts. With AllowCurrency a single part is enough, and tickets pay
    /// the CompletionPrice for the parts held. If 10 are needed, a player with 7 is refused without
    /// AllowCurrency and gives up all 7 with it; a player with 12 gives 10 and keeps 2.
    /// </summary>
    private static ParkMergeResponseData Merge(Player player, ParkMergeRequestData request)
    {
        var (decoration, item) = Find(player, request.Type, request.DecorationId);
        var (inventory, needed) = (player.Parks.Inventory, player.Config.DecorationPartAmount);
        var held = inventory.GetPartAmount(decoration.Id, request.Type);
        Refuse.Unless(request.Amount == 1, Errors.InvalidAmount);
        Refuse.If(held < (request.AllowCurrency ? 1 : needed), NotEnoughParts);
        player.Wallet.Pay(CurrencyIds.DecorationTickets, player.Config.CompletionPrice(decoration, held));
        inventory.AddParts(decoration.Id, request.Type, -Math.Min(held, needed));
        item.AmountStored++;
        return new ParkMergeResponseData(inventory);
    }

    private static ParkMergeResponseData Sell(Player player, ParkMergeRequestData request)
    {
        var decoration = Find(player, request.Type, request.DecorationId).Decoration;
        var inventory = player.Parks.Inventory;
        // A negative amount would pass the check on parts held and then add parts instead of
        // taking them.
        Refuse.If(request.Amount < 1, Errors.InvalidAmount);
        Refuse.If(request.Amount > inventory.GetPartAmount(decoration.Id, request.Type), NotEnoughParts);
        inventory.AddParts(decoration.Id, request.Type, -request.Amount);
        player.Wallet.Add(CurrencyIds.DecorationTickets, (long)decoration.MetaCurrencyAmountScrap * request.Amount);
        return new ParkMergeResponseData(inventory);
    }

    /// <summary>
    /// The RequireParks call here serves all four routes, which afterwards read player.Parks
    /// directly.
    /// </summary>
    private static (DataParkDecoration Decoration, ParkInventoryItem Item) Find(Player player, ParkDecorationType type, int id) =>
        (player.Config.OrderedDecorations.Known(type).Known(id), player.RequireParks().Inventory.GetItem(id, type));

    // The shop's parts name no kind.
    private static void AddParts(Player player, RewardItem reward) => player.Parks.Inventory.AddParts(
        reward.Id, reward.DecorationType == ParkDecorationType.none ? ParkDecorationType.decoration : reward.DecorationType, reward.Amount);

    private static void AddContestDecoration(Player player, RewardItem reward) =>
        player.Parks.Inventory.AddContestDecoration(reward.Id, reward.Amount);

    /// <summary>
    /// An extension is owned once, so a second reward of the same id changes nothing.
    /// </summary>
    private static void AddExtension(Player player, RewardItem reward)
    {
        if (!player.Parks.State.Extensions.Contains(reward.Id))
        {
            player.Parks.State.Extensions.Add(reward.Id);
        }
    }

    private static void AddRanger(Player player, RewardItem reward)
    {
        // The level rises only for a player who has earned the park; a ranger who has no level yet
        // counts as 0.
        if (player.HasEarned(FeatureType.Park))
        {
            player.Parks.Well.ParkRangerLevel = (player.Parks.Well.ParkRangerLevel ?? 0) + reward.Amount;
        }
    }
}
