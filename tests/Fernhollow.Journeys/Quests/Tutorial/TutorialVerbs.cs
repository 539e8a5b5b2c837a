using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Tutorial.Overlay;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Quests.Tutorial;

/// <summary>Sets up lessons and follows them.</summary>
public static class TutorialVerbs
{
    extension(Player player)
    {
        public void KnowAllLessons(TutorialStep[]? but = null) => player.Blobs[TutorialManager.BlobKey] =
            Wire.ToObject(new TutorialSaveData([.. Enum.GetValues<TutorialStep>().Except(but ?? []).Select(step => (int)step)]));
    }

    extension(Play game)
    {
        /// <summary>The completed lessons as the server has them.</summary>
        public List<TutorialStep> SavedLessons => game.OnServer(player =>
            player.Blobs[TutorialManager.BlobKey]!["TutorialSteps"]!.Select(step => (TutorialStep)(int)step).ToList());

        /// <summary>What the finger points at, while it is seen.</summary>
        public Node? Pointed => game.FindAll<TutorialHighlight>().Find(finger => game.FindAll<Glove>(finger).Count > 0)?.Target;

        public UITutorialOverlay WaitForPage(string key)
        {
            game.WaitUntil(
                () => game.FindAll<UITutorialOverlay>() is [{ IsAnimating: false } overlay] && game.Shows(key.Translate(), overlay),
                what: $"{key} is said");
            return game.Find<UITutorialOverlay>();
        }

        /// <summary>Waits for each of these pages of dialog in turn, and clicks it away.</summary>
        public void HearDialog(params string[] keys)
        {
            foreach (var key in keys)
            {
                var overlay = game.WaitForPage(key);
                game.Click(overlay.BubbleButton);
                game.WaitUntil(() => !overlay.IsAnimating);
            }
        }

        /// <summary>Waits for the finger and clicks the very spot that it shows.</summary>
        public Node? FollowFinger()
        {
            game.WaitUntil(() => game.Pointed is not null);
            var target = game.Pointed;
            game.ClickAt(game.Find<TutorialHighlight>().WorldPosition);
            return target;
        }

        public void CloseDialog(Node screen)
        {
            game.Click(game.Find<Dialog>(within: screen).CloseButton);
            game.WaitUntil(() => !screen.Active);
        }

        public void CollectDailyGift()
        {
            var screen = game.Screen<UIDailyLogin>();
            game.ClickText("Button_Collect_DailyLoginBonus", screen);
            game.Wait(1);
            game.ClickText("Button_Close_DailyLoginBonus", screen);
            game.WaitUntilClosed<UIDailyLogin>();
        }
    }
}
