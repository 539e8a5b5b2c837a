/*
 * Builds a database from a stored SQL script and lets the current game open it as an existing
 * player. The constructor fills a temporary folder, the journey uses that folder as the server's
 * store, and Dispose deletes it. The profile is first checked on the server, before the game
 * starts, then in the started game, and finally by playing on until the next quest is done. A loss
 * can thus be traced to the stored data, the loading or the play itself.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Journeys.Playthrough;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Park;
using Fernhollow.Server.Quests;
using Fernhollow.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Fernhollow.Journeys.Core;

/// <summary>A profile of the first version, which every later one must be able to play.</summary>
[Untold]
public sealed class OldProfileJourneys : IDisposable
{
    private const string PlayerId = "31c9bdcf3e2be309d57c2a16", Passphrase = "4ac65f9344fb854a186a12e7fdd056fa86d8bf5a3dd73d11";
    private const int ShownGarden = 2101, LastBiomeQuest = 3505, NextBiomeQuest = 3506, Crops = 158, LandOfLevel14 = 104;

    private static readonly DateTimeOffset s_lastPlayed = new(2026, 5, 7, 8, 6, 0, TimeSpan.Zero);

    private static readonly FeatureType[] s_features =
    [
        FeatureType.Quest, FeatureType.Storage, FeatureType.Bank, FeatureType.Summerrain, FeatureType.GardenSelection,
        FeatureType.PremiumShop, FeatureType.DailyQuest, FeatureType.Piggybank, FeatureType.OfferCalendar,
    ];

    /// <summary>
    /// xUnit creates the class anew for each test, so each one gets a folder of its own.
    /// </summary>
    private readonly DirectoryInfo _store = Directory.CreateTempSubdirectory("fernhollow-old-");

    public OldProfileJourneys()
    {
        using var script = new StreamReader(GetType().Assembly.GetManifestResourceStream("Level20.sql")!);
        // Without pooling the file is released as soon as the connection is disposed; a pooled one
        // could keep it open and hinder the deletion of the folder.
        using var database = new SqliteConnection($"Data Source={Path.Combine(_store.FullName, Database.FileName)};Pooling=false");
        // One transaction around the script makes it load completely or not at all, and spares a
        // disk write for each statement.
        using var command = new SqliteCommand($"BEGIN;\n{script.ReadToEnd()}COMMIT;", database);
        database.Open();
        command.ExecuteNonQuery();
    }

    public void Dispose() => _store.Delete(recursive: true);

    [Fact]
    public void The_player_finds_everything_and_plays_on()
    {
        using var game = new Play(store: _store.FullName);
        // The clock returns to the time of the last play, so crops and timed offers are not judged
        // by the time that has passed since.
        game.Clock.SetUtcNow(s_lastPlayed);
        // Must come before the start, so that the game signs in as the stored player instead of
        // creating a new one.
        Credentials.TryStore(PlayerId, Passphrase);
        Assert.Contains(TutorialStep.Rainbow, game.SavedLessons);
        game.OnServer(player =>
        {
            Assert.Equal(Crops, player.Gardens.Owned.Values.Sum(garden => garden.Plots.Count(plot => plot.Crop is not null)));
            Assert.All(s_features, feature => Assert.True(player.HasEarned(feature), $"{feature} is lost."));
            Assert.Contains(player.Inbox, entry => (int?)entry["AchievementId"] == 8);
            // A newly created player searches in lower case for a name stored as "Ada", and must
            // get the very object that is loaded here, not a second copy.
            Assert.Same(player, player.Session.Players.Search("ada", player.Session.Players.Create().Player, 1).Single());

            // The lessons that have been added since have journeys of their own.
            player.KnowAllLessons();
        });

        game.Start();

        Assert.Equal(("Ada", 20, 41203, 166, 45), (game.User.UserName, game.User.Level, game.Coins, game.Premium, game.Stock(1)));
        Assert.Equal([1, 2, 3], game.User.UnlockedBiomes);
        Assert.Equal(ShownGarden, GardenManager.Instance.ActualGardenId);
        Assert.All(s_features, feature => Assert.True(FeatureManager.IsUnlocked(feature), $"{feature} is locked."));
        Assert.Contains(LandOfLevel14, game.OnServer(player => player.Parks.State.Extensions));
        Assert.Equal(QuestState.Finished, QuestManager.Instance.GetQuestState(LastBiomeQuest));

        // The diary's output is thrown away; only the gardener's progress matters here.
        var diary = new Diary(game, _ => { });
        // Quest 3505 is already finished, so reaching the end of 3506 shows that the old story can
        // be continued.
        new Gardener(game, Habits.Keen, diary).PlayOn(until: () => game.OnServer(player => player.HasFinished(NextBiomeQuest)));
        game.Quit();
    }
}
