/*
 * Gives feature unlocks, avatars, achievement groups and trophies their pictures and texts.
 * Avatars name their sprites directly, whereas features and trophies hold an icon id that is
 * resolved through the configuration's icon table. A trophy's way to win is searched for in the
 * achievements first and then in the quests.
 */
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Services.Config;
using static Fernhollow.Game.Core.Config.Display.ConfigSprites;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>The names and pictures of what a player earns: features, avatars, achievements and trophies.</summary>
public static class ProgressDisplay
{
    extension(DataFeatureUnlock unlock)
    {
        public Sprite? IconSprite => Icon(unlock.Icon);
    }

    extension(DataAvatar avatar)
    {
        public Sprite? AvatarSprite => Get(SpriteAtlasName.AvatarAtlas, avatar.AvatarImage);

        public Sprite? BorderSprite => Get(SpriteAtlasName.AvatarAtlas, avatar.BorderImage);

        public Sprite? BackgroundSprite => Get(SpriteAtlasName.AvatarAtlas, avatar.BackgroundImage);
    }

    extension(DataAchievementGroup group)
    {
        public string Name => $"Achievement_Name_{group.Key}".Translate();

        public string Description => $"Achievement_Description_{group.Key}".Translate();

        // Returns the icon's row and not a sprite; the row's own IconSprite, in ShopDisplay, loads
        // the picture.
        public DataIcon DataIcon => ConfigManager.Config.Icons[group.Icon];
    }

    extension(DataTrophies trophy)
    {
        public string TranslatedName => $"Trophy_Name_{trophy.Name}".Translate();

        public string Description => $"Description_{trophy.Name}".Translate();

        /// <summary>What wins it: the achievement's step or the quest that gives it; empty if neither does.</summary>
        public string WayToWin
        {
            get
            {
                var config = ConfigManager.Config;
                // An achievement step takes precedence: the quests are searched only if no step
                // rewards this trophy.
                if (config.Achievements.Values.FirstOrDefault(step => step.RewardTrophy == trophy.Id) is { } step)
                {
                    // The full stop goes so that the needed amount can follow: "Harvest plants."
                    // with a step of 50 becomes "Harvest plants: 50".
                    var deed = config.AchievementGroups[step.AchievementGroup].Description.TrimEnd('.');
                    return $"{deed}: {CurrencyHelper.GetAmountFormated(step.NeededAmount)}";
                }

                // The query is lazy, so a quest page is built only for the first quest that gives
                // the trophy, and none if there is no such quest.
                var giver = config.Quests.Values.Where(quest => quest.RewardTrophies.Contains(trophy.Id));
                return giver.Select(quest => new LineQuestPage(quest)).Select(quest => $"{quest.Title}, {quest.ChapterText}")
                    .FirstOrDefault("");
            }
        }

        public Sprite? IconSprite => Icon(trophy.Icon);
    }
}
