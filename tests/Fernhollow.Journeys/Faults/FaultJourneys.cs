using Fernhollow.Game.Garden;
using Fernhollow.Journeys.Quests;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Faults;

/// <summary>Play on a bad line and in a program that gets killed. FERNHOLLOW_FAULT_SEEDS asks for more runs.</summary>
[Long, Untold]
public sealed class FaultJourneys(ITestOutputHelper output)
{
    private const int Rounds = 8, MovesPerRound = 40;

    private static readonly TimeSpan[] s_clockErrors = [TimeSpan.FromSeconds(40), TimeSpan.FromHours(8), TimeSpan.FromDays(370)];

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, LongRun ?? 5)];

    public static TheoryData<Fault> Faults =>
        LongRun is null ? [Fault.AnswerDropped, Fault.ErrorPage, Fault.WrongShape] : [.. BadLine.Faults];

    private static int? LongRun => int.TryParse(Environment.GetEnvironmentVariable("FERNHOLLOW_FAULT_SEEDS"), out var seeds) ? seeds : null;

    [Theory, MemberData(nameof(Seeds))]
    public void Play_comes_back_with_equal_books(int seed)
    {
        var chance = new Random(seed);
        using var game = Play.AfterTutorial(Prosper);
        using var line = new BadLine(game, chance);
        var player = new PatientPlayer(game, chance);
        game.AllowErrors("Error reading gamestats offlinedata");
        Explained(line, () =>
        {
            for (var round = 0; round < Rounds; round++)
            {
                PlayRound(game, line, player, chance);
            }

            // A receipt that could not be handed in is handed in at the next start.
            game.Restart();
            player.ComeToRest();
            Assert.Equal(player.Payments, game.OnServer(stored => stored.User.BoughtPackages.Values.Sum()));
        });
        output.WriteLine($"{line.Spoiled} of {game.Network.Calls.Count} requests spoiled: "
            + string.Join(", ", game.Network.Calls.CountBy(path => path).Select(calls => $"{calls.Value} {calls.Key}")));
    }

    [Theory, MemberData(nameof(Faults))]
    public void A_first_start_survives_a_fault_in_any_one_call(Fault fault)
    {
        using var game = Play.NewPlayer();
        var (calls, grant) = (game.Network.Calls.Distinct().ToList(), (game.Coins, game.Premium));
        using var line = new BadLine(game, new Random(1));
        var player = new PatientPlayer(game, new Random(1));
        foreach (var call in calls)
        {
            game.Kill();
            game.SwitchProfile($"device {calls.IndexOf(call)}");
            var spoiled = line.Spoiled;
            line.Plan = path => path == call && line.Spoiled == spoiled ? fault : Fault.None;
            Explained(line, () =>
            {
                line.Note($"a new device, on which {call} will fail");
                game.Launch();
                player.FindWayBack(() => player.IsInPlay);
                Assert.Equal((spoiled + 1, grant), (line.Spoiled, (game.Coins, game.Premium)));
                game.CompareBooks();
            });
        }
    }

    private static void Prosper(Player player)
    {
        player.StandAt(level: 6, 3003, 3201, 3301);
        player.Wallet.Add(CurrencyIds.Premium, 200);
        player.User.Products.Values.Where(item => item.Level > 0).ToList().ForEach(item => item.Amount = 60);
    }

    private static void PlayRound(Play game, BadLine line, PatientPlayer player, Random chance)
    {
        line.SpoilAtRandom();
        FileStream? held = null;
        for (var move = 0; move < MovesPerRound; move++)
        {
            player.Move();
            if (chance.Next(2 * MovesPerRound) == 0)
            {
                line.Note("killed");
                held?.Dispose();
                game.Kill();
                held = SpoilFile(line, chance);
                game.Launch();
            }
            else if (chance.Next(MovesPerRound) == 0)
            {
                LookAway(game, line, chance);
            }
        }

        line.Mend();
        player.ComeToRest();
        held?.Dispose();
        game.CompareBooks();
        Assert.Equal(
            game.OnServer(stored => stored.Garden(GardenManager.Instance.ActualGardenId).Plots.Select(plot => plot.Crop?.ProductId ?? -1)),
            game.Fields.Select(each => each.GetPlantedProduct()));
    }

    /// <summary>Cuts a file short, or holds it as another program would.</summary>
    private static FileStream? SpoilFile(BadLine line, Random chance)
    {
        var file = chance.GetItems(Directory.GetFiles(Application.DataFolder, "*", SearchOption.AllDirectories), 1)[0];
        var isHeld = chance.Next(2) == 0;
        line.Note($"{Path.GetFileName(file)} is {(isHeld ? "held" : "damaged")}");
        if (isHeld)
        {
            return File.Open(file, FileMode.Open, FileAccess.Read, FileShare.None);
        }

        using var damaged = File.OpenWrite(file);
        damaged.SetLength(chance.NextInt64(damaged.Length + 1));
        return null;
    }

    // Up to half of the times for so long that the game starts afresh.
    private static void LookAway(Play game, BadLine line, Random chance)
    {
        if (chance.Next(3) == 0)
        {
            var error = chance.GetItems(s_clockErrors, 1)[0] * chance.GetItems([-1, 1], 1)[0];
            line.Note($"the clock is set by {error}");
            game.Clock.Jump(error);
            return;
        }

        var (isAsleep, time) = (chance.Next(2) == 0, TimeSpan.FromMinutes(chance.Next(30)));
        line.Note($"{(isAsleep ? "asleep" : "minimised")} for {time}");
        if (isAsleep)
        {
            game.Clock.Jump(time);
            return;
        }

        game.Host.SetPaused(true);
        game.Step();
        game.Clock.Advance(time);
        game.Host.SetPaused(false);
    }

    private static void Explained(BadLine line, Action play)
    {
        try
        {
            play();
        }
        catch (XunitException failure)
        {
            throw new XunitException($"{failure.Message}\nThe line:\n{line.Trace}", failure);
        }
    }
}
