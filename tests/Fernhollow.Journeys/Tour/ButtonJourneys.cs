/*
 * Clicks every button that a ButtonTour reaches twice and collects faults instead of stopping at
 * the first. There is one test case for each feature, and its screens share one tour. The tour
 * yields a button, FaultsOfDoubleClick clicks it and compares the game before and after, and the
 * tour then moves on. The list of sent requests is filled by the delayed network while the clicks
 * run.
 */
using System.Text.RegularExpressions;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Testing;
using Newtonsoft.Json.Linq;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Tour;

/// <summary>Each button of each screen, clicked twice in a row on a slow line, as by an impatient player.</summary>
[Long]
public sealed class ButtonJourneys
{
    /// <summary>
    /// Long enough for the second click to fall while the first call is still unanswered.
    /// </summary>
    private const double AnswerSeconds = 0.3;

    public static TheoryData<string> Features => [.. Stop.Screens.Select(Stop.FeatureOf).Distinct()];

    [Theory, MemberData(nameof(Features))]
    public void A_double_click_makes_a_call_once_and_leaves_the_books_equal(string feature)
    {
        List<string> sent = [], faults = [];
        var last = "its opening";
        using var tour = new ButtonTour(Stop.Screens.FindAll(screen => Stop.FeatureOf(screen) == feature), SlowDown);
        try
        {
            foreach (var reached in tour.Buttons())
            {
                last = reached.Name;
                // Emptied for each button, so that only requests of the same double click are
                // compared.
                sent.Clear();
                // FaultsOfDoubleClick is lazy; AddRange runs it to its end, clicks included,
                // before the tour looks for the next button.
                faults.AddRange(FaultsOfDoubleClick(tour, reached, sent));
            }
        }
        catch (XunitException failure)
        {
            // A failure inside the tour ends it, but the faults found so far are still reported,
            // with the last button reached as the likely cause.
            faults.Add($"{last} leads to: {failure.Message}");
        }

        Assert.True(faults is [], string.Join('\n', faults));

        // Given to the tour as its preparation, so each game it starts anew is slowed and recorded
        // too.
        void SlowDown(Play game) => game.DelayAnswers(() => AnswerSeconds, answer => sent.AddRange(Identity(answer.RequestMessage!)));
    }

    private static IEnumerable<string> FaultsOfDoubleClick(ButtonTour tour, ReachableButton reached, List<string> sent)
    {
        var (game, difference, before) = (tour.Game, tour.Game.Difference(), Look(tour.Game));
        var isOfUse = false;
        // Described before the clicks, since they may remove the button or its screen.
        var button = $"{reached.Button.FindAbove<Screen>()?.GetType().Name} {string.Join(' ', Outline.Of(reached.Button))}";
        var calls = tour.CallsOf(() =>
        {
            game.ClickAt(reached.Point);
            // Looked at between the clicks, because the second may undo the first, as with a
            // switch.
            isOfUse = Look(game) != before;
            game.ClickAt(reached.Point);
        });

        if (calls.Count > 0)
        {
            Story.Tell($"by {button}");
        }

        // A choice of amounts may be at its limit already.
        if (reached.Button is TextButton { ActiveInScene: true } and not AmountButton && calls.Count == 0 && !isOfUse
            && !game.Host.QuitRequested && Look(game) == before)
        {
            yield return $"{reached.Name} does nothing";
        }

        // Two equal entries shrink under Distinct, so 2 sent and 1 distinct is a repeated request.
        if (sent.Distinct().Count() < sent.Count)
        {
            yield return $"{reached.Name} sends {string.Join(", ", sent)}";
        }

        // A closing screen does not count, so one that is being replaced by its own kind is no
        // fault.
        var open = game.FindAll<Screen>().FindAll(screen => !screen.IsClosing).ConvertAll(screen => screen.GetType().Name);
        if (open.Distinct().Count() < open.Count)
        {
            yield return $"{reached.Name} opens one screen twice: {string.Join(", ", open)}";
        }

        // Compared with the difference before the clicks, so one that was already there is not
        // blamed on this button.
        if (calls.Count > 0 && game.Difference() is var now && now != difference)
        {
            yield return $"{reached.Name} parts the books by {string.Join(", ", calls)}\n{now}";
        }
    }

    /// <summary>All that a click can change for the player's eyes. Countdowns also change by themselves.</summary>
    private static string Look(Play game) => Regex.Replace(
        string.Join('\n', game.FindAll<Screen>().SelectMany(screen => screen.Contents().Keys.Append($"{screen} {screen.IsClosing}"))
            .Concat(game.ShownTexts()).Append($"{game.Platform.OpenedUrls.Count} pages")),
        @"\d+( ?[hms]|:\d+)", "");

    /// <summary>What is the same for two requests that ask for the same change.</summary>
    private static IEnumerable<string> Identity(HttpRequestMessage request)
    {
        // Requests without a body are left out and may be repeated.
        if (request.Content is { } content)
        {
            var envelope = JObject.Parse(content.Unpacked());
            yield return $"{request.RequestUri?.AbsolutePath} {envelope["Signature"]}";
        }
    }
}
