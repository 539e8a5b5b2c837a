/*
 * Holds the config to what the code for achievements, trophies, badges and donations relies on.
 * The donation levels must run without a gap because DonationFeature goes from one level to the
 * next and takes a missing one for the end.
 */
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Community.Honours;

/// <summary>What the achievements, the museum and the donations take for granted in the data.</summary>
internal sealed class HonourRules : IDataRules
{
    public void Check(DataCheck check, FernConfigData config)
    {
        // First, since achievements and badges are held to what can be donated.
        Rows(config.Donation).Each(
            target => config.DonationLevels.TryGetValue(target.Feature, out var levels) && RunsFrom(1, levels.Keys),
            "its levels do not run from 1 without a gap");

        Rows(config.AchievementGroups).Names(config.Icons, group => group.Icon);
        // The deed's name is checked before the limit, since the limit parses that name.
        check.Gives(Rows(config.Achievements), step => step.Rewards().Items())
            .Names(config.AchievementGroups, step => step.AchievementGroup)
            .Names(config.SpecialPass, step => step.SpecialPassRequired)
            .Names(config.ReleaseFeatures, step => step.ReleaseFeature)
            .Each(step => Enum.GetNames<Deed>().Contains(step.NeededEntity), "it measures no known deed")
            .Each(step => step.NeededAmount > 0, "it needs nothing")
            .Each(step => step.NeededAmount <= check.MostOf(Enum.Parse<Deed>(step.NeededEntity!), config), "it needs more than can be done")
            .Each(step => step.RewardPremiumDays is null, "premium days cannot be given");
        Rows(config.PlayerTrophies)
            .Names(config.Icons, trophy => trophy.Icon)
            .Names(config.ReleaseFeatures, trophy => trophy.ReleaseFeature)
            .Unique(trophy => trophy.Slot);
        // A badge's score must lie strictly below the limit, unlike an achievement's: where 60 is
        // the most that can be done, an achievement may ask for 60 but a badge only for 59.
        Rows(config.Badges).Each(badge => badge.NeededScore < check.MostOf(PlayerProgress.DeedOf(badge.Type), config), "its score cannot be beaten");
    }
}
