/*
 * Presents one quest of a feature's line to the quest screens. State and line order are asked of
 * QuestManager at each access, and the hand-in goes to the SpecialQuestLine of the type.
 */
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests.Pages;

/// <summary>A quest of a line that a feature owns.</summary>
public sealed class SpecialQuestPage(DataSpecialQuests quest, SpecialQuestType type) : QuestPage(quest.Id, quest.QuestLine)
{
    public override SpecialQuestType Type => type;
    public override string Name => quest.QuestName;
    public override string Text => quest.QuestText;
    public override int NpcId => quest.NPCId;
    public override List<NeedItem> Needs => quest.Needs();
    public override List<RewardData> Rewards => quest.GetRewardData();
    public override QuestState State => Manager.GetSpecialQuestState(Manager.GetSpecialQuest(Id, type), type);
    public override List<int> Chapters => Manager.GetSpecialQuestLineQuests(type, LineId);

    protected override string Opening => $"{Manager.GetSpecialLine(type).OpensWith}".Translate();

    public override bool HandIn()
    {
        // A missing successor becomes Quest.None. True means only that the request went out; the
        // server's answer arrives later through the line's events.
        Manager.GetSpecialLine(type).CompleteQuest(EndsLine, At(Position + 1)?.Id ?? Quest.None, Id);
        return true;
    }

    protected override QuestPage Sibling(int questId) => new SpecialQuestPage(Manager.GetSpecialQuestData(questId, type), type);
}
