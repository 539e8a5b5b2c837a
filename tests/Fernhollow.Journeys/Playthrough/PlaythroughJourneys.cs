using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;
using Xunit.Abstractions;

namespace Fernhollow.Journeys.Playthrough;

public sealed class PlaythroughJourneys(ITestOutputHelper output)
{
    private const int ShortRun = 6;

    private static int Goal => int.TryParse(Environment.GetEnvironmentVariable("PLAY_TO_LEVEL"), out var level) ? level : ShortRun;

    [Fact]
    public void A_new_player_gets_far_without_paying()
    {
        using var game = Play.NewPlayer(data: _ => GameData.Load(new ServerOptions().ContentFolder));
        var diary = new Diary(game, output.WriteLine);

        new Gardener(game, diary).PlayTo(Goal);
        game.Quit();

        Assert.InRange(diary.TimeToLevel[2].TotalMinutes, 0, 5);
        Assert.InRange(diary.TimeToLevel[5].TotalMinutes, 0, 30);
    }
}
