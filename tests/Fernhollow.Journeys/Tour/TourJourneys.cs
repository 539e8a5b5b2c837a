/*
 * Takes one late player through the stops of Stop.All and judges what appears there. Both tests go
 * through GoRound, which opens, awaits and closes each stop and offers one callback before the
 * wait and one after it. The first test looks for faults in the picture and for screens that were
 * missed; the second goes round twice and lets StaleParts compare reopened screens with new ones.
 * Findings are gathered and asserted at the end, so one long run reports them together.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Guild.Gifts;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Journeys.Tour;

[Long]
public sealed class TourJourneys
{
    private const int DaysToThePairGame = 4;
    private const double SpringSeconds = 0.5;

    [Theory, BothLayouts]
    public void Every_screen_and_place_opens_for_a_late_player(bool landscape)
    {
        using var game = Start(landscape);
        var (shown, faults) = (new HashSet<Type>(), new List<string>());
        GoRound(game, shows: stop =>
        {
            shown.UnionWith(game.FindAll<Screen>().Where(screen => !screen.IsClosing).Select(screen => screen.GetType()));
            game.Tell(stop.Name);
            Node[] scenery = [.. game.FindAll<PanZoomView>(), .. game.FindAll<GardenStage>()];
            faults.AddRange(game.PictureFaults(scenery).Distinct().Select(fault => $"{stop.Name}: {fault}"));
        });
        Assert.True(faults is [], string.Join('\n', faults));

        // The friend package is out of season.
        Assert.Empty(Stop.Screens.Except(shown).Except([typeof(UIGuildMemberCurrencyPopup)]));
    }

    [Fact]
    public void A_screen_that_is_opened_again_shows_what_a_new_one_shows()
    {
        using var game = Start(landscape: true);
        // The first round leaves the lists scrolled to the end, so a reopened screen that keeps
        // its old state differs from a new one.
        GoRound(game, shows: _ => game.FindAll<ScrollView>().ForEach(list => list.ScrollToEnd()));

        // Meanwhile the player comes by some of everything that is for sale.
        foreach (var offer in SubModule_Premium.Instance.Offers.Values.SelectMany(offers => offers))
        {
            PaymentManager.Instance.AddPremiumOfferRewards(offer);
        }

        List<string> faults = [];
        // StaleParts is lazy; AddRange runs it to its end here, so the second screen is opened and
        // compared before GoRound closes the stop.
        GoRound(game, opens: stop => faults.AddRange(StaleParts(game, stop)));
        Assert.True(faults is [], string.Join('\n', faults));
    }

    /// <summary>Opens another screen of the same kind in front of the old one, and compares them.</summary>
    private static IEnumerable<string> StaleParts(Play game, Stop stop)
    {
        // There is one town, and a purchase is celebrated with pictures drawn by chance.
        if (stop.OpenAnother is { } open && stop.Name is not (nameof(UICity) or nameof(UIPaymentReward)))
        {
            open();
            game.Settle();
            game.Wait(SpringSeconds);
            // The first match is taken for the reopened screen and the last for the new one; with
            // fewer than two there is nothing to compare.
            if (game.FindAll<Screen>().FindAll(screen => screen.GetType().Name == stop.Name) is [var old, .., var fresh])
            {
                var (shown, expected) = (old.Contents(), fresh.Contents());
                foreach (var part in shown.Keys.Union(expected.Keys))
                {
                    // A part missing on one side counts as zero: one found twice on the old screen
                    // only is reported as 2 times, not 0.
                    if ((shown.GetValueOrDefault(part), expected.GetValueOrDefault(part)) is var (times, due) && times != due)
                    {
                        yield return $"{stop.Name} shows {part} {times} times, not {due}.";
                    }
                }
            }
        }
    }

    private static Play Start(bool landscape)
    {
        var game = Play.AsShipped(Stop.Arrange, landscape, DaysToThePairGame);

        // The sample rewards are not the server's.
        game.BooksMustAgree = false;
        return game;
    }

    private static void GoRound(Play game, Action<Stop>? opens = null, Action<Stop>? shows = null)
    {
        // Stop.All picks its next stop by what is on show at that moment, so it must be walked
        // lazily and not be turned into a list first.
        foreach (var stop in Stop.All())
        {
            stop.Open();
            opens?.Invoke(stop);
            game.WaitUntil(stop.HasArrived, what: $"the {stop.Name} is shown");
            game.Wait(SpringSeconds);
            shows?.Invoke(stop);
            stop.Close();
        }
    }
}
