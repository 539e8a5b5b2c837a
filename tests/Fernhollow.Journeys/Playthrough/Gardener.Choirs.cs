using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Journeys.Playthrough;

// Monster gardens and bee gardens, each visited once in a sitting.
internal sealed partial class Gardener
{
    private static IEnumerable<ChoirManager> Choirs =>
        new[] { GardenType.Monster, GardenType.Bee }.Select(Gardens.KindOf).Cast<ChoirManager>().Where(kind => kind.IsKnown);

    private static MonsterGardenStage Clearing => MonsterGardenStage.Instance;

    private Move? VisitChoir() => Choirs.Select(kind =>
        kind.Offer()?.First?.Amount <= SpareCoins / (kind.Rows() is [] ? 1 : 2)
            ? new Move($"{kind.Type} garden", () => game.BuyChoir(kind.Type))
        : kind.Rows().Find(row => _nextLook.GetValueOrDefault(row.Id) <= diary.Played) is { } garden
            ? new Move("choir", () => game.EnterChoir(garden.Id), garden.Id)
        : null).FirstOrDefault(move => move is not null);

    /// <summary>In a monster or bee garden there is always a move, if only the way back to the fields.</summary>
    private Move? TendChoir()
    {
        if (ChoirManager.Shown is not { Garden: var garden, State: var state } kind)
        {
            return null;
        }

        _nextLook[garden.GardenId] = TimeSpan.MaxValue;

        // A garden that has a singer leaves the last free dwarf to the mine and the races.
        var idle = Submodule_MonsterPlants.Instance.SingingDwarfs.Where(dwarf => !dwarf.IsInUse)
            .ElementAtOrDefault(garden.Dwarfs is [] ? 0 : 1);
        var free = Array.Find(Clearing.Fields, each => garden.IsFree(each.FieldId));
        var pin = Array.Find(Clearing.Fields, each => each.IsPinReady);
        return state switch
        {
            GrowthState.Resting when idle is not null && free is not null =>
                new("dwarf", () => game.PlaceDwarf(free, idle.DwarfId), idle.DwarfId),
            GrowthState.Resting =>
                PickForQuest(kind.Type == GardenType.Bee ? NeededType.Honey : NeededType.MonsterPlant, kind.Selected?.ProductId)
                ?? new($"{kind.Type} start", game.TurnCrop),
            _ when pin is not null => new("song", () => game.Click(pin), pin.FieldId),
            GrowthState.Ripe when kind.Module.Family.HasRoom(game.User, garden.Growth!.ProductId, kind.CurrentSize) =>
                new($"{kind.Type} harvest", game.TurnCrop),
            GrowthState.Growing when game.FindAll<Bee>().Find(bee => bee.WantsClick && game.CanClick(bee)) is { } bee =>
                new("bee", () => game.Click(bee), bee.BeeId),
            GrowthState.Growing when garden.Growth is MonsterPlantsGardenData plant && CanFeed(plant) => new("meal", Feed),
            _ => new("stroll", () => Enter(GardenRules.FirstGarden)),
        };
    }

    private bool CanFeed(MonsterPlantsGardenData plant) =>
        Clearing.Display.SpendButton.Interactable && CanSell(new(plant.ProductId, Config.MonsterPlantFeedProductAmount));

    private void Feed()
    {
        game.Click(Clearing.Display.SpendButton);
        game.Settle();
        game.Click(Clearing.Display.AbortButton);
    }
}
