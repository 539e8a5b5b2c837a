using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Core.Player;

/// <summary>Books experience and levels, and has each reward and need booked by the feature that keeps it.</summary>
/// <remarks>Plain prices and gains don't pass here: <see cref="SubModule_Player"/> books currencies, <c>SubModule_Product</c> goods.</remarks>
public sealed partial class PlayerManager : SaveLoadManager<PlayerManager>
{
    private const int StartingGrant = 1;

    /// <summary>Raised once for every level gained.</summary>
    public event Action? OnLevelUp;

    private static User User => GameManager.User;

    private static FernConfigData Config => ConfigManager.Instance.FernConfigData;

    private static SubModule_Player Account => GameManager.SaveModule.SubModulePlayer;

    /// <summary>Adds experience and raises at most one level; what is left over counts at the next call.</summary>
    /// <param name="startPosition">Where in the world the icon starts to fly, with <paramref name="showParticles"/>.</param>
    public void AddXp(int amount, Vector2 startPosition = default, bool showParticles = false, bool bonusXp = false)
    {
        var wasAtLastLevel = User.IsAtLastLevel(Config);
        if (User.AddExperience(amount, Config) is { } completed)
        {
            HandleLevelUp(completed);
        }

        if (wasAtLastLevel)
        {
            return;
        }

        if (showParticles)
        {
            var hud = MainUI.Instance;
            var icon = Art.Get(bonusXp ? "MainElementsAtlas/icon_bonusxp" : "MainElementsAtlas/icon_9002");
            SpawnFlyingIconsService.Instance.SpawnProducts(
                1, icon, startPosition, hud.LevelText.WorldCenter, hud.OnXpReached, spawnParticle: true);
        }
        else
        {
            MainUI.Instance.RefreshMoneyLevelUi();
        }
    }

    public void AddRewards(IEnumerable<RewardData> rewards)
    {
        foreach (var reward in rewards)
        {
            AddReward(reward);
        }
    }

    /// <summary>Whether the storage has room for a reward; only products need any.</summary>
    public bool CanCollectReward(RewardData reward) =>
        reward.RewardType != RewardType.Product
        || (User.Products.TryGetValue(reward.RewardId, out var item)
            && Config.OrderedStorage[reward.RewardId].TryGetValue(item.Level, out var storage)
            && storage.Capacity >= item.TotalAmount + reward.RewardAmount);

    public bool CanCollectRewards(IEnumerable<RewardData> rewards) => rewards.All(CanCollectReward);

    /// <summary>Asks the server for a configured custom reward, which is booked when it answers.</summary>
    public void Reward(int rewardId) => Account.Reward(rewardId);

    public override void Initialize()
    {
        string[] forgotten = [.. Owners.All.Forgotten, .. PickerStock.Forgotten, .. StorageKind.Forgotten];
        Array.ForEach(forgotten, Log.Error);

        MainUI.Instance.RefreshMoneyLevelUi();
        Account.OnReward += HandleReward;

        // Not only at the first start: that one's request may have been lost.
        if (!User.Rewards.Contains(StartingGrant))
        {
            Reward(StartingGrant);
        }
    }

    private void HandleReward(int rewardId)
    {
        Config.CustomRewards[rewardId].Rewards().ForEach(Owners.All.Book);
    }

    private void HandleLevelUp(DataLevel completed)
    {
        // First of all: the server must book the garden at the level at which it was worked.
        GameManager.SaveModule.SendFieldBulks();
        GameManager.GameStats.LoggingHandler.LogLevel(User.Level);
        GameManager.Attribution.SendLevelUp(User.Level);
        GameManager.Attribution.CheckForLevelEvent(User.Level);
        GameManager.FirebaseService.SendLevelUp(User.Level);

        GameManager.OpenPopup<UILevelUp>(new LevelupPopupData { DataLevel = completed }, closeOthers: true);
        OnLevelUp?.Invoke();
    }
}
