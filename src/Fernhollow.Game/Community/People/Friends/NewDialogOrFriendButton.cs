using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Community.People.Friends;

/// <summary>What the button below the friends screen's list starts. Each name is the key of its caption.</summary>
public enum FriendsButtonType { NewDialog, NewFriend, NewFriendSlots }

/// <summary>Starts a conversation or a friend request, or leads to more slots when all are taken.</summary>
public sealed class NewDialogOrFriendButton : TextButton
{
    private FriendsButtonType _type;

    public NewDialogOrFriendButton()
    {
        Clicked.Add(OnButtonClick);
        this.Sounds(SoundName.ButtonRect);
    }

    public void SetButton(FriendsButtonType type)
    {
        _type = type;
        Text = $"{type}".Translate();
        SetButtonStyle(type == FriendsButtonType.NewFriendSlots ? ButtonStyle.Gold : ButtonStyle.Green);
    }

    private void OnButtonClick()
    {
        switch (_type)
        {
            case FriendsButtonType.NewDialog:
                UIUserSelection.Open(UserSelectionType.NewMessage, MessengerManager.Instance.OpenChat);
                break;
            case FriendsButtonType.NewFriend:
                UIUserSelection.Open(
                    UserSelectionType.FriendRequest, person => RelationshipManager.Instance.OpenAddRelationship(person));
                break;
            case FriendsButtonType.NewFriendSlots:
                UIPremiumShop.Open(UIPremiumShop.GeneralTab, closeOthers: true);
                break;
        }

        TutorialManager.Instance.TutorialParts.GetValueOrDefault(TutorialStep.Friends)?.NextStep();
    }
}
