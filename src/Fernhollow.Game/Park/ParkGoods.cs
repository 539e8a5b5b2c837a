/*
 * Tells the reward system how four kinds of park reward look and which handler takes each of them.
 * Claim hands both to Owners; the handlers then pass a reward on to SubModule_Park, to
 * ParkManager, or to both where a piece must be stored and also marked as new. GroupOf and IdOf
 * settle a reward's kind and id, so that its icon and its booking refer to the same piece.
 */
using System.Globalization;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

/// <summary>What rewards bring to the park: parts, contest decorations, land and the ranger.</summary>
internal sealed class ParkGoods : IOwner
{
    private static FernConfigData Config => ConfigManager.Config;

    public void Claim(Owners owners)
    {
        // Both lookups need the kind and id to be in the config, whereas a contest decoration that
        // is not there merely gets a null icon.
        owners.Reward(
            RewardType.DecorationPart,
            new(part => Config.OrderedDecorations[GroupOf(part)][part.Id].DecorationIcon)
            {
                Amount = RewardLook.Plain,
                Hint = _ => "RewardEntry_Tooltip_DecorationPart".Translate(),
                Frame = RewardFrame.PuzzlePiece,
                DecorationType = ParkDecorationType.decoration,
            },
            AddParts);
        owners.Reward(
            RewardType.ContestDecoration,
            new(prize => Config.OrderedDecorations.GetValueOrDefault(ParkDecorationType.contestdecoration)?.GetValueOrDefault(IdOf(prize))
                ?.DecorationIcon)
            {
                IsNamedByText = true,
            },
            AddContestDecoration);
        owners.Reward(
            RewardType.ParkExtension,
            new(_ => Art.Get("MainElementsAtlas/Icon_grid"))
            {
                OnlyAmount = 1,
                Amount = _ => "RewardData_ParkExtension".Translate(),
                Hint = _ => "RewardEntry_Tooltip_ParkExtension".Translate(),
            },
            reward => ParkManager.Instance.AddParkExtension(reward.Id));
        owners.Reward(
            RewardType.ParkRanger,
            new(_ => Art.Get("SpecialDwarfs/Singzwerg_Parkranger")) { IsNamedByText = true },
            reward => SubModule_Park.Instance.AddParkRanger(reward.Amount));
    }

    private static ParkDecorationType GroupOf(RewardItem part) =>
        part.DecorationType is ParkDecorationType.none ? ParkDecorationType.decoration : part.DecorationType;

    /// <summary>
    /// OfferId "17" with Id 0 yields 17. Id counts only when OfferId is null, and text that is not
    /// a whole number throws.
    /// </summary>
    private static int IdOf(RewardItem prize) =>
        prize.OfferId is { } text ? int.Parse(text, CultureInfo.InvariantCulture) : prize.Id;

    private static void AddParts(RewardItem reward)
    {
        // Stored before it is marked, since AddUnseenDecorationPart raises its event at once and
        // listeners can then find the parts in the inventory.
        SubModule_Park.Instance.Inventory.AddParts(reward.Id, GroupOf(reward), reward.Amount);
        ParkManager.Instance.AddUnseenDecorationPart(reward.Id, GroupOf(reward));
    }

    private static void AddContestDecoration(RewardItem reward)
    {
        SubModule_Park.Instance.Inventory.AddContestDecoration(IdOf(reward), reward.Amount);
        ParkManager.Instance.AddUnseenDecoration(IdOf(reward), ParkDecorationType.contestdecoration);
    }
}
