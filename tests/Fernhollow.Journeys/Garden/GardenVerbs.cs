using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;

namespace Fernhollow.Journeys.Garden;

/// <summary>What a player does about blockers and rain.</summary>
internal static class GardenVerbs
{
    extension(Play game)
    {
        /// <summary>Begins a drag that works nothing, and waits.</summary>
        public void DragOn(TimeSpan duration)
        {
            game.MoveTo(GardenStage.Instance.WorldCenter with { Y = GardenStage.Instance.WorldBounds.Max.Y - 10 });
            game.Press();
            game.Wait(duration);
        }

        /// <summary>Buys a removal from code, for journeys that are about the fields.</summary>
        public void PayRemoval(Field field, int currency)
        {
            new BlockerRemoval(field).Buy(currency);
            game.Settle();
        }

        public UIEventPopUpFree AskAbout(Field blocked)
        {
            game.Click(blocked);
            return game.Screen<UIEventPopUpFree>();
        }

        /// <summary>Clicks a blocker and then one of its screen's buttons.</summary>
        public void Remove(Field blocked, string button)
        {
            game.Click(button, game.AskAbout(blocked));
            game.WaitUntilClosed<UIEventPopUpFree>();
        }

        /// <summary>Clicks a field under removal: once for its timer, unless that is shown, and once for the offer.</summary>
        public UISkipEvent AskToSkip(Field clearing)
        {
            game.Click(clearing);
            if (!game.IsOpen<UISkipEvent>())
            {
                game.Click(clearing);
            }

            return game.Screen<UISkipEvent>();
        }

        public UIRainbow OpenRainbow()
        {
            game.Click(MainUI.Instance.SummerRainButton);
            return game.Screen<UIRainbow>();
        }

        public void BuyStorm(string button)
        {
            game.Click(button, game.OpenRainbow());
            if (game.IsOpen<UISimplePopup>())
            {
                // Nothing grows, so the rain would be wasted.
                game.Click(game.Screen<UISimplePopup>().AcceptButton);
            }

            game.WaitUntilClosed<UIRainbow>();
        }
    }
}
