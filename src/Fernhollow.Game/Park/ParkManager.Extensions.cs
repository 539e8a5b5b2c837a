using Fernhollow.Game.Core;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park;

// Land that is bought or given.
public sealed partial class ParkManager
{
    /// <summary>Books an extension that came as a reward. A park that is not shown will have it when it is next loaded.</summary>
    public void AddParkExtension(int extensionId) =>
        HandleParkExtend(new ParkExtendResponse(Config.ParkExtension[extensionId].ParkId, [extensionId]));

    /// <summary>Sells an extension, or tells how it is won.</summary>
    public static void OfferExtension(DataParkExtension extension, Vector2 clicked)
    {
        if (extension.IsBuyable)
        {
            GameManager.OpenPopup<UIBuyExtension>(new BuyExtensionPopupData(extension.Id), closeOthers: true);
        }
        else if (Config.Levels.Values.FirstOrDefault(level => level.RewardExtension == extension.Id) is { } level)
        {
            FlyingTextService.Instance.SpawnFlyingText(
                $"{"Extension_Locked_By_Level".Translate()} {level.Level}", clicked, (int)TextStyle.Number.Size, KitArt.Lock);
        }
        else if (Config.Quests.Values.FirstOrDefault(quest => quest.RewardExtension == extension.Id) is { } quest)
        {
            quest.OpenDetail();
        }
    }

    private void HandleParkExtend(ParkExtendResponse answer)
    {
        if (ParkActive && ActualPark is { } park && park.ParkConfigId == answer.ParkConfigId)
        {
            foreach (var id in answer.ParkExtensions.Except(park.BoughtExtensions).ToList())
            {
                park.BoughtExtensions.Add(id);
                World?.StartExtend(Config.ParkExtension[id]);
            }
        }
    }
}
