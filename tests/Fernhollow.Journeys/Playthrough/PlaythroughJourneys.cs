/*
 * Lets a Gardener play long stretches of the game and checks how far and how fast the player gets.
 * Two journeys begin with a new profile and go through PlayTo, which settles the goal, plays, and
 * applies the checks that belong to the levels reached. The others start after the tutorial with
 * an arranged profile and play until one particular result shows. Results are read from the
 * client's state, from the diary or through OnServer. A goal that stays out of reach ends in a
 * failure raised by the Gardener's own limits.
 */
using Fernhollow.Game.Attractions.Pairs;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Journeys.Dwarves;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Park;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Park;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Content;
using Fernhollow.Server.Core;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Journeys.Playthrough;

/// <summary>The shipped game, from a new profile on. PLAY_TO_LEVEL sends both players further.</summary>
[Long, Untold]
public sealed class PlaythroughJourneys(ITestOutputHelper output)
{
    /// <summary>
    /// The levels are goals or the points from which a check in PlayTo applies; Dunes is looked up
    /// among the unlocked biomes.
    /// </summary>
    private const int FirstHourLevel = 8, StoryLevel = 15, TownLevel = 30, PurseLevel = 40, LateLevel = 45, TopLevel = 50, Dunes = 2;

    /// <summary>These take gems, or more luck than a run can count on.</summary>
    private static readonly Deed[] s_optionalDeeds = [Deed.GuildPremiumDonated, Deed.PairGames];

    /// <summary>The shop has a step, but no lesson.</summary>
    private static IEnumerable<TutorialStep> LessonsToCome =>
        Enum.GetValues<TutorialStep>().Where(step => step != TutorialStep.PremiumShop && !TutorialManager.IsComplete(step));

    /// <summary>
    /// PlayTo makes the checks that depend on the goal, and this journey adds the pace of the early
    /// levels. A higher PLAY_TO_LEVEL lengthens the run but leaves these limits as they are.
    /// </summary>
    [Fact]
    public void A_keen_player_reaches_level_15_at_the_promised_pace_without_paying()
    {
        var diary = PlayTo(StoryLevel, Habits.Keen, landscape: true);

        Assert.InRange(diary.TimeToLevel[2].TotalMinutes, 0, 5);
        Assert.InRange(diary.TimeToLevel[5].TotalMinutes, 0, 30);
        // The limit of two minutes covers the levels up to 8 and leaves longer lulls after that
        // alone.
        Assert.All(diary.LullBeforeLevel.Where(lull => lull.Key <= FirstHourLevel), lull => Assert.InRange(lull.Value.TotalMinutes, 0, 2));
    }

    /// <summary>
    /// With the plain goal of level 8 the checks in PlayTo are all skipped, so what is tested is
    /// that the player arrives without getting stuck.
    /// </summary>
    [Fact]
    public void A_casual_player_who_only_minimises_the_window_gets_on_too() => PlayTo(FirstHourLevel, Habits.Casual, landscape: false);

    /// <summary>
    /// Starts at level 45 with all buildings donated and plenty of coins, so that neither levels
    /// nor money hold up the lessons.
    /// </summary>
    [Fact]
    public void A_player_who_starts_late_meets_the_towns_lessons_one_after_another()
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.StandAt(LateLevel, 3013);
                player.Donated([.. player.Config.Donation.Values.Select(target => target.Feature)]);
                player.Grant(new RewardItem(RewardType.Currency, CurrencyIds.Money, 500_000));
            },
            data: Shipped,
            neighbours: true);
        var diary = new Diary(game, _ => { });

        // Ends when no lesson but Donation is open. All is also true for an empty sequence, so
        // having completed that one as well does no harm.
        new Gardener(game, Habits.Keen, diary).PlayOn(until: () => LessonsToCome.All(step => step == TutorialStep.Donation));

        // Called by hand for the reason given at the end of PlayTo.
        game.Quit();
    }

    /// <summary>
    /// The hundred daily quests are counted beforehand, so the player has only to collect. Four
    /// collected achievements end the run.
    /// </summary>
    [Fact]
    public void A_player_with_the_building_collects_what_they_have_achieved()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(10);
            player.Donated(FeatureType.Achievements);
            player.Count(Deed.DailyQuests, 100);
        });
        var steps = GameManager.SaveModule.SubModulePlayer;

        new Gardener(game, Habits.Keen, new Diary(game, output.WriteLine))
            .PlayOn(until: () => steps.Achievements.Values.Count(step => step.Collected) >= 4);
    }

    /// <summary>
    /// Friends is the one lesson left unlearned, and the neighbours are there to be befriended. The
    /// server's count must be exactly six.
    /// </summary>
    [Fact]
    public void A_lone_player_makes_friends_with_all_the_neighbours()
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.StandAt(11);
                player.KnowAllLessons(but: [TutorialStep.Friends]);
            },
            neighbours: true);

        new Gardener(game, Habits.Keen, new Diary(game, output.WriteLine))
            .PlayOn(until: () => game.OnServer(player => player.Friends.Count) == 6);
    }

    /// <summary>
    /// The granted carrots and honey give the player a stock to begin with. Both deeds must have a
    /// score on the server; one alone does not end the run.
    /// </summary>
    [Fact]
    public void A_player_with_the_houses_grows_a_monster_plant_and_a_honey()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.OpenChoirHouses();
            player.Grant(new(RewardType.Product, ChoirVerbs.Carrot, 40), new(RewardType.Product, ChoirVerbs.FirstHoney, 80));
        });

        new Gardener(game, Habits.Casual, new Diary(game, output.WriteLine))
            .PlayOn(until: () => game.OnServer(player => player.ScoreOf(Deed.MonsterPlants) > 0 && player.ScoreOf(Deed.Honeys) > 0));
    }

    /// <summary>
    /// Counts the finished guild quest on the server, so joining the guild is not enough.
    /// </summary>
    [Fact]
    public void A_lone_player_joins_the_neighbours_guild_and_finishes_its_quest()
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.StandAt(18, 3005);
                player.KnowAllLessons();
            },
            neighbours: true);

        new Gardener(game, Habits.Keen, new Diary(game, output.WriteLine))
            .PlayOn(until: () => game.OnServer(player => player.Counted(Deed.GuildQuests)) > 0);
    }

    /// <summary>
    /// Needs a score for patients and one for favours, in whichever order they come.
    /// </summary>
    [Fact]
    public void A_player_with_the_healers_houses_cures_a_patient_and_does_a_favour()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.OpenHealerHouses();
            player.KnowAllLessons();
        });
        new Gardener(game, Habits.Casual, new Diary(game, output.WriteLine))
            .PlayOn(until: () => game.OnServer(player => player.ScoreOf(Deed.Patients) > 0 && player.ScoreOf(Deed.Favours) > 0));
    }

    [Fact]
    public void A_player_at_the_fair_finds_pairs_and_collects_a_contests_rewards()
    {
        // The contest is joined with 160 points in advance, and the data is narrowed to the guild
        // contest before the early pairs are added.
        using var game = Play.AfterTutorial(
            player => player.JoinContest(points: 160),
            data: data => ContestVerbs.WithEarlyPairs(ContestVerbs.Only(ParkContestType.guild)(data)));
        // Both conditions must hold at the same time: at least eight entries flipped in the
        // client's pair game, and exactly two contest rewards counted on the server.
        new Gardener(game, Habits.Casual, new Diary(game, output.WriteLine)).PlayOn(until: () =>
            SubModule_PairGame.Instance.PairGameData.Flipped.Length >= 8
            && game.OnServer(player => player.Counted(Deed.ContestRewards)) == 2);
    }

    /// <summary>
    /// Ignores the data it is handed and loads the content folder that the server's default options
    /// name.
    /// </summary>
    private static GameData Shipped(GameData _) => GameData.Load(new ServerOptions().ContentFolder);

    /// <summary>
    /// Returns the diary so that the caller can check the pace after the game has been disposed.
    /// </summary>
    private Diary PlayTo(int level, Habits habits, bool landscape)
    {
        using var game = Play.NewPlayer(landscape, data: Shipped, neighbours: true);
        var diary = new Diary(game, output.WriteLine);
        // The variable can only raise the goal: with a level of 15, a value of 10 still plays to
        // 15 and a value of 30 plays to 30. If it is unset or no number, the level stands.
        var goal = int.TryParse(Environment.GetEnvironmentVariable("PLAY_TO_LEVEL"), out var further) ? Math.Max(further, level) : level;

        new Gardener(game, habits, diary).PlayTo(goal);

        // This check and those that follow pass at once when the goal lies below their level. The
        // short circuit also keeps the diary from being asked about a level that was not aimed
        // for.
        Assert.True(goal < StoryLevel || game.User.UnlockedBiomes.Contains(Dunes), "The levels have outrun the story.");

        Assert.True(goal < StoryLevel || game.OnServer(player => player.ScoreOf(Deed.ResearchLevels)) > 0, "Nothing was researched.");

        Assert.True(goal < StoryLevel || game.OnServer(player => player.Counted(Deed.Decorations)) > 5, "The park is bare.");

        Assert.True(goal < TownLevel || diary.WaitForNewsUpToLevel[TownLevel].TotalMinutes <= 90, "Nothing new opened for too long.");

        Assert.True(goal < PurseLevel || diary.ShareSpentAtLevel[PurseLevel] >= 0.7, "The coins pile up.");

        // At the top level no lesson may be open, and each deed outside the optional ones must
        // have a score, so a new Deed value has to be within the Gardener's reach or be listed as
        // optional.
        if (goal >= TopLevel)
        {
            Assert.Empty(LessonsToCome);
            Assert.DoesNotContain(
                Enum.GetValues<Deed>().Except(s_optionalDeeds), deed => game.OnServer(player => player.ScoreOf(deed)) == 0);
        }

        // By hand: the fixture skips its comparison once any click has missed.
        game.Quit();
        return diary;
    }
}
