using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Park;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Friends;

// What waits on the friends screen: unread messages, open requests, new friends and coins. The displays' badges follow it.
public sealed partial class RelationshipManager
{
    private int _waiting, _seen;
    private bool _isCounting;

    /// <summary>There is something on the friends screen that the player has not seen.</summary>
    public event Action? EventNewsReceived;

    /// <summary>All of it has been seen, or is gone.</summary>
    public event Action? EventNewsSeen;

    private int Waiting =>
        SubModule_Conversation.Instance.GetUnreadMessagesCount() + Relationships.ListOf(RelationshipType.PendingReceived).Count
        + (NewFriend ? 1 : 0) + (Relationships.HasEarnings ? 1 : 0);

    /// <summary>Counts anew in the next frame, as what has just come may be on the screen already.</summary>
    public void CountNews()
    {
        if (!_isCounting && FeatureManager.IsUnlocked(FeatureType.Relationships))
        {
            _isCounting = true;
            After(Wait.Frame, Count);
        }
    }

    private void FollowNews()
    {
        var conversations = SubModule_Conversation.Instance;
        conversations.OnConversationInboxComplete += CountNews;
        conversations.OnConversationNotification += _ => CountNews();
        conversations.OnConversationLoad += _ => CountNews();
        conversations.OnConversationRemoved += CountNews;
        Relationships.OnRelationshipsReceived += (_, _, _) => CountNews();
        Relationships.OnRelationshipConfirm += _ => CountNews();
        SubModule_Park.Instance.EventFriendHasCollected += CountNews;
    }

    private void Count()
    {
        _isCounting = false;
        var before = _waiting;
        _waiting = Waiting;
        _seen = UIFriends.Shown is null ? Math.Min(_seen, _waiting) : _waiting;
        if (_waiting == _seen)
        {
            EventNewsSeen?.Invoke();
        }
        else if (_waiting > before)
        {
            EventNewsReceived?.Invoke();
        }
    }
}
