/*
 * Proposes the moves for mines, snail races, snail production and animals. Mines and races are
 * handled in one move each, while yards are entered through VisitYard and then worked by TendYard,
 * one move per call, until it leads back to the fields. All of them draw on the same spare coins,
 * and mines, races and production on the same free dwarfs, so the order in VisitCreatures settles
 * who gets the last one. Nothing is reserved: helpers are looked up anew for each move.
 */
using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Attractions.Mines;
using Fernhollow.Game.Attractions.Production;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Journeys.Attractions;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Journeys.Playthrough;

// Races, the snail production, the animals and the mines, each whenever it has something to do and helpers are free.
internal sealed partial class Gardener
{
    /// <summary>
    /// The least time between two visits to the same yard, by the game's UTC clock and not by the
    /// time played.
    /// </summary>
    private static readonly TimeSpan YardRound = TimeSpan.FromMinutes(10);

    private readonly Dictionary<(GardenType, int), DateTime> _yardVisits = [];

    private static int? FreeDwarf => Submodule_MonsterPlants.Instance.SingingDwarfs.Find(dwarf => !dwarf.IsInUse)?.DwarfId;

    /// <summary>
    /// The fastest snail that is not in use, or null if all are busy.
    /// </summary>
    private static int? FreeSnail =>
        SubModule_Snails.Instance.Snails.Where(snail => !snail.IsInUse).MaxBy(snail => snail.Speed(Config))?.SnailId;

    private Move? VisitCreatures() => Dig() ?? VisitYard(GardenType.SnailProduction) ?? Race() ?? VisitYard(GardenType.Animal);

    /// <summary>
    /// A finished race is fetched before a new one can start. A race still running gives no move,
    /// and neither does a missing snail or dwarf.
    /// </summary>
    private Move? Race() => SubModule_Snails.Instance switch
    {
        { HasLicense: false } => null,
        var snails when snails.IsRaceFinished() => new("race result", () => game.Visit<UISnailraceFinish>(FeatureType.SnailRaceHouse)),
        { RunningRace: null } snails when (FreeSnail, FreeDwarf) is ({ } snail, { } dwarf) => new("race", () =>
        {
            game.Visit(FeatureType.SnailRaceHouse);
            var course = game.ChooseTrack(snails.Races.Keys.Max());
            game.Harness(course.Lanes[0].Team, snail, dwarf);
            game.Click(course.StartButton);
            // The running race is read after this wait, when the start has taken effect; before
            // the start it was null.
            game.WaitUntil(() => course.Lanes[0].Team.BoostButton.Active);
            if (CanSpare(new(snails.RunningRace!.ProductId, snails.RunningRace.ProductAmount)))
            {
                game.Click(course.Lanes[0].Team.BoostButton);
            }
        }),
        _ => null,
    };

    private Move? Dig() => Config.MineUnlocks.Keys.Select(Dig).FirstOrDefault(move => move is not null);

    /// <summary>
    /// Offers whatever the mine at this depth needs next: unlocking, starting, paying for a layer
    /// or taking the result.
    /// </summary>
    private Move? Dig(int depth)
    {
        var (mines, price) = (SubModule_Mine.Instance.Mines, Config.MineUnlocks[depth]);
        var mine = mines.GetValueOrDefault(depth);
        // A null status means the mine is not owned. Depth 3 then needs depth 2 among the mines,
        // the player's level, and a price within half the spare coins. An unlocked mine needs a
        // dwarf, its own or a free one, and may take all spare coins to start. A layer needs its
        // items in stock, and of the other states just a finished mine is work.
        var hasWork = FeatureManager.IsUnlocked(FeatureType.Mine) && mine?.StatusAt(FernDateTime.UtcNow) switch
        {
            null => (depth == 1 || mines.ContainsKey(depth - 1)) && price.UserLevel <= game.User.Level && price.SC <= SpareCoins / 2,
            MineStatus.Unlocked => (mine.Dwarf?.DwarfId ?? FreeDwarf) is not null && Config.MineLevels[depth].StartPriceSC <= SpareCoins,
            MineStatus.UnlockedInLayer => mine.Need is var (productId, amount, type) && game.Drops(productId, type) >= amount,
            var status => status == MineStatus.Finished,
        };
        return !hasWork ? null : new("mine", Detail: (depth, mine?.StatusAt(FernDateTime.UtcNow)), Make: () =>
        {
            var gallery = game.Visit<UIMine>(FeatureType.Mine).Layers[depth];

            // A mine whose time is up caves in first, and shows what was dug until then.
            Pass(Glance);
            // The state can have changed since the move was chosen, so the buttons are left alone
            // if another screen is in front or the mine is cooling down.
            if (FrontScreen is not UIMine || gallery.Status == MineStatus.Cooldown)
            {
                return;
            }

            // The pattern fails for a mine not yet owned, so unlocking assigns no dwarf.
            if (mine is { Dwarf: null } && FreeDwarf is { } dwarf)
            {
                game.PickDwarf(gallery.DwarfButton, dwarf);
                game.Settle();
            }

            game.Click(mine is null ? gallery.UnlockButton : gallery.StartButton);
            game.Settle();
        });
    }

    private Move? VisitYard(GardenType type)
    {
        var (kind, now) = (Gardens.KindOf(type), FernDateTime.UtcNow);
        if (kind.Rows() is [])
        {
            // The first yard may cost all spare coins; no second one of the type is bought.
            return kind.Offer()?.First?.Amount <= SpareCoins ? new($"{type} garden", () => game.BuyTendedGarden(type)) : null;
        }

        // A yard last visited at 12:00 is due after 12:10, provided its crops are ready. One
        // without crops passes that test, and one never visited has the earliest possible date.
        var due = kind.Rows().Find(row =>
            _yardVisits.GetValueOrDefault((type, row.Id)) + YardRound < now && kind.Growing(row.Id).All(crop => crop.IsReady));
        return due is null ? null : new("yard", Detail: (type, due.Id), Make: () =>
        {
            game.EnterYard<Node>(type, due.Id);
            _yardVisits[(type, due.Id)] = now;
        });
    }

    /// <summary>In a yard there is always a move, if only the way back to the fields.</summary>
    private Move? TendYard() => Gardens.ActiveGardenType is GardenType.SnailProduction or GardenType.Animal
        ? WorkMachine() ?? FeedAnimal() ?? SellAnimalProducts() ?? new("stroll", () => Enter(GardenRules.FirstGarden))
        : null;

    /// <summary>
    /// Null unless exactly one production machine is in play, which lets TendYard go on to the
    /// animals.
    /// </summary>
    private Move? WorkMachine()
    {
        var module = SubModule_SnailProduction.Instance;
        if (game.FindAll<UISnailProduction>() is not [var works] || module.GetSnailProductionOwnedGardenById(works.GardenId)
            is not (_, var machine))
        {
            return null;
        }

        var (team, recipe) = (works.Wagons[0].Team, module.GetSnailProductionLevelConfigData(FieldManager.SelectedSnailProductionId)!);
        // A finished run is collected before anything new starts. If its result does not fit, it
        // stays in the machine. Before a start the quest's recipe is picked, and the team's own
        // snail and dwarf are preferred to free ones.
        return machine switch
        {
            { ProductionId: { } made } when machine.End < FernDateTime.UtcNow && HasRoomForRun(made, machine) =>
                new("production result", () => game.Click(works.StartButton)),
            { Started: null } when PickForQuest(NeededType.Production, FieldManager.SelectedSnailProductionId) is { } pick => pick,
            { Started: null } when CanSpare(new(recipe.ProductId, recipe.NeededProductAmount))
                && (team.SnailId ?? FreeSnail, team.DwarfId ?? FreeDwarf) is ({ } snail, { } dwarf) => new("production", () =>
                {
                    game.Harness(team, snail, dwarf);
                    game.Click(works.StartButton);
                    game.Settle();
                }),
            _ => null,
        };
    }

    /// <summary>
    /// The whole result has to fit: with a capacity of 50, 40 held and 10 expected pass, 11
    /// expected do not.
    /// </summary>
    private bool HasRoomForRun(int productId, SnailProductionData machine) =>
        game.Drops(productId, Config.SnailProductionDropType) + Config.DropsFor(machine.ScoreAt(Config, FernDateTime.UtcNow))
        <= Config.OrderedStorage[productId][1].Capacity;

    /// <summary>
    /// Food that is a drop just has to be held, while a product must also be spared from other
    /// needs. A full inventory stops the feeding, and TendYard then comes to the sale.
    /// </summary>
    private Move? FeedAnimal() => game.FindAll<Animal>().Find(animal => animal is { NeedsFood: true, IsFoodHeld: true, Record: var wish }
        && (wish.NeededDropType is not null || CanSpare(new(wish.NeededProductId, wish.NeededProductAmount)))
        && !SubModule_Animals.Instance.Inventory[Gardens.ActualGardenId].IsFull(Config)) is { } hungry
        ? new("animal", () => game.Feed(hungry), hungry.Record.Index)
        : null;

    private Move? SellAnimalProducts() => Buyers.FirstOrDefault(buyer => buyer.CanBeServed && Stands(buyer)) is { } buyer
        ? new("sale", () => Tell(buyer, "SellCustomer"), buyer.CustomerId)
        : null;
}
