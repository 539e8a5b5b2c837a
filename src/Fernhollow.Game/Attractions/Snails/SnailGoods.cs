using Fernhollow.Game.Core.Player;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>Snails, the race licence and the tracks' levels as rewards and needs.</summary>
internal sealed class SnailGoods : IOwner
{
    private static SubModule_Snails Module => SubModule_Snails.Instance;

    public void Claim(Owners owners)
    {
        var snail = new HelperLook(Wardrobe.OfSnail, id => ConfigManager.Config.Snails[id].TranslatedName);
        owners.Reward(RewardType.Snail, snail.AsReward("RewardEntryTooltip_Snail"), reward => Module.AddSnail(reward.Id, reward.Amount));
        owners.Reward(
            RewardType.SnailraceLicense,
            new(_ => Art.Get("SnailAtlas/Licence"))
            {
                Amount = RewardLook.Plain,
                Hint = _ => "RewardEntryTooltip_Snailracelicense".Translate(),
            },
            _ => Module.AddLicense());
        owners.Need(NeededType.Snail, snail.AsNeed("Quest_TargetSnail"), need => Module.GetSnailLevel(need.Id));
        owners.Need(
            NeededType.RaceTrackLevel,
            new("Quest_TargetRaceTrack", _ => Art.Get("SnailAtlas/Flag"))
            {
                Name = id => ConfigManager.Config.RaceTracks[id].TranslatedName,
            },
            need => Module.Races.GetValueOrDefault(need.Id));
    }
}
