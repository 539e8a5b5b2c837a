using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Community.People.Friends;

/// <summary>Shows where new friends are found.</summary>
public sealed class TutorialPartFriends : ScreenLesson<UIFriends>
{
    protected override Action[] Steps => [StartDialog];

    // With every place taken, the button that it points at sells more of them.
    protected override bool Suits(UIFriends screen) => screen.TabSystem.TabIndex == UIFriends.FriendsTab && !SubModule_Relationship.Instance.IsFull;

    protected override void EndDialog() => Say(Page("Tutorial_Friends_10_02"));

    private void StartDialog()
    {
        Screen.OnTutorialActive();
        Say(Page("Tutorial_Friends_10_01", AtThisStep(() => Manager.HighlightMe(Screen.DialogOrFriendButton))));
    }
}
