/*
 * Adapts a daily quest's configuration to QuestPage, with its state from QuestManager and its
 * counters and hand-in from SubModule_DailyQuest.
 */
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests.Pages;

/// <summary>A daily quest, which belongs to no line.</summary>
public sealed class DailyQuestPage(DataDailyQuest quest) : QuestPage(quest.Id, QuestDetailPopupData.Daily)
{
    public DailyQuestPage(int questId) : this(ConfigManager.Config.DailyQuests[questId]) { }

    public override string Title => quest.QuestName;
    public override Sprite? Picture => SpriteService.GetSprite(SpriteAtlasName.AvatarAtlas, "Portrait_Brisella");
    public override string Name => "Dailyquest".Translate();
    public override string Text => quest.QuestText;
    public override int NpcId => quest.NpcId;
    public override List<NeedItem> Needs => quest.Needs();
    public override List<RewardData> Rewards => quest.GetRewardData();
    public override QuestState State => Manager.GetDailyQuestState(Id);
    /// <summary>
    /// Narrower than the base rule, which also lets an active quest through in DevMode.
    /// </summary>
    public override bool CanBeSolved => IsReady;
    /// <summary>
    /// With no chapters, Position is -1, EndsLine is false and At returns null for any position, so
    /// it does not reach Sibling.
    /// </summary>
    public override List<int> Chapters => [];

    protected override int? MinLevel => quest.MinLevel;
    /// <summary>
    /// Null when the quest is not among those handed out.
    /// </summary>
    protected override IQuestCounters? Counters => SubModule_DailyQuest.Instance.Find(Id);

    public override bool HandIn() => SubModule_DailyQuest.Instance.CompleteQuest(Id);

    protected override QuestPage Sibling(int questId) => new DailyQuestPage(questId);
}
