/*
 * Runs research and collects achievements. Study moves through three states on successive calls:
 * it starts a worthwhile subject, yields nothing while that one runs, and completes it when no
 * seconds are left. CollectHonours depends on _sawToast, which stays set until CollectAchievements
 * has gone through everything it can claim.
 */
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Tutorial;

namespace Fernhollow.Journeys.Playthrough;

// Research whenever seeds and coins allow, and the rewards of achievements once the toast has told of them.
internal sealed partial class Gardener
{
    /// <summary>
    /// True from the start, so that rewards already waiting are collected without a toast.
    /// </summary>
    private bool _sawToast = true;

    /// <summary>
    /// The order of the cases matters: a running research ends the choice even when it gives null,
    /// so no second one is started beside it.
    /// </summary>
    private Move? Study() => FeatureManager.IsUnlocked(FeatureType.Research) switch
    {
        false => null,
        _ when ResearchManager.Instance is { IsResearching: true, ActualResearch: { } running } =>
            running.SecondsLeft == 0 ? new("discovery", CompleteResearch) : null,
        _ => Plants.Select(plant => new ResearchSubject(plant.Id)).FirstOrDefault(IsWorthStudying) is { } subject
            ? new("research", () => StartResearch(subject), subject.ProductId)
            : null,
    };

    /// <summary>
    /// The subject must belong to the biome of the current garden, besides costing at most a third
    /// of the spare coins.
    /// </summary>
    private bool IsWorthStudying(ResearchSubject subject) => subject.IsAffordable && subject.Info.Price <= SpareCoins / 3
        && subject.Product.Biome == Config.Garden[Gardens.ActualGardenId].Biome;

    private void StartResearch(ResearchSubject subject)
    {
        var screen = game.Visit<UIResearch>(FeatureType.Research);
        // If the lesson is under way once the screen is open, the choice is left to it, and
        // AnswerScreen follows its pages and finger.
        if (TutorialManager.IsUnderWay(TutorialStep.Research))
        {
            return;
        }

        if (!screen.Selection.ActiveInScene)
        {
            game.ClickText("Button_ResearchSelection", screen);
        }

        game.Click<ResearchEntry>(entry => entry.Subject == subject);
        game.Click(screen.InactiveView.CoinButton);
        game.WaitUntil(() => screen.ActiveView.ActiveInScene);
    }

    private void CompleteResearch()
    {
        var screen = game.Visit<UIResearch>(FeatureType.Research);
        game.Click(screen.CompleteView.CompleteButton);
        game.WaitUntil(() => screen.EmptyView.ActiveInScene);
    }

    private Move? CollectHonours()
    {
        // The toast may be gone by the time the move is made, so a sighting is kept rather than
        // read again.
        _sawToast |= NewAchievementInfo.Instance.Active;
        return _sawToast && FeatureManager.IsUnlocked(FeatureType.Achievements) ? new("achievements", CollectAchievements) : null;
    }

    private void CollectAchievements()
    {
        var screen = game.Visit<UIAchievements>(FeatureType.Achievements);
        game.Settle();
        var groups = Config.GroupedAchievements.Select(group => new AchievementEntryData(group.Key, group.Value)).ToList();
        // The groups are built once, but Collectable is asked again on every turn; the loop ends
        // when no step without a special pass is left to collect.
        while (groups.Find(group => group.Collectable.Any(step => step.SpecialPassRequired is null)) is { } group)
        {
            // A reward may bring a level or a booster, whose screen comes first.
            if (FrontScreen != screen)
            {
                // Leaving here keeps _sawToast set, so the rest is collected on a later visit.
                return;
            }

            // Back to the top first, because the next group may stand above the row just clicked.
            screen.Rows.ScrollToStart();
            game.Click(game.ScrollUntil<AchievementEntry>(screen.Rows, row => row.Step?.AchievementGroup == group.Id));
            game.Settle();
            Pass(Thought);
        }

        _sawToast = false;
    }
}
