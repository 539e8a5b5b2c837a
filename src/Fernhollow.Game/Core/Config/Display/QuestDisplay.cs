/*
 * Translates the names and texts of quests through the keys that their rows supply, and finds a
 * quest line's picture by its icon id.
 */
using Fernhollow.Model.Quests.Config;
using static Fernhollow.Game.Core.Config.Display.ConfigSprites;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>The names and pictures of quests and their lines.</summary>
public static class QuestDisplay
{
    extension(DataQuestBase quest)
    {
        public string QuestName => quest.NameKey.Translate();

        public string QuestText => quest.TextKey.Translate();
    }

    extension(DataQuest quest)
    {
        // The key is computed from the quest's line value by a static method, so no quest line row
        // has to be looked up.
        public string QuestLineName => DataQuestLine.NameKey(quest.QuestLine).Translate();
    }

    extension(DataSpecialQuests quest)
    {
        public string QuestName => quest.NameKey.Translate();

        public string QuestText => quest.TextKey.Translate();

        public string QuestLineName => DataQuestLine.NameKey(quest.QuestLine).Translate();
    }

    extension(DataQuestLine line)
    {
        public Sprite? QuestLineSprite => Icon(line.Icon);
    }
}
