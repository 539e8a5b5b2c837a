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
        if (_type == FriendsButtonType.NewFriendSlots)
        {
            UIPremiumShop.Open(UIPremiumShop.GeneralTab, closeOthers: true);
        }
        else
        {
            UIUserSelection.Open(_type == FriendsButtonType.NewFriend ? UserSelectionType.FriendRequest : UserSelectionType.NewMessage);
        }

        TutorialManager.Instance.TutorialParts.GetValueOrDefault(TutorialStep.Friends)?.NextStep();
    }
}
