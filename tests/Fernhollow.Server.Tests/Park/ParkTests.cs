/*
 * Plays the park of one player: placing and moving pieces, laying cells, filling the well, buying
 * land and goods, and repairing a layout. The constructor gives Ada a level, a fortune and three
 * benches in store, and the tests count on exactly these. Change sends one update that must
 * succeed, while the same update built by Update is passed to Refused where an error is expected.
 * The stock links the tests' steps, since placing takes a piece from it and removing gives it
 * back.
 */
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park;
using Newtonsoft.Json.Linq;
using static Fernhollow.Model.Park.ParkDecorationType;

namespace Fernhollow.Server.Tests.Park;

public sealed class ParkTests : IDisposable
{
    /// <summary>
    /// Bench, Gravel and Grass share the number 1, so an id means something only together with its
    /// decoration type.
    /// </summary>
    private const int Bench = 1, Gravel = 1, Grass = 1, Water = 5, FirstLand = 101, GiftLand = 104, LateLand = 112;
    private const long Fortune = 1_000_000;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public ParkTests()
    {
        _ada = _test.NewPlayer();
        _ada.Arrange(player =>
        {
            (player.User.Level, player.User.Money[CurrencyIds.Money]) = (12, Fortune);
            // Read for what the getter does, as its value is dropped. The well test counts its
            // hours from this moment.
            _ = player.Parks.Well;
            player.Parks.Inventory.GetItem(Bench, decoration).AmountStored = 3;
        });
    }

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// A bench covers its origin and the next cell in x, or the next in y when mirrored. The land
    /// ends at 11, so an origin there puts the second cell outside. With a bench on (2,2) and
    /// (3,2), the one at (1,2) meets its first cell and the mirrored one at (3,1) its second. The
    /// largest integer has no next cell without overflow.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, false)]
    [InlineData(11, 0, false)]
    [InlineData(0, 11, true)]
    [InlineData(4, 5, false)]
    [InlineData(2, 6, false)]
    [InlineData(1, 2, false)]
    [InlineData(3, 1, true)]
    [InlineData(int.MaxValue, 0, false)]
    public void A_piece_off_the_land_on_the_well_or_the_way_or_over_another_is_refused(int x, int y, bool isMirrored)
    {
        Change(ParkUpdateType.place, 2, 2);

        Assert.Equal("park_no_room", _ada.Refused(ApiCalls_Park.Update, Update(ParkUpdateType.place, x, y, isMirrored: isMirrored)));
    }

    [Fact]
    public void A_piece_moves_over_its_own_cells_is_removed_by_its_origin_and_needs_stock_and_an_own_park()
    {
        var id = Change(ParkUpdateType.place, 2, 2).Decorations![0].Id;
        // The old and the new place share the cell (3,2), which must not count as taken by the
        // piece itself.
        Assert.Equal([new ParkDecoration(id, Bench, 3, 2, false)], Change(ParkUpdateType.move, 3, 2, id).Decorations);
        // The piece has moved to (3,2), so its former origin finds nothing. The removal below
        // gives no id either and succeeds by the right origin.
        Assert.Equal("unknown_id", _ada.Refused(ApiCalls_Park.Update, Update(ParkUpdateType.remove, 2, 2)));
        Assert.Equal("park_not_owned", _ada.Refused(ApiCalls_Park.Update, Update(ParkUpdateType.place, 0, 0) with { ParkId = 2 }));
        Assert.Equal(0, Change(ParkUpdateType.remove, 3, 2).TotalPopularity);

        // The removed bench is back in store, so three can be placed and the fourth is refused.
        Array.ForEach([0, 1, 2], y => Change(ParkUpdateType.place, 0, y));
        Assert.Equal("park_not_in_store", _ada.Refused(ApiCalls_Park.Update, Update(ParkUpdateType.place, 0, 3)));
        // The count is three, although four placements were made in this test.
        Assert.Equal(3, _ada.Read(player => player.Counted(Deed.Decorations)));
    }

    [Fact]
    public void Cells_take_the_new_piece_return_the_old_and_count_towards_popularity()
    {
        _ada.Arrange(player => player.Parks.Inventory.GetItem(Water, ground).AmountStored = 1);
        _ada.Call(ApiCalls_Park.SetCells, new(1, [new(1, 1, Gravel, Water)]));

        var inventory = _ada.Call(ApiCalls_Park.Overview, new(true)).Inventory!;
        // The one water cell is used up and the grass it replaced is in store.
        Assert.Equal([7, 0, 1], [inventory.GetInventoryAmount(Gravel, path), Stored(Water), Stored(Grass)]);
        Assert.Equal(3, _ada.Call(ApiCalls_Park.View, new(1)).Popularity);
        // The water was laid above, so the same kind of cell fails for lack of stock and not for
        // its place.
        Assert.Equal("park_not_in_store", _ada.Refused(ApiCalls_Park.SetCells, new(1, [new(2, 1, Gravel, Water)])));
        foreach (var cell in new ParkCell[] { new(12, 0, Gravel, Grass), new(5, 6, 0, Grass), new(0, 24, Gravel, Grass) })
        {
            Assert.Equal("park_no_room", _ada.Refused(ApiCalls_Park.SetCells, new(1, [cell])));
        }

        int Stored(int id) => inventory.GetInventoryAmount(id, ground);
    }

    [Fact]
    public void The_well_fills_at_the_rate_of_each_hour_and_no_further_than_its_brim()
    {
        _test.Clock.Advance(TimeSpan.FromHours(2));
        Array.ForEach([0, 1, 2], y => Change(ParkUpdateType.place, 0, y));
        _test.Clock.Advance(TimeSpan.FromHours(1.01));
        // Two hours at 30 before the benches and one at 40 with them come to 100, on top of 25.
        // The hundredth of an hour beyond the third adds nothing, and neither does collecting
        // again at once.
        Assert.Equal(25 + (2 * 30) + 40, _ada.Call(ApiCalls_Park.Collect, new(false)).CollectAmount);
        Assert.Equal(0, _ada.Call(ApiCalls_Park.Collect, new(false)).CollectAmount);

        _test.Clock.Advance(TimeSpan.FromDays(9));
        // The nine days would bring far more than 240, so that is where the well had stopped.
        // Raising the storage to 700 does not fill it for the time already gone.
        Assert.Equal(700, _ada.Call(ApiCalls_Park.Upgrade).WishingWell.Storage);
        Assert.Equal(240, _ada.Call(ApiCalls_Park.Collect, new(false)).CollectAmount);
    }

    [Fact]
    public void Nothing_is_sold_twice_too_early_for_the_wrong_price_or_beyond_its_limit()
    {
        _ada.Call(ApiCalls_Park.Extend, new(FirstLand, CurrencyIds.Money));
        _ada.Call(ApiCalls_Park.BuyDeco, new(Bench, decoration, 10));
        // This origin was off the land in the test above, and the extension bought here makes room
        // for the second cell.
        Change(ParkUpdateType.place, 11, 0);
        // Two parts are too few to sell three of, or to merge into a bench without paying for the
        // rest.
        _ada.Arrange(player => player.Grant(new RewardItem(RewardType.DecorationPart, Bench, 2)));

        (string Expected, string Actual)[] refusals =
        [
            ("park_already_owned", _ada.Refused(ApiCalls_Park.Extend, new(FirstLand, CurrencyIds.Money))),
            ("park_already_owned", _ada.Refused(ApiCalls_Park.Add, new(1))),
            ("not_available", _ada.Refused(ApiCalls_Park.Extend, new(GiftLand, CurrencyIds.Money))),
            ("level_too_low", _ada.Refused(ApiCalls_Park.Extend, new(LateLand, CurrencyIds.Money))),
            ("invalid_request", _ada.Refused(ApiCalls_Park.Extend, new(FirstLand + 1, CurrencyIds.RainbowCoins))),
            ("park_limit_reached", _ada.Refused(ApiCalls_Park.BuyDeco, new(Bench, decoration, 1))),
            ("invalid_amount", _ada.Refused(ApiCalls_Park.BuyDeco, new(Gravel, path, int.MaxValue))),
            ("level_too_low", _ada.Refused(ApiCalls_Park.BuyDeco, new(Water, ground, 1))),
            ("park_not_enough_parts", _ada.Refused(ApiCalls_Park.SellParts, new(Bench, decoration, 3, false))),
            ("park_not_enough_parts", _ada.Refused(ApiCalls_Park.MergeParts, new(Bench, decoration, 1, AllowCurrency: false))),
            ("not_enough_money", _ada.Refused(ApiCalls_Park.MergeParts, new(Bench, decoration, 1, AllowCurrency: true))),
            ("not_available", _test.NewPlayer().Refused(ApiCalls_Park.View, new(1))),
        ];

        // The calls have been made by now, in the order listed, as the array was filled. They run
        // against one state, so a refusal that changed something could upset a later one.
        Assert.All(refusals, refusal => Assert.Equal(refusal.Expected, refusal.Actual));
        // The 1500 and 2500 are the price of the land and the ten benches together, so the refused
        // calls have taken no money.
        Assert.Equal(Fortune - 1500 - 2500, _ada.User.Money[CurrencyIds.Money]);
    }

    [Fact]
    public void What_no_longer_fits_after_a_change_of_data_goes_back_into_store()
    {
        Change(ParkUpdateType.place, 0, 0);

        var stored = _ada.Read(player =>
        {
            // The first bench covers (0,0) and (1,0), so "over" lies across it, and "lost" has an
            // id the data does not know. Both go in past the usual checks.
            player.Parks.Site(1).Layout.Decorations.AddRange(new("over", Bench, 1, 0, false), new("lost", 9999, 3, 3, false));
            player.Parks.Site(1).Repair();
            return (player.Parks.Site(1).Layout.Decorations.Count, player.Parks.Inventory.GetInventoryAmount(Bench, decoration));
        });

        // One bench stays. The store had two left after placing it and gets "over" back, which
        // makes three, while the unknown piece just leaves the layout.
        Assert.Equal((1, 3), stored);
    }

    [Fact]
    public void The_wire_keeps_its_form()
    {
        var update = ApiCalls_Park.Update.Payload(Update(ParkUpdateType.place, 1, 2));
        var increase = ApiCalls_Park.Increase.Payload(new(Bench, decoration, CurrencyIds.Money));
        // Parsed from the raw answer, so the member names are seen as sent and not as the shared
        // records read them.
        var bought = JObject.Parse(
            ProtocolClient.Send(
                _test.Server, ApiCalls_Park.BuyDeco.Path, _ada.Body(ApiCalls_Park.BuyDeco, new(Bench, decoration, 2))).Text);

        Assert.Equal(
            """{"2026-05-04T10:00:00Z":{"Action":"place","Id":"","X":1,"Y":2,"Decoration":1,"IsMirrored":false}}""",
            Wire.Write(update["Actions"]));
        Assert.Equal("\"decoration\"", ApiCalls_Park.Increase.SignedText(increase));
        Assert.Equal("false", ApiCalls_Park.Collect.SignedText(ApiCalls_Park.Collect.Payload(new(false))));
        // Three benches from the constructor and two bought make five.
        Assert.Equal(5, (int?)bought["decorations"]?["1"]?["AmountStored"]);
    }

    /// <summary>
    /// The action is keyed by the server's present time, and the piece is a bench in park 1. The id
    /// may stay empty, in which case a removal goes by the origin.
    /// </summary>
    private ParkUpdateRequest Update(ParkUpdateType action, int x, int y, string id = "", bool isMirrored = false) =>
        new(1, new() { [_test.Clock.GetUtcNow().UtcDateTime] = new(action, id, x, y, Bench, isMirrored) }, ContestDecorations: false);

    private ParkUpdateResponse Change(ParkUpdateType action, int x, int y, string id = "") =>
        _ada.Call(ApiCalls_Park.Update, Update(action, x, y, id));
}
