using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Challenge;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Core;
using Fernhollow.Server.Quests;

namespace Fernhollow.Journeys.Quests;

/// <summary>Sets up and plays quests.</summary>
public static class QuestVerbs
{
    extension(Player player)
    {
        /// <summary>Puts the player at a level and at these quests of their lines, with the Baron's wager long won.</summary>
        public void StandAt(int level, params int[] questIds)
        {
            while (player.User.Level < level)
            {
                player.AddExperience(player.Config.Levels[player.User.Level].NeededXp);
            }

            foreach (var quest in questIds.Select(id => player.Config.Quests[id]))
            {
                player.Quests.Lines[quest.QuestLine] = new Quest { QuestLine = quest.QuestLine, QuestId = quest.Id };
            }

            player.Wager(new TimeChallenge { EndDate = player.Now, Complete = true, RewardCollected = true });
        }

        public void Wager(TimeChallenge challenge) => player.Blobs[TimeChallengeManager.BlobKey] = Wire.ToObject(challenge);
    }

    extension(Play game)
    {
        /// <summary>Books experience on both sides.</summary>
        public void EarnXp(int experience)
        {
            game.OnServer(player => player.AddExperience(experience));
            PlayerManager.Instance.AddXp(experience);
        }
    }
}
