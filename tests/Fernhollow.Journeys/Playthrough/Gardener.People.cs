using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Community;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Journeys.Playthrough;

// Accepts whoever asks, and then asks whoever the search offers, until it offers nobody.
internal sealed partial class Gardener
{
    private bool _hasAskedEverybody;

    private Move? MakeFriends() =>
        !FeatureManager.IsUnlocked(FeatureType.Relationships) ? null
        : !TutorialManager.IsComplete(TutorialStep.Friends) ? new("friends", () => game.Click(MainUI.Instance.CommunityButton))
        : SubModule_Relationship.Instance.ListOf(RelationshipType.PendingReceived) is [var request, ..]
            ? new("friendship", () => AcceptFriend(request.UserData.UserName), request.UserData.UserName)
        : !_hasAskedEverybody && SubModule_Relationship.Instance.GetFriendCount() > 0 ? new("friend request", AskForFriendship)
        : null;

    private void AcceptFriend(string name)
    {
        game.ActOn(name, game.OpenFriends(UIFriends.PendingTab).Users, "Button_ConfirmFriend");
        game.Agree();
    }

    private void AskForFriendship()
    {
        game.Click(game.OpenFriends().DialogOrFriendButton);
        var selection = game.Screen<UIUserSelection>();
        game.Settle();
        _hasAskedEverybody = selection.Users.Names is [];
        if (!_hasAskedEverybody)
        {
            game.PickPlayer(selection.Users.Names[0]);
            game.Agree();
        }
    }
}
