/*
 * Plays the monster plant beds and the beehives through the same ChoirCalls type, and checks the
 * growth arithmetic of CropFamily directly. The constructor prepares one player who owns a bed, a
 * hive and a free field in each, and the tests go on from there by calls that must succeed or be
 * refused. Time passes only when a test advances the clock of its server, so the minutes in a test
 * add up exactly. A bare Refused shows that a call fails, while a compared code also fixes the
 * reason.
 */
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Server.Tests.MonsterPlants;

public sealed class ChoirTests : IDisposable
{
    private const int Bed = 1700, Hive = 1800, Carrot = 1, Honey = 4, Bodo = 1;

    private static readonly ChoirCalls<MonsterGardenData> s_plants = ApiCalls_MonsterPlants.Gardens;
    private static readonly ChoirCalls<BeeGardenData> s_honeys = ApiCalls_Bees.Gardens;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;
    private readonly int _bedField, _hiveField;

    /// <summary>
    /// The features, money and goods have to be in place before the two purchases. Each purchase
    /// answers with its garden, from which a free field is taken for the dwarf.
    /// </summary>
    public ChoirTests()
    {
        _ada = _test.NewPlayer();
        _ada.Arrange(player =>
        {
            player.Unlock(FeatureType.MonsterHouse);
            player.Unlock(FeatureType.HoneyHouse);
            player.Wallet.Add(CurrencyIds.Money, 100_000);
            player.Grant(new(RewardType.MonsterPlant, Carrot, 1), new(RewardType.Honey, Honey, 1), new(RewardType.Product, Carrot, 45));
        });
        _bedField = FreeField(_ada.Call(s_plants.Buy, new(Bed, CurrencyIds.Money)).Garden);
        _hiveField = FreeField(_ada.Call(s_honeys.Buy, new(Hive, CurrencyIds.Money)).Garden);
        Story.SkipBeginning();
    }

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_dwarf_is_in_one_place_at_a_time_and_stays_while_his_crop_grows()
    {
        _ada.Call(s_plants.PlaceDwarf, new(Bed, Bodo, _bedField));
        Assert.Equal(DwarfRoster.InUse, _ada.Refused(s_honeys.PlaceDwarf, new(Hive, Bodo, _hiveField)));
        // Bodo stands in the bed, so the hive cannot give him up, even when the number of his
        // field in the bed is named.
        _ada.Refused(s_honeys.RemoveDwarf, new(Hive, Bodo, _bedField));
        _ada.Refused(s_plants.PlaceDwarf, new(Bed, 2, _bedField));
        Assert.Equal(DwarfRoster.NotOwned, _ada.Refused(s_honeys.PlaceDwarf, new(Hive, 15, _hiveField)));

        // He has to leave the bed before the hive accepts him. Once the honey is started, its
        // growth holds him there.
        _ada.Call(s_plants.RemoveDwarf, new(Bed, Bodo, _bedField));
        _ada.Call(s_honeys.PlaceDwarf, new(Hive, Bodo, _hiveField));
        _ada.Call(s_honeys.Start, new(Hive, Honey));
        Assert.Equal("already_growing", _ada.Refused(s_honeys.RemoveDwarf, new(Hive, Bodo, _hiveField)));
    }

    [Fact]
    public void Songs_and_the_harvest_come_when_due_and_once()
    {
        _ada.Call(s_plants.PlaceDwarf, new(Bed, Bodo, _bedField));
        _ada.Call(s_plants.Start, new(Bed, Carrot));
        var song = new MonsterPlantFieldIdRequestData(Bed, _bedField);
        // The first song is due as soon as the plant is started, and collecting it again at the
        // same moment is refused.
        _ada.Call(s_plants.CollectPin, song);
        _ada.Refused(s_plants.CollectPin, song);
        // The plant needs 120 minutes, so at 119 it cannot be harvested yet, though a song is due.
        Pass(minutes: 119);
        _ada.Refused(s_plants.Finish, new(Bed));
        Assert.NotNull(_ada.Call(s_plants.CollectPin, song).NextPin);

        // Over the ripe plant the next song comes early, and is the last.
        Pass(minutes: 1);
        // The song total stands at 72 after three songs of 24, taken at minutes 0, 119 and 120. A
        // null NextPin says that no more will come.
        Assert.Equal(new(3 * 24, NextPin: null), _ada.Call(s_plants.CollectPin, song));
        _ada.Refused(s_plants.CollectPin, song);
        Pass(minutes: 600);
        // Growth gives 120 minutes times 6, or 720, and the songs 72, which makes 792. The 600
        // minutes spent ripe add nothing.
        Assert.Equal((120 * 6) + (3 * 24), _ada.Call(s_plants.Finish, new(Bed)).Size);
        _ada.Refused(s_plants.Finish, new(Bed));
    }

    [Fact]
    public void The_conductor_brings_no_less_than_collecting_every_song()
    {
        _ada.Call(s_plants.PlaceDwarf, new(Bed, Bodo, _bedField));
        var ripe = _ada.Call(s_plants.Start, new(Bed, Carrot)).Garden.Growth!.End;
        // Each turn moves the clock to the next song, but never past ripeness, where the last song
        // comes early. The first turn moves it by nothing, and the loop ends when no next song is
        // named. The plant must be ripe by then, as the harvest follows at once.
        for (DateTime? next = Now; next is { } due; next = _ada.Call(s_plants.CollectPin, new(Bed, _bedField)).NextPin)
        {
            _test.Clock.Advance((due < ripe ? due : ripe) - Now);
        }

        var collected = _ada.Call(s_plants.Finish, new(Bed)).Size;
        _ada.Arrange(player => player.Grant(new RewardItem(RewardType.Dirigent, 1, 1)));
        // No song is collected during this second growth, so the conductor has to make up for
        // them. He may bring up to a tenth more than collecting did.
        _ada.Call(s_plants.Start, new(Bed, Carrot));
        Pass(minutes: 120);
        Assert.InRange(_ada.Call(s_plants.Finish, new(Bed)).Size, collected, collected * 1.1);
    }

    [Fact]
    public void The_beekeepers_bees_bring_more_from_the_first_visit_after_their_flowers_were_sown()
    {
        _ada.Arrange(player => player.Grant(new RewardItem(RewardType.Beekeeper, 1, 1)));
        var before = _ada.Call(s_honeys.Start, new(Hive, Honey)).Garden.Honey!.BeeKeeperPoints;
        Assert.Equal((false, before), Visit());

        // The crop is put straight into the first garden's plot, past the sowing call, so the
        // flowers appear between two visits.
        _ada.Arrange(player => player.Garden(GardenRules.FirstGarden).Plots[0].Crop = new() { ProductId = Honey });
        var (blooms, after) = Visit();
        Assert.True(blooms);
        Assert.InRange(after, before + 1, 2 * before);
        // A second visit with the flowers still there must leave the points as they are, so the
        // gain is not added again.
        Assert.Equal((true, after), Visit());

        (bool? Blooms, int Points) Visit() => _ada.Call(ApiCalls_Bees.LoadBeeGarden, new(Hive)).Honey is { } honey
            ? (honey.HasPlantedProducts, honey.BeeKeeperPoints)
            : default;
    }

    [Fact]
    public void A_plant_takes_three_meals_and_then_rests_for_an_hour()
    {
        var feed = ApiCalls_MonsterPlants.Feed;
        _ada.Call(s_plants.Start, new(Bed, Carrot));
        // One call takes from one to three meals. These amounts are tried first, while the plant
        // is still unfed, so it is the amount that is refused and not the rest.
        Assert.All(new[] { -1, 0, 4, int.MaxValue }, meals => _ada.Refused(feed, new(Bed, meals)));
        // Three meals give a boost of 180, which is 60 for each.
        Assert.Equal(3 * 60, _ada.Call(feed, new(Bed, 3)).Plant.Boosts);
        _ada.Refused(feed, new(Bed, 1));
        Pass(minutes: 60);
        _ada.Call(feed, new(Bed, 1));
        // The second wait brings the time since the start to 121 minutes, past the 120 the plant
        // needs. It also outlasts the hour of rest, so ripeness is the reason left for refusing.
        Pass(minutes: 61);
        Assert.Equal("already_ripe", _ada.Refused(feed, new(Bed, 1)));
    }

    [Fact]
    public void A_bee_is_collected_once_a_flight_and_flies_again_after_her_rest()
    {
        var bee = new StartBeeRequestData(Hive, BeeId: 1);
        _ada.Call(s_honeys.Start, new(Hive, Honey));
        _ada.Refused(ApiCalls_Bees.CollectBees, bee);
        _ada.Call(ApiCalls_Bees.StartBees, bee);
        // The flight can be collected without any time passing. After that the bee can neither be
        // collected again nor sent out until 20 minutes have gone by.
        Assert.Equal(24 / 2, _ada.Call(ApiCalls_Bees.CollectBees, bee).Garden.Honey?.Boosts);
        _ada.Refused(ApiCalls_Bees.CollectBees, bee);
        _ada.Refused(ApiCalls_Bees.StartBees, bee);
        Pass(minutes: 20);
        _ada.Call(ApiCalls_Bees.StartBees, bee);
    }

    [Fact]
    public void Nothing_is_had_out_of_turn_or_without_its_price()
    {
        var blockers = _ada.Call(s_plants.Overview).Gardens[0].Blockers;
        var tent = FieldOf(MonsterGardenBlockerData.Tent);
        var stone = FieldOf(MonsterGardenBlockerData.Stone);
        _ada.Refused(s_plants.Buy, new(Bed, CurrencyIds.Money));
        // The player owns Bed alone at this point, so a garden two ids further on is out of turn.
        _ada.Refused(s_plants.Buy, new(Bed + 2, CurrencyIds.Money));
        _ada.Refused(s_plants.Start, new(Bed, Honey));
        _ada.Refused(s_plants.Start, new(Hive, Carrot));
        _ada.Refused(s_plants.RemoveBlocker, new(Bed, tent, CurrencyIds.Money));
        _ada.Refused(s_plants.RemoveBlocker, new(Bed, stone, Currency: 9006));
        _ada.Refused(s_plants.PlaceDwarf, new(Bed, Bodo, stone));

        int FieldOf(string type) => blockers.First(blocker => blocker.Type == type).FieldId;
    }

    [Fact]
    public void Only_the_owner_of_a_monster_plant_donates_to_the_dwarfs_house()
    {
        // Single throws unless exactly one donation target belongs to the dwarfs' house, so a
        // change in the shipped data shows up here.
        var house = TestServer.ShippedData.Config.Donation.Values.Single(target => target.Feature == FeatureType.DwarfHouse).Id;
        var bob = _test.NewPlayer();
        foreach (var donor in new[] { _ada, bob })
        {
            // Both donors get the same level and premium money, so neither can explain why bob is
            // refused. Ada was granted a monster plant in the constructor.
            donor.Arrange(player => (player.User.Level, player.User.Money[CurrencyIds.Premium]) = (30, 10_000));
        }

        _ada.Call(ApiCalls.CompleteDonate, new(house, 1));
        Assert.Equal("not_available", bob.Refused(ApiCalls.CompleteDonate, new(house, 1)));
    }

    /// <summary>
    /// The size is the strength times one plus the periods passed, raised by one percent for each
    /// leader level. Part periods count: 15 of 30 minutes give 20 * 1.5 = 30. In the last row 20 *
    /// 5 = 100 grows by half to 150. The third row shows that a half is not rounded up.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 20)]
    [InlineData(15, 0, 30)]
    [InlineData(45, 1, 50)] // 50.5 in double precision
    [InlineData(120, 50, 150)]
    public void A_led_helper_brings_one_step_at_once_and_one_more_each_period(int minutes, int leaderLevel, int size) =>
        Assert.Equal(size, CropFamily.Led(strength: 20, TimeSpan.FromMinutes(30), TimeSpan.FromMinutes(minutes), leaderLevel));

    /// <summary>
    /// 199 at 100 per drop gives one whole drop, and a million would give 10,000 but stops at 630.
    /// A size per drop of zero gives none instead of dividing by zero.
    /// </summary>
    [Theory]
    [InlineData(100, 199, 1)]
    [InlineData(100, 1_000_000, 630)]
    [InlineData(0, 500, 0)]
    public void Drops_are_whole_and_capped_and_there_are_none_without_a_size_for_them(int sizePerDrop, int size, int drops)
    {
        var config = new FernConfigData { MonsterPlantSizePerDrop = sizePerDrop };
        Assert.Equal(drops, CropFamily.Plants(config).DropsFor(size));
    }

    private DateTime Now => _test.Clock.GetUtcNow().UtcDateTime;

    /// <summary>
    /// First throws when no field is free, which ends the test in its constructor.
    /// </summary>
    private static int FreeField(ChoirGarden garden) => Enumerable.Range(0, ChoirGarden.FieldCount).First(garden.IsFree);

    private void Pass(int minutes) => _test.Clock.Advance(TimeSpan.FromMinutes(minutes));
}
