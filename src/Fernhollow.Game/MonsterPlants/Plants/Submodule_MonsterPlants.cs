using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Plants;

/// <summary>The player's monster plants and their gardens, and the roster of singing dwarfs.</summary>
public sealed partial class Submodule_MonsterPlants()
    : ChoirModule<Submodule_MonsterPlants, MonsterGardenData>(ApiCalls_MonsterPlants.Gardens, "Monsterplant")
{
    /// <summary>A plant has had a meal, which is taken from the stock.</summary>
    public event Action<MonsterGardenData>? OnFeedMonsterPlant;
    public event Action<string>? OnFeedMonsterPlantFail;

    /// <summary>The server has confirmed a tent that was paid for with money; raised with its field, which is free by then.</summary>
    public event Action<int>? OnMonsterBlockerPayment;
    public event Action<string>? OnMonsterBlockerPaymentFail;

    public override CropFamily Family => CropFamily.Plants(ConfigManager.Config);

    public void GetOverview()
    {
        Post(ApiCalls_MonsterPlants.HouseOverview, answer => Crops = answer.Plants);
        GetSingingDwarfOverview();
        GetGardenOverview();
    }

    public void FeedMonsterPlant(int amount, int gardenId) => Post(ApiCalls_MonsterPlants.Feed, new(gardenId, amount),
        answer =>
        {
            var meal = amount * ConfigManager.Config.MonsterPlantFeedProductAmount;
            SubModule_Product.Instance.RemoveProductAmount(answer.Plant.ProductId, meal);
            if (Garden(gardenId) is { Plant: not null } garden)
            {
                garden.Plant = answer.Plant;
                OnFeedMonsterPlant?.Invoke(garden);
            }
        },
        error => OnFeedMonsterPlantFail?.Invoke(error));

    /// <summary>Tells of a tent that was paid for with money, and is gone.</summary>
    public void MonsterBlockerPayment(int fieldId, int gardenId, string offerId, string dateString)
    {
        SetBlockerRemoved(fieldId, gardenId);
        Post(ApiCalls_MonsterPlants.BlockerPayment, new(offerId, dateString, gardenId, fieldId),
            _ => OnMonsterBlockerPayment?.Invoke(fieldId), error => OnMonsterBlockerPaymentFail?.Invoke(error));
    }

    /// <summary>Books a tent that has left with the purchase of its offer.</summary>
    public void SetBlockerRemoved(int fieldId, int gardenId) => Garden(gardenId)?.Unblock(fieldId);

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new MonsterPlantsManager(this));

        // The dwarfs sing in the bee gardens too, whose house may be the first that a player opens.
        FeatureManager.WhenAnyUnlocked([FeatureType.MonsterHouse, FeatureType.DwarfHouse, FeatureType.HoneyHouse], GetOverview);
        Initialized = true;
    }
}
