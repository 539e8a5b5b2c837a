using Fernhollow.Foundation.AccountDeletion;
using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Attractions.Production;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Journeys.RandomInput;

/// <summary>A control, and a point at which a click reaches it.</summary>
internal readonly record struct Spot(Node Node, Vector2 Point)
{
    /// <summary>The same for the same control in every opening of its screen.</summary>
    public string Name =>
        $"{Node.FindAbove<Screen>()?.GetType().Name}/{Node.Parent?.Name}/{Node.Name}#{Node.Parent?.Children.ToList().IndexOf(Node)}";
}

/// <summary>What a player can see and get at, at any moment, also in the middle of loading.</summary>
internal static class Sight
{
    extension(Play game)
    {
        public bool IsGardenInFront => game.IsPlaying && !GameManager.Instance.IsReloading && TutorialManager.IsQuiet
            && GardenManager.Instance.AreFieldsInPlay && !BoostFieldsUI.Instance.BoosterUIOpen
            && game.OpenFields().Count == game.Fields.Length;

        /// <summary>The scenes of the places that are to be seen. The town counts once it has taken the garden's place.</summary>
        public IReadOnlyList<Node> ScenesInView =>
        [
            .. game.FindAll<FieldsUi>(), .. game.FindAll<UISnailProduction>(), .. game.FindAll<AnimalsUi>(),
            .. game.FindAll<MonsterGardenStage>(), .. game.FindAll<ParkStage>(),
            .. game.FindAll<UICity>().Where(town => Whereabouts.Instance.InView == town),
        ];

        /// <summary>Whether the game has ended: by its own button, or by telling the owner of a deleted account to close it.</summary>
        public bool IsOver => game.Host.QuitRequested || game.FindAll<UserAccountDeletionPopup>().Count > 0 && game.OpenControls() is [];

        /// <summary>Without the tick that deletes the account, which would cut most runs short. Stray clicks still get at it.</summary>
        public List<Spot> OpenControls() =>
        [
            .. from control in game.FindAll<Control>()
               let middle = control.WorldCenter
               where control.IsUsable && Viewport.Current.Bounds.Contains(middle) && Scene.HitFirst(middle)?.FindAbove<Control>() == control
               where control.FindAbove<UserAccountDeletionRequestPopup>() is null || control is not Toggle
               select new Spot(control, middle),
        ];

        /// <summary>Closes the game and starts it again, without waiting for it to load.</summary>
        public void Relaunch(TimeSpan away = default)
        {
            // A reward on show has been granted by the server, and is booked by the client only when it is collected.
            game.BooksMustAgree = game.IsGardenInFront;
            game.Quit();
            game.BooksMustAgree = true;
            game.Clock.Advance(away);
            game.Launch();
        }

        public bool TryClick(Node target)
        {
            var isOpen = game.CanClick(target);
            if (isOpen)
            {
                game.ClickAt(game.PointToClick(target));
            }

            return isOpen;
        }

        public List<Field> OpenFields() => game.FindAll<Field>().FindAll(each => Scene.HitFirst(each.WorldCenter) == each);
    }
}
