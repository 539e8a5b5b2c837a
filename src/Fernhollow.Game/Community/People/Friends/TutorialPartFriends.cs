using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Community.People.Friends;

/// <summary>Shows where new friends are found.</summary>
public sealed class TutorialPartFriends : BaseTutorialPart
{
    private UIFriends? _screen;

    protected override Action[] Steps => [StartDialog];

    public override void CompletePart()
    {
        base.CompletePart();
        Say(Page("Tutorial_Friends_10_02"));
        _screen?.OnTutorialComplete();
    }

    protected override bool CanStart() => UIFriends.Shown is { IsClosing: false, TabSystem.TabIndex: UIFriends.FriendsTab };

    private void StartDialog()
    {
        _screen = UIFriends.Shown;
        if (_screen is { } screen)
        {
            screen.OnTutorialActive();
            Say(Page("Tutorial_Friends_10_01", AtThisStep(() => Manager.HighlightMe(screen.DialogOrFriendButton))));
        }
    }
}
