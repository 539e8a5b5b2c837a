using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Quests;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Garden;

// Which gardens there are, which are the player's and which can be bought.
public sealed partial class GardenManager
{
    public const int AllBiomes = -1;

    /// <summary>The biome in which everybody starts.</summary>
    public const int FirstBiome = 1;

    public static List<DataBiome> UnlockedBiomes =>
        [.. Config.Biomes.Values.Where(biome => biome.Id == FirstBiome || GameManager.User.UnlockedBiomes.Contains(biome.Id))];

    public GardenState GetGardenState(int gardenId) =>
        SubModule_Garden.Instance.IsGardenUnlocked(gardenId) ? GardenState.Bought
        : !Config.Garden.TryGetValue(gardenId, out var garden) ? GardenState.None
        : !garden.Blocked ? GardenState.Unlocked
        : GetRewardGardenQuest(gardenId) is not { } quest ? GardenState.Locked
        : QuestManager.Instance.GetQuestState(quest.Id) == QuestState.Finished ? GardenState.Unlocked
        : GardenState.LockedByQuest;

    public DataQuest? GetRewardGardenQuest(int gardenId) => Config.Quests.Values.FirstOrDefault(quest => quest.RewardGarden == gardenId);

    /// <summary>The gardens that make the garden list offer a new one.</summary>
    public List<DataGarden> GetAllUnboughtGardens() =>
        [.. Config.Garden.Values.Where(garden => !garden.HideInOverview && GetGardenState(garden.Id) == GardenState.Unlocked)];

    /// <summary>The normal gardens of a biome that are for sale.</summary>
    public List<DataGarden> GetUnboughtGarden(int biomeId) =>
        GetAllUnboughtGardens().FindAll(garden => garden is { IsHerbGarden: false, Blocked: false } && garden.Biome == biomeId);

    public DataGarden? GetUnboughtHerbGarden() =>
        !Submodule_DwarfHealer.Instance.HasHerbGarden && FeatureManager.IsUnlocked(FeatureType.Pharmacy)
            ? Config.Garden.Values.FirstOrDefault(garden => garden is { IsHerbGarden: true, HideInOverview: false })
            : null;

    /// <summary>The rows of the owned and the locked gardens; those for sale are offered elsewhere.</summary>
    public List<GardenEntryData> GetNormalGardens(int biomeId = AllBiomes) =>
    [
        .. from garden in Config.Garden.Values
           let state = GetGardenState(garden.Id)
           where !garden.IsHerbGarden && (biomeId == AllBiomes || garden.Biome == biomeId)
           where state == GardenState.Bought || (state != GardenState.Unlocked && !garden.HideInOverview)
           orderby garden.Biome
           select new GardenEntryData(garden.Id, GardenType.Normal) { Locked = state != GardenState.Bought },
    ];

    /// <summary>Opens the garden list on a kind of garden.</summary>
    public void OpenGardenSelection(GardenType gardenType) =>
        GameManager.OpenPopup<UIGardenSelection>(new GardenSelectionPopUpData(gardenType));

    /// <summary>Redraws a garden's row, if the garden list is open.</summary>
    public void RefreshGardenSelection(int gardenId) =>
        GameManager.PopUpModule.GetPopupOfType<UIGardenSelection>()?.RefreshGardenEntry(gardenId);
}
