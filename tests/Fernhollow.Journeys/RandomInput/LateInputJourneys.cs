using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Journeys.Faults;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Server.Core;
using Fernhollow.Server.Premium;
using Xunit.Sdk;

namespace Fernhollow.Journeys.RandomInput;

/// <summary>Random input and a bad line in every building and kind of garden of a player who has them all.</summary>
/// <remarks>
/// A seed decides the day, the layout, the order of the places and every move. <c>LATE_SEEDS</c> (as in <c>7</c> or <c>1-16</c>) asks
/// for runs that go everywhere, and <c>LATE_MOVES</c> sets their moves in each place.
/// </remarks>
[Long, Untold]
public sealed class LateInputJourneys(ITestOutputHelper output)
{
    private const int ShortRunPlaces = 8, DaysBetweenSeeds = 4;

    /// <summary>One in so many moves on a bad line sets the clock.</summary>
    private const int ClockChanges = 60;

    private static readonly string? s_seeds = Environment.GetEnvironmentVariable("LATE_SEEDS");

    public static TheoryData<int> Seeds => RandomInputJourneys.SeedsIn(s_seeds ?? "1");

    private static int Moves => int.TryParse(Environment.GetEnvironmentVariable("LATE_MOVES"), out var moves) ? moves : 30;

    [Theory, MemberData(nameof(Seeds))]
    public void Random_input_breaks_nothing_in_any_place(int seed)
    {
        using var game = Start(seed);
        var (chance, diary) = (new Random(seed), new Diary(game));
        var monkey = new Monkey(game, chance, diary);
        monkey.TakeOverTheLine();
        GoRound(game, seed, chance, diary, () => "", place =>
        {
            for (var move = 0; move < Moves * place.Size; move++)
            {
                Lead(game, chance, diary, place);
                monkey.Move();
                monkey.Explore();
                game.Step(chance.Next(40));
            }

            game.CheckRepainting();
        });
    }

    [Theory, MemberData(nameof(Seeds))]
    public void A_bad_line_leaves_a_way_on_and_equal_books_in_any_place(int seed)
    {
        using var game = Start(seed);
        var (chance, diary) = (new Random(seed), new Diary(game));
        using var line = new BadLine(game, chance);
        var (monkey, patient) = (new Monkey(game, chance, diary), new PatientPlayer(game, chance));
        GoRound(game, seed, chance, diary, () => line.Trace, place =>
        {
            line.SpoilAtRandom();
            for (var move = 0; move < Moves * place.Size; move++)
            {
                // Most moves would otherwise be spent on the loading screen.
                if (!game.IsPlaying && chance.Next(3) == 0)
                {
                    line.Mend();
                    patient.FindWayBack(() => patient.IsInPlay);
                    line.SpoilAtRandom();
                }

                Lead(game, chance, diary, place);
                monkey.Explore();
                if (chance.Next(ClockChanges) == 0)
                {
                    monkey.SetClock();
                }

                game.Step(TimeSpan.FromSeconds(0.5));
                game.Step(chance.Next(1, 20));
                if (game.IsOver)
                {
                    game.Kill();
                    game.Launch();
                }
            }

            line.Mend();
            patient.OutlastRetries();
        });
    }

    private static Play Start(int seed)
    {
        var game = Play.AsShipped(player => Arrange(player, seed), landscape: seed % 2 == 1, days: seed * DaysBetweenSeeds);

        // This is how the portal reports a wrong password.
        game.AllowErrors("Portal communication error");
        return game;
    }

    /// <summary>Some players are short of money, have two buildings still to give to, or have most lessons still to come, with every storage full.</summary>
    private static void Arrange(Player player, int seed)
    {
        LateProfile.Arrange(player);
        if (seed % 3 == 0)
        {
            (player.User.Money[CurrencyIds.Money], player.User.Money[CurrencyIds.Premium]) = (3000, 20);
            player.State<PremiumState>().LastDailyGift = player.Now.Date.AddDays(-1);
        }

        if (seed % 4 == 0)
        {
            LateProfile.TearDown(player, FeatureType.BiomeHouse);
            LateProfile.TearDown(player, FeatureType.Achievements);
        }

        if (seed % 5 == 0)
        {
            player.KnowAllLessons(
                but: [.. Enum.GetValues<TutorialStep>().Where(step => step is >= TutorialStep.Storage and <= TutorialStep.Park)]);
            foreach (var id in player.Config.Products.Keys.Where(player.Stock.IsUnlocked))
            {
                player.Stock.Add(id, Math.Max(0, player.Stock.Room(id)));
            }
        }
    }

    private static void Lead(Play game, Random chance, Diary diary, Place place)
    {
        for (var step = 0; step < 2 && chance.Next(8) > 0 && place.Approach(game); step++)
        {
            diary.Note($"head for the {place}");
            game.Wait(0.6);
        }
    }

    private void GoRound(Play game, int seed, Random chance, Diary diary, Func<string> trace, Action<Place> play)
    {
        var (wayOn, places) = (new WayOn(game, chance, diary), Place.All.ToArray());
        chance.Shuffle(places);
        foreach (var place in s_seeds is null ? places[..ShortRunPlaces] : places)
        {
            try
            {
                play(place);
                wayOn.FindGarden();
                game.SendBatch();
                game.CompareBooks();
            }
            catch (Exception failure)
            {
                game.SavePicture($"late-{seed}");
                var screen = string.Join(" | ", game.ShownTexts());
                throw new XunitException($"Seed {seed} failed in the {place}.\n{diary}\n{trace()}\nOn screen: {screen}", failure);
            }
        }

        output.WriteLine($"Seed {seed}: {diary.ControlsClicked} controls, {game.Network.Calls.Count} calls.");
        output.WriteLine($"Never met: {string.Join(' ', diary.ScreensNeverMet)}");
        output.WriteLine($"Refused: {string.Join(", ", diary.Refusals)}");
    }
}
