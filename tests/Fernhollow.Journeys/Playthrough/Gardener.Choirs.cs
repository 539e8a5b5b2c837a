/*
 * Proposes the moves for monster and bee gardens: VisitChoir buys or enters one, TendChoir works
 * the one shown, and BreedCrop pays for longer growth that a quest needs. TendChoir gives a single
 * move for the present state, so a visit unfolds over repeated calls until nothing fits and the
 * way leads back to the first garden. It also puts the garden's next look out of reach in
 * _nextLook, which keeps VisitChoir from entering it again while that entry stands.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.MonsterPlants.Houses;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Prompts;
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

    /// <summary>
    /// A kind's first garden may take all spare coins, a further one half: with 1000 spare, up to
    /// 1000 and then up to 500. Without an offer the comparison is false and a visit is considered
    /// instead. A garden with no entry in _nextLook counts as due at once.
    /// </summary>
    private Move? VisitChoir() => Choirs.Select(kind =>
        kind.Offer()?.First?.Amount <= SpareCoins / (kind.Rows() is [] ? 1 : 2)
            ? new Move($"{kind.Type} garden", () => game.BuyTendedGarden(kind.Type))
        : kind.Rows().Find(row => _nextLook.GetValueOrDefault(row.Id) <= diary.Played) is { } garden
            ? new Move("choir", () => game.EnterChoir(garden.Id), garden.Id)
        : null).FirstOrDefault(move => move is not null);

    /// <summary>In a monster or bee garden there is always a move, if only the way back to the fields.</summary>
    private Move? TendChoir()
    {
        // Null outside these gardens leaves the turn to other moves.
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
        // The order of the cases decides. A resting garden gets its dwarf before the crop starts,
        // as far as one is free, and a quest's crop is picked before the start. A ready pin goes
        // before harvest and feeding. A ripe crop without room leads to larger storage if that is
        // affordable, and otherwise stays where it is while the gardener leaves.
        return state switch
        {
            GrowthState.Resting when idle is not null && free is not null =>
                new("dwarf", () => game.PlaceDwarf(free, idle.DwarfId), idle.DwarfId),
            GrowthState.Resting =>
                PickForQuest(NeedOf(kind), kind.Selected?.ProductId) ?? new($"{kind.Type} start", game.TurnCrop),
            _ when pin is not null => new("song", () => game.Click(pin), pin.FieldId),
            GrowthState.Ripe when kind.HasRoomFor(garden.Growth!.ProductId) =>
                new($"{kind.Type} harvest", game.TurnCrop),
            GrowthState.Ripe when CanEnlargeDrops(kind, garden.Growth!.ProductId) => new("storage", () => EnlargeDrops(kind), "drops"),
            GrowthState.Growing when game.FindAll<Bee>().Find(bee => bee.WantsClick && game.CanClick(bee)) is { } bee =>
                new("bee", () => game.Click(bee), bee.BeeId),
            GrowthState.Growing when garden.Growth is MonsterPlantsGardenData plant && CanFeed(plant) => new("meal", Feed),
            _ => new("stroll", () => Enter(GardenRules.FirstGarden)),
        };
    }

    private static NeededType NeedOf(ChoirManager kind) => kind.Type == GardenType.Bee ? NeededType.Honey : NeededType.MonsterPlant;

    /// <summary>Once a level, lets a crop grow longer whose record falls short of its quest.</summary>
    private Move? BreedCrop() => (
        from kind in Choirs
        let house = kind.Type == GardenType.Bee ? FeatureType.HoneyHouse : FeatureType.MonsterHouse
        from need in QuestNeeds(NeedOf(kind))
        where FeatureManager.IsUnlocked(house) && kind.Module.Crop(need.Id) is { Highscore: > 0 } crop && crop.Highscore < need.Amount
            && kind.Module.Family.Level(need.Id, crop.Level + 1)?.SCPrice <= SpareCoins / 3
        select OnceALevel($"breeding {kind.Type}", () => Breed(house, need.Id))).FirstOrDefault(move => move is not null);

    /// <summary>
    /// Buys a single level for the crop. The house may not be in front right after the visit, so
    /// the rows are searched once it is.
    /// </summary>
    private void Breed(FeatureType house, int productId)
    {
        game.Visit(house);
        game.WaitUntil(() => FrontScreen is CropHouse);
        game.Click(game.ScrollUntil<CropHouseEntry>(game.Find<CropHouse>().Rows, row => row.ProductId == productId).Prices.BuyButton);
        game.Settle();
    }

    /// <summary>
    /// The cost of the next level stands in the entry of the present one, and the highest level has
    /// no successor to buy. A third of the spare coins is the limit: 900 spare allow a cost of 300.
    /// </summary>
    private bool CanEnlargeDrops(ChoirManager kind, int productId) =>
        game.User.DropInventory[kind.Module.Family.DropType].StoredDrops[productId].Level is var level
        && Config.OrderedStorage[productId] is var levels && levels.ContainsKey(level + 1) && levels[level].UpgradeCost <= SpareCoins / 3;

    /// <summary>
    /// The prompt is reached by the spend button in a bee garden and by the plant field in a
    /// monster garden; from there the steps are the same. Waiting for the screen to close keeps it
    /// out of the next move's way.
    /// </summary>
    private void EnlargeDrops(ChoirManager kind)
    {
        game.Click(kind.Type == GardenType.Bee ? Clearing.Display.SpendButton : Clearing.PlantField);
        game.Click(game.Screen<UISimplePopup>().AcceptButton);
        game.Click(game.Screen<UIStorageUpgrade>().BuyButton);
        game.WaitUntilClosed<UIStorageUpgrade>();
    }

    /// <summary>
    /// Asked again before each meal, so feeding goes on over several moves until the button or the
    /// stock of the product says no.
    /// </summary>
    private bool CanFeed(MonsterPlantsGardenData plant) =>
        Clearing.Display.SpendButton.Interactable && CanSell(new(plant.ProductId, Config.MonsterPlantFeedProductAmount));

    private void Feed()
    {
        game.Click(Clearing.Display.SpendButton);
        game.Settle();
        game.Click(Clearing.Display.AbortButton);
    }
}
