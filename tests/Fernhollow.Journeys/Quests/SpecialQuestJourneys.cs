/*
 * Plays a special quest from the book to its hand-in, with a feature of the test's own in place of
 * the real one. The quests are written into the configuration before the game starts, then their
 * texts, the feature and the first quest are added to the running game. The hand-in ends in
 * Feature.PostCompletion, which records the quest id and accepts at once, so the list shows what
 * was handed in and how often.
 */
using Fernhollow.Foundation.Services;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Special;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Quests;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Quests;

public sealed class SpecialQuestJourneys
{
    [Theory, BothLayouts]
    public void A_special_quest_is_judged_and_handed_in_through_its_feature(bool landscape)
    {
        using var game = new Play(landscape);
        game.StorePlayer(player =>
        {
            player.StandAt(level: 2, 3001);
            player.User.DevMode = true;
        });
        // Quest 2 is listed before quest 1, so the order of chapters cannot simply follow the
        // order in the data.
        game.Network.Rewrite("api/config", json => json["config"]?["MonsterQuests"] = JObject.Parse("""
            { "2": { "Id": 2, "NPCId": 2, "NeededProductId": 1, "NeededProductAmount": 9000 },
              "1": { "Id": 1, "NPCId": 2, "NeededProductId": 1, "NeededProductAmount": 1 } }
            """));
        // The player and the configuration have to be in place by now. The calls below need the
        // services and managers of the started game.
        game.Start();
        var texts = ServiceManager.GetService<LocalizationService>();
        texts.AddTranslation("MonsterQuestName_1", "A Song for the Seedling");
        texts.AddTranslation("MonsterQuestText_1", "Plants grow to music. Train a dwarf, and bring him a snack!");
        texts.AddTranslation("MonsterQuestName_2", "Encore");
        var feature = new Feature();
        // The line is registered before its first quest starts, so that the quest has a feature to
        // belong to.
        QuestManager.Instance.AddSpecialLine(feature);
        SubModule_Quest.Instance.HandleSpecialQuestStart(1, SpecialQuestType.Monster);

        game.Click(MainUI.Instance.QuestButton);
        game.Screen<UIQuestMain>();
        var row = game.Find<QuestEntry>(entry => entry.Quest?.Type == SpecialQuestType.Monster);
        game.Click(row);
        var detail = game.Screen<UISpecialQuestDetail>();
        game.Wait(1);
        game.Snapshot(nameof(UISpecialQuestDetail));
        game.Click("Quest_SolveButton", detail);
        game.WaitUntilClosed<UISpecialQuestDetail>();

        Assert.Equal([1], feature.HandedIn);
        // The row moves on to the second quest although the feature's StartNextQuest does nothing.
        game.AssertShows("Chapter 2", row);
    }

    /// <summary>Stands in for a feature whose server accepts everything.</summary>
    private sealed class Feature() : SpecialQuestLine(SpecialQuestType.Monster, FeatureType.MonsterHouse)
    {
        public List<int> HandedIn { get; } = [];

        public override void StartNextQuest(int? finishedQuestId) { }

        protected override void PostCompletion(int questId, Action accepted, Action<string> failed)
        {
            // Recorded before accepting, because the callback runs the rest of the hand-in
            // immediately.
            HandedIn.Add(questId);
            accepted();
        }
    }
}
