using Fernhollow.Model.Quests;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Quests;

/// <summary>A player's started quest lines and the daily quests that were last handed out.</summary>
public sealed class QuestBook : IPlayerState
{
    public static string Key => "quests";

    /// <summary>The normal lines, in the order in which the quest book lists them.</summary>
    public OrderedDictionary<int, Quest> Lines { get; init; } = [];

    /// <summary>The lines that features own.</summary>
    public Dictionary<int, Quest> SpecialLines { get; init; } = [];
    public List<DailyQuest> Daily { get; set; } = [];

    /// <summary>The coins earned towards the time challenge.</summary>
    public long WagerCoins { get; set; }
}

/// <summary>What the rules of quests and of other features ask of a player's quests.</summary>
public static class PlayerQuests
{
    extension(Player player)
    {
        public QuestBook Quests => player.State<QuestBook>();

        public QuestRules QuestRules => new(player.Config, player.User, player.Quests.Lines, player.Now, player.HasEarned, player.Held);

        /// <summary>How much of a need the player has, whichever feature keeps it.</summary>
        public long Held(NeedItem need) => Owners.All.Held(player, need);

        public bool HasFinished(int questId) => player.QuestRules.StateOf(questId) == QuestState.Finished;

        /// <summary>Counts a sale in a garden. Call it before the sale's experience is granted, which may open further quests.</summary>
        public void CountCustomerForQuests()
        {
            var rules = player.QuestRules;
            rules.CountCustomer();
            rules.CountCustomer(player.Quests.Daily);
        }

        /// <summary>Takes what is asked for, refusing the request if anything is missing.</summary>
        public void Take(IEnumerable<NeedItem> needs, IQuestCounters? counters = null)
        {
            foreach (var need in needs)
            {
                Refuse.If(player.QuestRules.Held(need, counters) < need.Amount, "quest_needs_missing");
                Owners.All.Take(player, need);
            }
        }
    }
}
