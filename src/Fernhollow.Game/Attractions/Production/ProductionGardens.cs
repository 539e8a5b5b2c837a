/*
 * Connects snail production with the gardens, the rewards and the town. ProductionGardens presents
 * the production gardens as yards: it passes on the module's events, answers questions about rows,
 * offers and crops, and on entry fills a single view that is reused for each garden.
 * ProductionGoods describes recipe rewards and production needs, and ProductionDoor places the
 * building in the town. Ownership and machines are read from SubModule_SnailProduction; only the
 * view and the id of the garden last entered are kept here.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>The production gardens, whose machine stands in the bed's place.</summary>
internal sealed class ProductionGardens(SubModule_SnailProduction module) : YardKind
{
    private UISnailProduction? _view;
    /// <summary>
    /// Null until a garden is first entered.
    /// </summary>
    private int? _currentId;

    public override GardenType Type => GardenType.SnailProduction;

    public override SummerrainType? RainType => SummerrainType.SnailProduction;

    public override string NameKey => "GardenSelection_SnailProduction";

    /// <summary>
    /// Counts as known once the player has at least one production; until then Offer returns null
    /// too.
    /// </summary>
    public override bool IsKnown => module.SnailProductionDrops.Count > 0;

    public override int? CurrentId => _currentId;

    public override ProductSelectionType? Stock => ProductSelectionType.SnailProduction;

    public override GardenIcons Icons => new(GardenIconType.SnailProduction, SpriteAtlasName.ProductAtlas, Config.SnailProductions.Values.Select(row => $"Icon_{row.ProductName}"));

    public override ShownStock ShownStock => new(Config.SnailProductionIcon(FieldManager.SelectedSnailProductionId));

    /// <summary>
    /// Gives one of three answers: a text if no end is set, an empty string if the end has been
    /// reached, and null while the machine works. With an end at 12:00, the answer is null at 11:59
    /// and empty from 12:00 on.
    /// </summary>
    public override string? RainHindrance => Machine.End is not { } end ? "snailproduction_not_started".Translate()
        : end <= FernDateTime.UtcNow ? ""
        : null;

    public override bool HasQuestGiver => false;

    /// <summary>
    /// Falls back to a blank machine when no garden has been entered or the garden is not owned, so
    /// that callers need no null check.
    /// </summary>
    private SnailProductionData Machine => module.GetSnailProductionOwnedGardenById(_currentId ?? 0)?.Production ?? new();

    public override void Initialize()
    {
        module.OnBuySnailProductionGarden += RaiseBuy;
        module.OnBuySnailProductionGardenFail += RaiseBuyFail;
        module.OnSummerRain += RaiseRain;
        module.OnSummerRainFail += RaiseRainFail;
    }

    public override List<GardenEntryData> Rows() =>
        module.SnailProductionGardens.ConvertAll(garden => new GardenEntryData(garden.GardenId, Type));

    /// <summary>
    /// A garden without a record gets one here, on first request.
    /// </summary>
    public override VisitedGarden RecordOf(int gardenId) =>
        Gardens.SnailProductionGardenData.GetValueOrDefault(gardenId) ?? Gardens.SetSnailProductionGarden(gardenId);

    /// <summary>
    /// Yields at most one crop, and none for a garden that is not owned or a machine without a
    /// production. A missing end compares as false, so such a crop counts as unfinished.
    /// </summary>
    public override IEnumerable<GardenCrop> Growing(int gardenId) =>
        module.GetSnailProductionOwnedGardenById(gardenId)?.Production is { ProductionId: { } productId } machine
            ? [new(Config.SnailProductionIcon(productId), machine.End <= FernDateTime.UtcNow)]
            : [];

    /// <summary>
    /// Null also when the configuration has no further garden to sell.
    /// </summary>
    public override GardenOffer? Offer() =>
        IsKnown && Config.NextProductionGarden(module.SnailProductionGardens) is { } row
            ? GardenOffer.Of(row.Id, row.SCPrice, row.HCPrice) : null;

    /// <summary>
    /// The module takes the currency before the garden id, unlike this method; both are ints, so
    /// the compiler would not notice a swap.
    /// </summary>
    public override void Buy(int gardenId, int currency, int price) => module.SnailProductionGardenBuy(currency, gardenId, price);

    public override void BuyRain(int currency, int price) =>
        module.SnailProductionSummerRain(_currentId.GetValueOrDefault(), currency, price);

    protected override void Enter(int gardenId)
    {
        _currentId = gardenId;
        ShowYard(_view ??= new UISnailProduction(), () =>
        {
            // Keeps the selected production if the player owns it, else takes the first owned one,
            // or 0 if there is none. If 12 is selected but not owned and the first owned is 7, the
            // selection becomes 7. The view is refreshed last, once the selection and the garden
            // id are set.
            var selected =
                module.GetOwnedSnailProductionDrop(FieldManager.SelectedSnailProductionId) ?? module.SnailProductionDrops.FirstOrDefault();
            FieldManager.ChangeSelectedSnailProductionProduct(selected?.ProductionId ?? 0);
            _view.GardenId = gardenId;
            _view.RefreshView();
        });
    }
}

/// <summary>Productions as rewards, and their records as needs.</summary>
internal sealed class ProductionGoods : IOwner
{
    public void Claim(Owners owners)
    {
        owners.Reward(
            RewardType.SnailProduction,
            new(reward => ConfigManager.Config.SnailProductionIcon(reward.Id))
            {
                Amount = RewardLook.Single,
                Name = _ => "Reward_Recipe".Translate(),
                Hint = _ => "RewardEntry_Tooltip_SnailProduction".Translate(),
                NewsKey = "Reward_NewRecipe",
                IsUnlock = true,
                Frame = RewardFrame.Recipe,
            },
            reward => SubModule_SnailProduction.Instance.AddSnailProductionDrop(reward.Id));
        // The need is measured by the player's record for the production, read anew at each call.
        owners.Need(
            NeededType.Production,
            new("Quest_TargetSnailProduction", need => ConfigManager.Config.SnailProductionIcon(need.Id))
            {
                Name = id => ConfigManager.Config.Products[id].TranslatedName,
            },
            need => SubModule_SnailProduction.Instance.GetSnailProductionHighscore(need.Id));
    }
}

/// <summary>The production house in the town, marked once a machine has finished.</summary>
public sealed class ProductionDoor() : CityDoor<UISnailProductionHouse>(
    new(FeatureType.SnailProductionHouse, "SnailProductionHouse", 6200, 4170))
{
    public override bool HasNews => SubModule_SnailProduction.Instance.IsSnailProductionFinished();
}
