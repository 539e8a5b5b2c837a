/*
 * Plays the monkey against a whole game, from one of four starting states, and checks at intervals
 * that the player can still get on and that the books agree. Begin brings the game to its start
 * before answers are delayed, so the opening runs on a prompt line. Then moves alternate with a
 * frequent check of the painting and a rarer, longer one. A failure is wrapped with the seed, the
 * move, the diary and what was on screen.
 */
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Server.Core;
using Xunit.Sdk;

namespace Fernhollow.Journeys.RandomInput;

/// <summary>Random input logs no error, keeps the books equal and always leaves a way on.</summary>
/// <remarks>
/// A seed decides the start, the layout and every move. <c>MONKEY_SEEDS</c> (as in <c>7</c> or <c>1-16</c>) and <c>MONKEY_MOVES</c>
/// replace the short runs by others.
/// </remarks>
[Long, Untold]
public sealed class RandomInputJourneys(ITestOutputHelper output)
{
    private const int ShortRun = 400, LongRun = 20_000, MovesBetweenChecks = 400, MovesBetweenPictures = 20;

    private static readonly string? s_seeds = Environment.GetEnvironmentVariable("MONKEY_SEEDS");

    private enum Start { NewPlayer, MidTutorial, AfterTutorial, Rich }

    public static TheoryData<int> Seeds => SeedsIn(s_seeds ?? "2-5");

    /// <summary>
    /// A number in MONKEY_MOVES wins. Without one, naming seeds by hand makes the run long, and the
    /// default seeds run short.
    /// </summary>
    private static int Moves =>
        int.TryParse(Environment.GetEnvironmentVariable("MONKEY_MOVES"), out var moves) ? moves : s_seeds is null ? ShortRun : LongRun;

    [Theory, MemberData(nameof(Seeds))]
    public void Random_input_breaks_nothing(int seed)
    {
        // Seed 5 gives 5 % 4 = 1, MidTutorial, and 5 / 4 % 2 = 1, portrait. Eight seeds in a row
        // cover each start in both layouts; the default 2-5 covers each start once.
        var (start, landscape, chance) = ((Start)(seed % 4), seed / 4 % 2 == 0, new Random(seed));
        using var game = new Play(landscape, data: _ => Play.Everything) { AsksForConsent = start == Start.NewPlayer };

        // This is how the portal reports a wrong password.
        game.AllowErrors("Portal communication error");
        var diary = new Diary(game);
        var (monkey, wayOn) = (new Monkey(game, chance, diary), new WayOn(game, chance, diary));
        // The move is declared outside the try so that the failure text can name it; move 0 means
        // that the start itself failed.
        var (run, move) = ($"Seed {seed} ({start}, {(landscape ? "landscape" : "portrait")})", 0);
        try
        {
            Begin(game, start, chance);
            monkey.TakeOverTheLine();
            while (++move <= Moves)
            {
                monkey.Move();
                if (move % MovesBetweenPictures == 0)
                {
                    game.CheckRepainting();
                }

                // The last move is checked too, so a run shorter than the interval still gets one
                // full check. The way on comes first because it ends in a garden at rest, and the
                // batch goes out before the books are compared.
                if (move % MovesBetweenChecks == 0 || move == Moves)
                {
                    wayOn.Find();
                    game.SendBatch();
                    game.CompareBooks();
                }
            }
        }
        catch (Exception failure)
        {
            // Picture and texts are taken here because the game is still open; it is disposed only
            // when the method is left.
            game.SavePicture($"monkey-{seed}");
            var (screen, refusals) = (string.Join(" | ", game.ShownTexts()), string.Join(", ", diary.Refusals));
            throw new XunitException($"{run} failed at move {move}.\n{diary}\nOn screen: {screen}\nRefused: {refusals}", failure);
        }

        output.WriteLine($"{run}: {Moves} moves on {diary.ControlsClicked} controls, {game.Network.Calls.Count} calls, "
            + $"level {game.User.Level}, {diary.Screens.Count} screens: {string.Join(' ', diary.Screens)}");
        output.WriteLine($"Refused: {string.Join(", ", diary.Refusals)}");
    }

    internal static TheoryData<int> SeedsIn(string range)
    {
        // A single number is both first and last end: 7 gives 7 - 7 + 1 = 1 seed, and 1-16 gives
        // 16.
        var ends = range.Split('-').Select(int.Parse).ToList();
        return [.. Enumerable.Range(ends[0], ends[^1] - ends[0] + 1)];
    }

    private static void Begin(Play game, Start start, Random chance)
    {
        if (start == Start.NewPlayer)
        {
            game.Launch();
            return;
        }

        // The first run is played, not stored, so that nothing is silenced that a real player would meet.
        game.Start();
        var pupil = new Pupil(game);
        // MidTutorial stops after 5 to 49 moves, or sooner on graduation; the other starts play
        // until the pupil has graduated.
        for (var left = start == Start.MidTutorial ? chance.Next(5, 50) : int.MaxValue; left > 0 && !pupil.HasGraduated; left--)
        {
            pupil.NextMove().Move();
        }

        if (start == Start.Rich)
        {
            game.Restart(player => Enrich(player, level: chance.Next(12, 40)), away: TimeSpan.FromDays(3));
        }
    }

    private static void Enrich(Player player, int level)
    {
        player.StandAt(level);
        player.Wallet.Add(CurrencyIds.Money, 50_000_000);
        player.Wallet.Add(CurrencyIds.Premium, 100_000);
        player.Wallet.Add(CurrencyIds.RainbowCoins, 1_000_000);
        player.User.BoostFields = 8;
        // The keys are copied first, so the loop holds even if adding stock changes the
        // dictionary.
        foreach (var product in player.User.Products.Keys.ToList())
        {
            player.Stock.Add(product, 40);
        }
    }
}
