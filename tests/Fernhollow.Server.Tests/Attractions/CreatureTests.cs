/*
 * Plays snail races, snail gardens, mines and the animal farm through one player's calls, and
 * checks what they pay, refuse and leave behind. The constructor gives that player the level,
 * goods, snails and dwarfs that the tests build on, and a test adds what else it needs with
 * Arrange. Pass moves the server's clock, so that hours of waiting take no real time. Refusals go
 * through the Refused helper, which also compares the stored state before and after the call.
 * Snails and dwarfs are shared between races, gardens and mines, so the order of placing, starting
 * and finishing matters.
 */
using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Attractions.Animals;
using Fernhollow.Server.Attractions.Snails;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Server.Tests.Attractions;

public sealed class CreatureTests : IDisposable
{
    private const int Lettuce = 2, Garden = 2200, Chicken = 1, TimedMine = 3, Coins = CurrencyIds.Money;

    /// <summary>The id of the first track's first level.</summary>
    private const int Lane = 101;

    private const string NotYet = "not_ready_yet", NotRunning = "nothing_is_running";

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public CreatureTests()
    {
        _ada = _test.NewPlayer();
        // Stocks are generous so that a refusal in a test comes from the rule it examines and not
        // from poverty. Two snails and two dwarfs are needed, because several tests set a busy one
        // beside a free one.
        _ada.Arrange(player =>
        {
            player.User.Level = 31;
            player.Wallet.Add(Coins, 1_000_000);
            player.Config.Products.Keys.ToList().ForEach(id => player.Stock.Add(id, 90));
            player.Stock.AddDrops(productId: 1, 50, dropType: 1);
            player.Grant(
                new(RewardType.SnailraceLicense, -1, 1), new(RewardType.Snail, 1, 1), new(RewardType.Snail, 2, 1),
                new(RewardType.Dwarf, 1, 1), new(RewardType.Dwarf, 2, 1), new(RewardType.SnailProduction, Lettuce, 1));
        });
    }

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_race_is_boosted_once_a_minute_and_paid_once_at_its_end()
    {
        // Only the track's first level is open at the start, so the id after it is refused.
        Refused("not_available", ApiCalls_Snails.StartRace, new(DwarfId: 1, Lane + 1, SnailId: 1));
        var race = _ada.Call(ApiCalls_Snails.StartRace, new(1, Lane, 1)).SnailRace!;
        // NextBoost equals the start, so the first boost is due at once; only the one after it has
        // to wait.
        Assert.Equal((180, 13, race.Start), (race.Duration, race.Speed, race.NextBoost));
        _ada.Call(ApiCalls_Snails.BoostRace);
        Refused(NotYet, ApiCalls_Snails.BoostRace, None.Value);
        Refused(NotYet, ApiCalls_Snails.FinishRace, None.Value);
        // Dwarf 2 and snail 2 are both free, so this refusal shows that a player has one race at a
        // time, whoever runs it.
        Refused("already_running", ApiCalls_Snails.StartRace, new(2, Lane, 2));

        Pass(minutes: 60);
        // Time alone ends the race for boosts, but it stays to be collected: FinishRace still
        // succeeds once, and only then finds nothing running.
        Refused(NotRunning, ApiCalls_Snails.BoostRace, None.Value);
        Assert.Equal(52, _ada.Call(ApiCalls_Snails.FinishRace).Distance);
        Refused(NotRunning, ApiCalls_Snails.FinishRace, None.Value);
    }

    [Theory]
    [InlineData(4, 1, 4, false)]
    [InlineData(4, 9, 5, true)]
    [InlineData(6, 9, 6, true)]
    public void Only_a_win_raises_the_level_never_past_the_top_and_the_fifth_opens_the_next_track(
        int level, int snailLevel, int levelAfter, bool opensNext)
    {
        const int Record = 99_999;
        _ada.Arrange(player =>
        {
            // A record far above what this race reaches must survive it, which shows that a
            // finished race does not simply overwrite the highscore.
            player.Races.Highscores[1] = Record;
            (player.Races.Levels[1], player.SnailRoster.Owned(1).Level) = (level, snailLevel);
        });
        // Level ids follow one another within the track, so level 4 is 101 + 4 - 1 = 104.
        _ada.Call(ApiCalls_Snails.StartRace, new(1, Lane + level - 1, 1));
        Pass(minutes: 10);
        _ada.Call(ApiCalls_Snails.FinishRace);

        // The setup sets a level for track 1 only, so an entry for track 2 must come from the
        // game. In the case of 6 it appears although the level itself cannot rise.
        var (_, _, levels, records) = _ada.Call(ApiCalls_Snails.SnailOverview);
        Assert.Equal((levelAfter, opensNext, Record), (levels[1], levels.ContainsKey(2), records[1]));
    }

    [Fact]
    public void A_snail_or_a_dwarf_is_in_one_place_at_a_time()
    {
        _ada.Call(ApiCalls_SnailProduction.BuyGarden, new(Garden, Coins));
        _ada.Call(ApiCalls_Mine.Unlock, new(1));
        _ada.Call(ApiCalls_Mine.PlaceDwarf, new(DwarfId: 1, Level: 1));
        _ada.Call(ApiCalls_SnailProduction.PlaceSnail, new(Garden, SnailId: 1, SlotId: 1));

        // Each of these two races pairs a busy creature with a free one, so the error tells which
        // roster refused.
        Refused(DwarfRoster.InUse, ApiCalls_Snails.StartRace, new(DwarfId: 1, Lane, SnailId: 2));
        Refused(SnailRoster.InUse, ApiCalls_Snails.StartRace, new(DwarfId: 2, Lane, SnailId: 1));
        Refused(DwarfRoster.InUse, ApiCalls_SnailProduction.PlaceDwarf, new(Garden, DwarfId: 1, SlotId: 1));
        // Snail 2 is free, so it is the second slot that is not available here.
        Refused("not_available", ApiCalls_SnailProduction.PlaceSnail, new(Garden, SnailId: 2, SlotId: 2));
        _ada.Call(ApiCalls_Mine.RemoveDwarf, new(1, 1));
        _ada.Call(ApiCalls_SnailProduction.RemoveSnail, new(Garden, 1));
        // Once taken out of the mine and the garden, the same dwarf and snail can race, so removal
        // must clear their use completely.
        _ada.Call(ApiCalls_Snails.StartRace, new(1, Lane, 1));
    }

    [Fact]
    public void A_production_is_paid_once_at_its_end_as_it_stood_at_its_start()
    {
        _ada.Call(ApiCalls_SnailProduction.BuyGarden, new(Garden, Coins));
        _ada.Call(ApiCalls_SnailProduction.PlaceSnail, new(Garden, 1, 1));
        // A snail alone does not suffice; the same call succeeds as soon as a dwarf is placed as
        // well.
        Refused("snailProduction_noStart_description", ApiCalls_SnailProduction.StartProduction, new(Garden, Lettuce));
        _ada.Call(ApiCalls_SnailProduction.PlaceDwarf, new(Garden, 1, 1));
        Assert.Equal(0, _ada.Call(ApiCalls_SnailProduction.StartProduction, new(Garden, Lettuce)).Garden.Production.SummerrainTime);
        _ada.Call(ApiCalls_SnailProduction.BoostSnail, new(Garden, 1));
        Refused(NotYet, ApiCalls_SnailProduction.BoostSnail, new(Garden, 1));
        Refused(NotYet, ApiCalls_SnailProduction.FinishProduction, new(Garden));
        Refused("already_running", ApiCalls_SnailProduction.RemoveSnail, new(Garden, 1));
        // Both upgrades are made while the production runs. They must not change its result, which
        // rests on the values at its start.
        _ada.Call(ApiCalls_SnailProduction.UpgradeProduction, new(Lettuce, Coins));
        _ada.Call(ApiCalls_Snails.UpgradeSnail, new(1));

        Pass(minutes: 500);
        // The sum is 120 × 14 + 100 = 1780. Had the upgrades above counted, it would differ.
        Assert.Equal((120 * (4 + 10)) + 100, _ada.Call(ApiCalls_SnailProduction.FinishProduction, new(Garden)).Result);
        Refused(NotRunning, ApiCalls_SnailProduction.FinishProduction, new(Garden));
        Assert.Equal(17, _ada.Read(player => player.Stock.Drop(Lettuce, dropType: 3).Amount));
        // Snail and dwarf were never removed from the garden, so this race can start only if
        // finishing the production has released them.
        _ada.Call(ApiCalls_Snails.StartRace, new(1, Lane, 1));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(230, false)]
    public void A_mine_that_caves_in_pays_only_the_layer_that_was_dug_in_time(int dawdledMinutes, bool pays)
    {
        _ada.Call(ApiCalls_Mine.Unlock, new(TimedMine));
        Refused("mine_no_dwarf", ApiCalls_Mine.Start, new(false, TimedMine));
        _ada.Call(ApiCalls_Mine.PlaceDwarf, new(1, TimedMine));
        // The call differs from the accepted one below only in its flag, so the refusal is about
        // the missing pickaxe and leaves the dwarf ready to start.
        Refused("mine_nopickaxe_header", ApiCalls_Mine.Start, new(true, TimedMine));
        _ada.Call(ApiCalls_Mine.Start, new(false, TimedMine));
        Refused(NotYet, ApiCalls_Mine.Finish, new(TimedMine));
        Pass(minutes: 5);
        var need = _ada.Call(ApiCalls_Mine.Finish, new(TimedMine)).Mine.Need;
        Refused(NotRunning, ApiCalls_Mine.Finish, new(TimedMine));
        Pass(dawdledMinutes);
        // The need reported when the first layer was finished is already that of the next one, so
        // starting it must not change the number.
        Assert.Equal(need, _ada.Call(ApiCalls_Mine.Start, new(false, TimedMine)).Mine.Need);

        // A minute after the roof has come down.
        Pass(minutes: 236 - dawdledMinutes);
        // Both cases stand 5 + 236 = 241 minutes after the first start. Without dawdling the
        // second layer had 235 minutes before the roof fell at 240; after 230 dawdled minutes it
        // had 5, too few to be paid.
        Refused(NotRunning, ApiCalls_Mine.Summerrain, new(CurrencyIds.Premium));
        var end = _ada.Call(ApiCalls_Mine.Finish, new(TimedMine));
        Assert.Equal((true, pays, 0), (end.Collapsed, end.Rewards is not null, _ada.User.Pickaxes));
        // The mine stays closed for a while after the collapse, but the dwarf is free again at
        // once.
        Refused(NotYet, ApiCalls_Mine.PlaceDwarf, new(1, TimedMine));
        Assert.False(_ada.Read(player => player.DwarfRoster.Owned(1).IsInUse));
    }

    [Fact]
    public void An_animal_eats_only_when_hungry_and_while_its_storage_has_room()
    {
        _ada.Arrange(player => player.Grant(new RewardItem(RewardType.Animal, Chicken, 1)));
        _ada.Call(ApiCalls_Animals.Feed, new(1, Chicken));
        Refused(NotYet, ApiCalls_Animals.Feed, new(1, Chicken));
        Pass(minutes: 20);
        // The wait comes first so that the hen is hungry again, and the full storage is the only
        // reason left to refuse.
        _ada.Arrange(player => player.Farm.Inventory[Chicken].Amount = 20);
        Refused("Animaldrops_Storagefull", ApiCalls_Animals.Feed, new(1, Chicken));

        // No time passes before the next feeding, so more room is enough, and the refused attempt
        // has not used up the hunger.
        _ada.Call(ApiCalls_Product.UpgradeStorage, new(Chicken, Coins, IsAnimal: true));
        _ada.Call(ApiCalls_Animals.Feed, new(1, Chicken));
    }

    [Fact]
    public void Customers_come_until_five_wait_and_the_pause_begins_when_a_place_is_free()
    {
        _ada.Arrange(player => player.Grant(new RewardItem(RewardType.Animal, Chicken, 1)));
        var first = _ada.Call(ApiCalls_Animals.GardenLoad, new(Chicken)).Customers[0];
        Refused("not_enough_products", ApiCalls_Animals.CustomerComplete, new(first.Id));
        // Far more time than five customers need: those beyond the fifth do not queue up for
        // later, as the four left after one dismissal show.
        Pass(minutes: 600);
        Refused("customers_full", ApiCalls_Animals.CustomerRequest, None.Value);

        var line = _ada.Call(ApiCalls_Animals.CustomerDismiss, new(first.Id));
        Assert.Equal((4, _test.Clock.GetUtcNow().UtcDateTime), (line.Customers.Count, line.LastCustomer));
        Refused("customer_gone", ApiCalls_Animals.CustomerComplete, new(first.Id));

        _ada.Arrange(player => player.Wallet.Add(CurrencyIds.Premium, 10));
        var generous = _ada.Call(ApiCalls_Animals.CustomerRequest).Customers[^1];
        // The worth is what the requested products would fetch at the shipped price; a customer
        // who was asked for must pay 2 to 2.5 times that.
        var worth = generous.Needs[Chicken] * TestServer.ShippedData.Config.Animals[Chicken].ProductPrice;
        Assert.InRange(generous.Rewards.Currency[Coins], 2 * worth, 2.5 * worth);
    }

    [Fact]
    public void The_third_quest_of_the_hens_opens_the_sheep_and_nothing_sooner_does()
    {
        Assert.Equal(5401, Assert.Single(_ada.Call(ApiCalls_Animals.QuestStartNext, new(null)).AnimalQuests).QuestId);
        Refused("not_available", ApiCalls_Animals.QuestStartNext, new(5403));
        _ada.Call(ApiCalls_Animals.QuestFinish, new(5401));
        // The goods are put in by hand, so the remaining quests can be finished without any time
        // passing.
        _ada.Arrange(player => player.Farm.Inventory[Chicken].Amount = 8);
        _ada.Call(ApiCalls_Animals.QuestFinish, new(5402));
        _ada.Call(ApiCalls_Animals.QuestFinish, new(5403));

        Assert.Equal([5404, 5411], _ada.Call(ApiCalls_Animals.QuestStartNext, new(5403)).AnimalQuests.Select(line => line.QuestId));
        Assert.Equal([null, null, 1], _ada.Call(ApiCalls_Animals.GardenLoad, new(Chicken)).Animals.Select(hen => hen.NeededDropType));
    }

    private void Pass(int minutes) => _test.Clock.Advance(TimeSpan.FromMinutes(minutes));

    /// <summary>Holds that the call is refused for this reason, and that nothing is lost by it.</summary>
    private void Refused<TRequest, TAnswer>(string error, Call<TRequest, TAnswer> call, TRequest request)
        where TRequest : class
        where TAnswer : class
    {
        // The whole stored state is compared, so a call that charges or changes something before
        // it refuses fails here even when its error is right.
        var before = _ada.StoredState();
        Assert.Equal(error, _ada.Refused(call, request));
        Assert.Equal(before, _ada.StoredState());
    }
}
