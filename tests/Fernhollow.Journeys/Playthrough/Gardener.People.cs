/*
 * Handles friends and the visits to their parks. MakeFriends puts the lesson first, then requests
 * received, then requests of its own, one player per move. VisitFriend opens a friend's park once
 * a level, and TendVisit then picks up rainbow coins there until none is left and returns to the
 * first garden.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Park.Hud;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Park;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Journeys.Playthrough;

// Accepts whoever asks, and then asks whoever the search offers, until it offers nobody. Calls at a friend's park once a level.
internal sealed partial class Gardener
{
    /// <summary>
    /// Stays set once the search has come up empty, as asking is the one thing that writes it.
    /// </summary>
    private bool _hasAskedEverybody;

    private static ParkVisitUI VisitHud => ParkStage.Instance.MainUi.VisitUi;

    /// <summary>
    /// Tells a friend's park from the player's own by the visit's controls being shown.
    /// </summary>
    private static bool IsVisiting => ParkStage.Instance.Active && VisitHud.ActiveInScene;

    private Move? MakeFriends() =>
        !FeatureManager.IsUnlocked(FeatureType.Relationships) ? null
        : !TutorialManager.IsComplete(TutorialStep.Friends) ? new("friends", () => game.Click(MainUI.Instance.CommunityButton))
        : SubModule_Relationship.Instance.ListOf(RelationshipType.PendingReceived) is [var request, ..]
            ? new("friendship", () => AcceptFriend(request.UserData.UserName), request.UserData.UserName)
        : !_hasAskedEverybody && SubModule_Relationship.Instance.GetFriendCount() > 0 ? new("friend request", AskForFriendship)
        : null;

    /// <summary>
    /// Calls on the first friend in the list, and waits for both the visit's controls and the park
    /// itself, on which TendVisit relies.
    /// </summary>
    private Move? VisitFriend() => SubModule_Relationship.Instance.GetFriendCount() > 0 && TutorialManager.IsComplete(TutorialStep.Park)
        ? OnceALevel("visit", () =>
        {
            var friends = game.OpenFriends().Users;
            game.ActOn(friends.Names[0], friends, "Button_VisitFriend");
            game.WaitUntil(() => VisitHud.ActiveInScene);
            game.WaitForPark();
        })
        : null;

    private Move? TendVisit() => !IsVisiting ? null
        : game.ParkShown.RainbowCoins.Any() ? new("friend's coin", PickUpCoin)
        : new("home", () => Enter(GardenRules.FirstGarden));

    private void PickUpCoin()
    {
        game.Click(VisitHud.FindCoinButton);
        // Takes the coin nearest the origin of the world. There must be one, which TendVisit has
        // checked before offering this move.
        game.Click(game.ParkShown.RainbowCoins.MinBy(coin => coin.WorldPosition.Length())!);
    }

    private void AcceptFriend(string name)
    {
        game.ActOn(name, game.OpenFriends(UIFriends.PendingTab).Users, "Button_ConfirmFriend");
        game.Agree();
    }

    private void AskForFriendship()
    {
        game.Click(game.OpenFriends().DialogOrFriendButton);
        var selection = game.Screen<UIUserSelection>();
        // The list must have settled before it is read: if it were still empty while loading, the
        // asking would end for good.
        game.Settle();
        _hasAskedEverybody = selection.Users.Names is [];
        if (!_hasAskedEverybody)
        {
            game.PickPlayer(selection.Users.Names[0]);
            game.Agree();
        }
    }
}
