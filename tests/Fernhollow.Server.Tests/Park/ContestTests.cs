/*
 * Runs the contests, the park pins of a contest, the cashback and the pair game against a server
 * whose clock the tests move. WaitFor brings the clock to a contest of the wanted kind, and the
 * test then acts as Ada, who has the needed features and level. Points, pieces and payments are
 * often put straight into her state, so that a test reaches the rule it checks without playing up
 * to it. Several tests then cross the end of a contest, and there the order of advancing and
 * calling decides the result.
 */
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Park;
using Fernhollow.Server.Park.Contests;

namespace Fernhollow.Server.Tests.Park;

public sealed class ContestTests : IDisposable
{
    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public ContestTests()
    {
        _ada = _test.NewPlayer("Ada", FeatureType.ParkContests, FeatureType.Park, FeatureType.PairGame);
        // The 2000 premium must cover both payments of the cashback test, 1001 and 500.
        _ada.Arrange(player => (player.User.Level, player.User.Money[CurrencyIds.Premium]) = (player.Config.ContestLevel, 2000));
    }

    private DateTime Now => _test.Clock.GetUtcNow().UtcDateTime;

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Only_the_lowest_reached_threshold_is_paid_and_only_once()
    {
        var contest = WaitFor(ParkContestType.garden).Id;
        _ada.Arrange(player => player.Contests.Progress.AddPoints(contest, 160));
        // With 160 points, 270 is out of reach, but 150 is refused too while the lower reward of
        // 60 waits. 61 shows that a number near a threshold does not count as one.
        Assert.All([150, 61, 270], points => Assert.Equal("contest_reward_not_reached", Refusal(points)));
        // The park has a reward call of its own, which does not pay out a garden contest.
        Assert.Equal(Errors.InvalidRequest, _ada.Refused(ApiCalls_Park.CollectEventReward, new(contest, 60)));

        Assert.Equal(60, _ada.Call(ApiCalls_Contest.CollectReward, new(contest, 60)).Collected);
        Assert.Equal(Errors.AlreadyRewarded, Refusal(60));

        string Refusal(int points) => _ada.Refused(ApiCalls_Contest.CollectReward, new(contest, points));
    }

    [Fact]
    public void Unripe_harvests_and_those_after_the_end_score_nothing_and_are_not_refused()
    {
        var contest = WaitFor(ParkContestType.garden);
        // The harvest of field 0 comes in the same batch as its planting, so it is unripe and
        // scores nothing. The crop must survive it, since the harvest an hour later brings the
        // single point.
        Work(new(0, FieldActionType.plant), new(1, FieldActionType.plant), new(0, FieldActionType.harvest), new(99, FieldActionType.plant));
        _test.Clock.Advance(TimeSpan.FromHours(1));
        Work(new ContestFieldAction(0, FieldActionType.harvest));
        // One second past the end, the ripe field 1 is harvested without a score and without an
        // error.
        _test.Clock.Advance(contest.End - Now + TimeSpan.FromSeconds(1));
        Work(new ContestFieldAction(1, FieldActionType.harvest));
        Assert.Equal(1, _ada.Call(ApiCalls_Contest.Overview).Progress!.Single().Points);

        void Work(params ContestFieldAction[] actions) =>
            _ada.Call(ApiCalls_Contest.GardenApply, new(new() { [Now] = [.. actions] }, contest.Id, Now));
    }

    [Fact]
    public void A_pin_waits_for_its_cooldown_and_its_decoration_takes_part_again_when_its_festival_returns()
    {
        var contest = WaitFor(ParkContestType.park);
        var kind = _test.Server.Data.Config.ParkContestDecoration.Values.First(piece => piece.ContestId == contest.Id);
        // The piece is added to the store and placed within the Read, which hands back the id that
        // the pin calls need.
        var pin = new ParkCollectPinRequestData(1, _ada.Read(player =>
        {
            player.Parks.Inventory.AddContestDecoration(kind.Id, 1);
            return player.Parks.Site(1).Place(ParkDecorationType.contestdecoration, kind.Id, 4, 8).Id;
        }));
        Assert.Equal("contest_pin_not_ready", _ada.Refused(ApiCalls_Park.CollectEventPin, pin));

        // The next park contest is another festival, in which the piece has no part. The one after
        // it brings the piece's own festival back, and by then the cooldown has long passed.
        WaitFor(ParkContestType.park);
        Assert.Equal("Contest_Over", _ada.Refused(ApiCalls_Park.CollectEventPin, pin));
        WaitFor(ParkContestType.park);
        Assert.Equal(kind.PointsAmount, _ada.Call(ApiCalls_Park.CollectEventPin, pin).Points);
        Assert.Equal("contest_pin_not_ready", _ada.Refused(ApiCalls_Park.CollectEventPin, pin));
    }

    [Fact]
    public void Cashback_is_rounded_up_and_paid_once_after_the_end()
    {
        var contest = new ContestLoadGardenRequestData(WaitFor(ParkContestType.cashback).Id);
        _ada.Arrange(player => player.Wallet.Pay(CurrencyIds.Premium, 1001));
        Assert.Equal("cashback_still_running", _ada.Refused(ApiCalls_Contest.CashbackCollect, contest));

        _test.Clock.Advance(TimeSpan.FromDays(5));
        _ada.Arrange(player => player.Wallet.Pay(CurrencyIds.Premium, 500));
        // 251 is a quarter of 1001, which is 250.25, rounded up. The 500 paid after the end would
        // have made it 376.
        Assert.Equal(251, _ada.Call(ApiCalls_Contest.CashbackCollect, contest).RewardedCoins);
        Assert.Equal(Errors.AlreadyRewarded, _ada.Refused(ApiCalls_Contest.CashbackCollect, contest));
    }

    /// <summary>
    /// The literal order holds each number from 1 to 10 twice. A change in the shuffle would deal
    /// other boards for the same seed, and the flip test below relies on working out the board
    /// itself.
    /// </summary>
    [Fact]
    public void The_shuffle_is_fixed_by_its_seed() => Assert.Equal(
        [1, 2, 5, 5, 7, 8, 9, 1, 9, 3, 6, 4, 4, 8, 3, 10, 7, 6, 10, 2], PairRules.GeneratePairs("abc").Select(card => (int)card));

    [Fact]
    public void Flips_are_judged_by_the_board_last_sent_and_refused_outside_a_fair_twice_or_without_tries()
    {
        _ada.Call(ApiCalls_PairGame.Overview);
        Assert.Equal("pairgame_closed", _ada.Refused(ApiCalls_PairGame.Flip, new(0, 1)));
        _test.Clock.Advance(TimeSpan.FromDays(4));
        // The board follows from the player's id and the date in the answer, so the test can find
        // the pairs without being shown them.
        var cards = PairRules.GeneratePairs(_ada.Id + _ada.Call(ApiCalls_PairGame.Overview).Date);
        // The day changes without a new overview, so the flip must still be judged by yesterday's
        // board.
        _test.Clock.Advance(TimeSpan.FromDays(1));
        var twin = Array.LastIndexOf(cards, cards[0]);
        Assert.Equal([0, twin], _ada.Call(ApiCalls_PairGame.Flip, new(0, twin)).Flipped);

        // One of three cards at most is the twin, so at least two unflipped ones remain.
        var free = Enumerable.Range(1, 3).Where(card => card != twin).ToList();
        // In turn: a pair already found, one card twice, an index just past the 20 cards, and a
        // negative index.
        FlipPairRequestData[] invalid = [new(0, twin), new(free[0], free[0]), new(free[0], 20), new(-1, free[0])];
        Assert.All(invalid, flip => Assert.Equal("pairgame_invalid_cards", _ada.Refused(ApiCalls_PairGame.Flip, flip)));
        _ada.Arrange(player => player.State<PairBoard>().TriesLeft = 0);
        Assert.Equal("pairgame_no_tries", _ada.Refused(ApiCalls_PairGame.Flip, new(free[0], free[1])));
        // Asking for the overview on the new day deals a new board, so the pair found before is
        // gone.
        Assert.Empty(_ada.Call(ApiCalls_PairGame.Overview).Flipped);
    }

    /// <summary>
    /// Moves on by at least one week even if such a contest is running now, so a second call gives
    /// a later one. The data is read again on each turn, because the server renews its calendar as
    /// time passes. The kind must occur in the calendar, or the loop does not end.
    /// </summary>
    private DataParkContest WaitFor(ParkContestType kind)
    {
        do
        {
            _test.Clock.Advance(TimeSpan.FromDays(7));
        }
        while (_test.Server.Data.Config.ActiveContest(kind, Now) is null);
        return _test.Server.Data.Config.ActiveContest(Now)!;
    }
}
