/*
 * Presents a normal line's quest by joining its configuration with the state that QuestManager
 * reports. Besides the texts it supplies two explanations that LockedText needs: Opening for a
 * line that has not started, and Obstacle for a quest that another one blocks. Handing in goes
 * through SubModule_Quest, which refuses while another quest request is under way.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests.Pages;

/// <summary>A quest of a normal line.</summary>
public sealed class LineQuestPage(DataQuest quest) : QuestPage(quest.Id, quest.QuestLine)
{
    private const int FirstLine = 1;

    public LineQuestPage(int questId) : this(ConfigManager.Config.Quests[questId]) { }

    /// <summary>The quest that the tutorial teaches with.</summary>
    public static LineQuestPage? First => ConfigManager.Config.QuestLines[FirstLine].StartQuestId is { } id ? new(id) : null;

    public override string Name => quest.QuestName;
    public override string Text => quest.QuestText;
    public override int NpcId => quest.NpcId;
    public override List<NeedItem> Needs => quest.Needs();
    public override List<RewardData> Rewards => quest.GetRewardData();
    public override QuestState State => Manager.GetQuestState(Id);
    /// <summary>
    /// Ids without a configuration are dropped, because Sibling looks each one up in Config.Quests.
    /// </summary>
    public override List<int> Chapters => Manager.GetQuestLineQuests(LineId).FindAll(ConfigManager.Config.Quests.ContainsKey);

    protected override int? MinLevel => quest.MinLevel;

    /// <summary>
    /// A NeededQuest that is neither Finished nor in Default is named first; otherwise it is the
    /// chapter before this one.
    /// </summary>
    protected override QuestPage? Obstacle =>
        quest.NeededQuest is { } needed && Manager.GetQuestState(needed) is not (QuestState.Finished or QuestState.Default)
            ? new LineQuestPage(needed)
            : base.Obstacle;

    /// <summary>
    /// Reports the first unmet condition: level, then the biome line's feature, then the needed
    /// quest. The level is the higher of the line's and its start quest's, so with 5 and 8 a player
    /// at level 6 reads 8. An empty text makes LockedText fall back to its plain message.
    /// </summary>
    protected override string Opening
    {
        get
        {
            var (config, line) = (ConfigManager.Config, ConfigManager.Config.QuestLines[LineId]);
            var level = Math.Max(line.MinLevel ?? 0, line.StartQuestId is { } start ? config.Quests[start].MinLevel ?? 0 : 0);
            return line switch
            {
                _ when GameManager.User.Level < level => $"{"Level".Translate()} {level}",
                { Id: QuestLineIds.BiomeQuestLineId } when !FeatureManager.IsUnlocked(FeatureType.BiomeHouse) =>
                    $"{FeatureType.BiomeHouse}".Translate(),
                { NeededQuest: { } needed } when new LineQuestPage(needed) is { State: not QuestState.Finished } first =>
                    $"{first.Title}, {first.ChapterText}",
                _ => "",
            };
        }
    }

    public override bool HandIn() => SubModule_Quest.Instance.CompleteQuest(Id, LineId);

    protected override QuestPage Sibling(int questId) => new LineQuestPage(questId);
}
