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
        game.StorePlayer(player => player.StandAt(level: 2, 3001));
        game.Network.Rewrite("api/config", json => json["config"]?["MonsterQuests"] = JObject.Parse("""
            { "2": { "Id": 2, "NPCId": 2, "NeededDwarfId": 1, "NeededDwarfLevel": 9 },
              "1": { "Id": 1, "NPCId": 2, "NeededDwarfId": 1, "NeededDwarfLevel": 3,
                     "NeededProductId": 1, "NeededProductAmount": 1, "RewardXP": 5 } }
            """));
        game.Start();
        var texts = ServiceManager.GetService<LocalizationService>();
        texts.AddTranslation("MonsterQuestName_1", "A Song for the Seedling");
        texts.AddTranslation("MonsterQuestText_1", "Plants grow to music. Train a dwarf, and bring him a snack!");
        texts.AddTranslation("MonsterQuestName_2", "Encore");
        var feature = new Feature();
        QuestManager.Instance.AddSpecialFeature(SpecialQuestType.Monster, feature);
        SubModule_Quest.Instance.HandleSpecialQuestStart(1, SpecialQuestType.Monster);

        game.Click(MainUI.Instance.QuestButton);
        game.Screen<UIQuestMain>();
        var row = game.Find<QuestEntry>(entry => entry.Quest?.Type == SpecialQuestType.Monster);
        game.Click(row);
        var detail = game.Screen<UISpecialQuestDetail>();
        game.Wait(1);
        game.Snapshot(nameof(UISpecialQuestDetail));
        game.Click("4", game.Find<ChapterStrip>(within: detail));
        game.Click("Quest_SolveButton", detail);
        game.WaitUntilClosed<UISpecialQuestDetail>();

        Assert.Equal([(false, 2, 1)], feature.HandedIn);
        game.AssertShows("Chapter 2", row);
        game.AssertShows("44 %", row);
    }

    /// <summary>Stands in for a feature whose dwarf has reached level 4 and whose server accepts everything.</summary>
    private sealed class Feature : ISpecialQuestFeature
    {
        public event Action<int>? OnQuestComplete;
        public event Action<string>? OnQuestCompleteFail { add { } remove { } }

        public List<(bool IsLast, int Next, int Last)> HandedIn { get; } = [];

        public long? Held(NeedItem need) => need.Type == NeededType.SingingDwarf ? 4 : null;

        public void StartNextQuest(int finishedQuestId) { }

        public void CompleteQuest(bool isLastQuest, int nextQuestId, int lastQuestId)
        {
            HandedIn.Add((isLastQuest, nextQuestId, lastQuestId));
            SubModule_Quest.Instance.HandleSpecialQuestComplete(isLastQuest, nextQuestId, SpecialQuestType.Monster, lastQuestId);
            OnQuestComplete?.Invoke(lastQuestId);
        }
    }
}
