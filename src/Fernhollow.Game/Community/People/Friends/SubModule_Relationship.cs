/*
 * Keeps the player's relationships in one dictionary keyed by the other person's id, so each
 * person has a single state at a time. Adding, removing, blocking and unblocking edit the
 * dictionary first and then post to the server, while confirming waits for the answer. A load
 * empties the dictionary and refills it, replaces the slot counters and pays out earnings.
 * Notifications edit the same dictionary between loads. Screens read it through the lists and
 * counters and learn of changes through the events.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Friends;

/// <summary>The player's friends, requests and blocks. A change shows at once; the next load puts a refused one right.</summary>
public sealed class SubModule_Relationship : SubModule<SubModule_Relationship>
{
    private readonly Dictionary<string, Relationship> _byOther = [];
    /// <summary>
    /// Set to the current time by each load. Until the first one it is the minimum date, so
    /// NoteEarnings accepts earnings of any time.
    /// </summary>
    private DateTime _paidUpTo;

    /// <summary>A list, which one it is, and <see cref="ActualCount"/>.</summary>
    public event Action<List<Relationship>, RelationshipType, int>? OnRelationshipsReceived;

    public event Action<string>? OnRelationshipsReceivedFail;

    /// <summary>The server has answered a change: whether it was made.</summary>
    public event Action<bool>? OnRelationshipAdded, OnRelationshipRemoved, OnRelationshipBlocked, OnRelationshipUnblocked,
        OnRelationshipConfirm;

    /// <summary>A change was refused, or its answer never came.</summary>
    public event Action<string>? OnRelationshipAddedFail, OnRelationshipRemovedFail, OnRelationshipBlockedFail, OnRelationshipUnblockedFail,
        OnRelationshipConfirmFail;

    public event Action? OnMaxFriendIncreased;
    public event Action<int>? OnCurrencyEarned;

    /// <summary>The slots in use: friends, and the player's own open requests.</summary>
    public int ActualCount { get; private set; }

    public int MaxRelationships { get; private set; }
    /// <summary>
    /// The maximum is 0 until a load or an increase sets it; without the first test, 0 &gt;= 0
    /// would report a full list before anything was loaded.
    /// </summary>
    public bool IsFull => MaxRelationships > 0 && ActualCount >= MaxRelationships;
    public bool CanVisitAll { get; private set; }

    /// <summary>Whether friends have earned coins for the player that the next load pays out.</summary>
    public bool HasEarnings { get; private set; }

    /// <summary>The ids of the friends in whose parks rainbow coins still lie today.</summary>
    public IEnumerable<string> FriendsWithCoins =>
        Friends.Where(friendship => friendship.CanCollect(User.Id)).Select(friendship => friendship.GetPartnerUserId());

    private List<Relationship> Friends => ListOf(RelationshipType.Friend);

    /// <summary>
    /// Builds a new list on each call, so a caller may change the dictionary while walking it. The
    /// relationships inside are the stored ones, and marking them changes the stored state.
    /// </summary>
    public List<Relationship> ListOf(RelationshipType type) => [.. _byOther.Values.Where(relationship => IsOf(type, relationship))];

    /// <summary>
    /// Null also when the person is known but in another state, such as blocked when a friend is
    /// asked for.
    /// </summary>
    public Relationship? GetRelationship(string userId, RelationshipType type) =>
        _byOther.GetValueOrDefault(userId) is { } relationship && IsOf(type, relationship) ? relationship : null;

    public UserData? GetRelationshipUserData(string userId) => _byOther.GetValueOrDefault(userId)?.DataOf(userId);

    /// <summary>Loads all relationships; the event carries the list of the given type.</summary>
    public void GetRelationships(RelationshipType type) => Post(
        ApiCalls_Relationship.RelationshipsGet, answer => Take(answer, type), error => OnRelationshipsReceivedFail?.Invoke(error));

    /// <summary>
    /// The slot is counted only once the server agrees. With 5 in use, a first request stays at 5
    /// and then becomes 6; repeating an open request falls to 4 in Put and returns to 5.
    /// </summary>
    public void AddRelationship(string userId, string userName, int avatarId)
    {
        Put(FromPlayer(Relationship.Pending, userId, userName, avatarId));
        Send(ApiCalls_Relationship.RelationshipsAdd, new(userId), Added, error => OnRelationshipAddedFail?.Invoke(error));

        void Added(bool success)
        {
            ActualCount += success ? 1 : 0;
            OnRelationshipAdded?.Invoke(success);
        }
    }

    public void RemoveRelationship(string userId)
    {
        Drop(userId);
        Send(ApiCalls_Relationship.RelationshipsRemove, new(userId),
            success => OnRelationshipRemoved?.Invoke(success),
            error => OnRelationshipRemovedFail?.Invoke(error));
    }

    /// <summary>
    /// Put replaces whatever stood between the two, and a blocked entry holds no slot: blocking a
    /// friend takes 5 in use to 4 before the server has answered.
    /// </summary>
    public void BlockRelationship(string userId, string userName, int equippedAvatar)
    {
        SubModule_Conversation.Instance.RemoveConversation(userId);
        Put(FromPlayer(Relationship.Blocked, userId, userName, equippedAvatar));
        Send(ApiCalls_Relationship.RelationshipsBlock, new(userId),
            success => OnRelationshipBlocked?.Invoke(success),
            error => OnRelationshipBlockedFail?.Invoke(error));
    }

    public void UnblockRelationship(string userId)
    {
        Drop(userId);
        Send(ApiCalls_Relationship.RelationshipsUnblock, new(userId),
            success => OnRelationshipUnblocked?.Invoke(success),
            error => OnRelationshipUnblockedFail?.Invoke(error));
    }

    /// <summary>
    /// Nothing changes locally until the server agrees. While one confirmation is under way a
    /// second is not sent, but its caller still hears of it through the failure event.
    /// </summary>
    public void ConfirmRelationship(string userId, string userName, int equippedAvatar, bool acceptRelationship)
    {
        if (Backend.IsPending(ApiCalls_Relationship.RelationshipsConfirm))
        {
            OnRelationshipConfirmFail?.Invoke("request_already_pending");
            return;
        }

        var answer = acceptRelationship ? Request_RelationshipsConfirm.Accept : Request_RelationshipsConfirm.Decline;
        Send(ApiCalls_Relationship.RelationshipsConfirm, new(userId, answer), Confirmed, error => OnRelationshipConfirmFail?.Invoke(error));

        void Confirmed(bool success)
        {
            if (success)
            {
                // The received request replaced here held no slot, so Put subtracts nothing:
                // accepting takes 5 in use to 6, and declining leaves 5.
                Put(ToPlayer(acceptRelationship ? Relationship.Friend : Relationship.Declined, userId, userName, equippedAvatar));
                ActualCount += acceptRelationship ? 1 : 0;
            }

            OnRelationshipConfirm?.Invoke(success);
        }
    }

    /// <summary>
    /// Raises the limit only locally and sends nothing; the next load overwrites it with the
    /// server's number.
    /// </summary>
    public void IncreaseMaxFriends(int amount)
    {
        MaxRelationships += amount;
        OnMaxFriendIncreased?.Invoke();
    }

    /// <summary>The player has collected this friend's coins.</summary>
    public void SetCollected(string friendId) => GetRelationship(friendId, RelationshipType.Friend)?.MarkCollected(User.Id);

    /// <summary>Coins were earned at this time; a load may have paid them before the news of them came.</summary>
    public void NoteEarnings(DateTime earned) => HasEarnings |= earned >= _paidUpTo;

    /// <summary>This friend has collected the player's coins today.</summary>
    public void SetFriendCollected(string friendId)
    {
        if (GetRelationship(friendId, RelationshipType.Friend) is { } friendship)
        {
            friendship.MarkCollected(friendId);
            friendship.LastVisited = FernDateTime.UtcNow;
        }
    }

    /// <summary>
    /// Switches the paid round off until a load brings a new VisitAllReady. The marks on the single
    /// friendships stay as they are.
    /// </summary>
    public void SetAllCollected() => CanVisitAll = false;

    public bool AllCollected() => GetCollectedAmount() == 0;

    /// <summary>The number of friends whose coins the player may still collect.</summary>
    public int GetCollectedAmount() => FriendsWithCoins.Count();

    public int GetFriendCount() => Friends.Count;

    /// <summary>
    /// Updates the stored data in place and raises no event, so a list already on screen is not
    /// redrawn by this.
    /// </summary>
    public void CheckUserInformation(string userId, string userName, int userAvatar)
    {
        if (GetRelationshipUserData(userId) is { } data)
        {
            (data.UserName, data.EquippedAvatar) = (userName, userAvatar);
        }
    }

    protected override void OnRegister()
    {
        Backend.OnNewDay += () => Friends.ForEach(friendship => friendship.ResetCanCollect());
        SubModule_Notification.Instance.OnRelationshipNotification += HandleNotification;
        Initialized = true;
    }

    /// <summary>
    /// A pending relationship is sent or received depending on whether its UserId, the asking side,
    /// is the player. A type not named here matches every relationship.
    /// </summary>
    private bool IsOf(RelationshipType type, Relationship relationship) => type switch
    {
        RelationshipType.Friend => relationship.State == Relationship.Friend,
        RelationshipType.Blocked => relationship.State == Relationship.Blocked,
        RelationshipType.Declined => relationship.State == Relationship.Declined,
        RelationshipType.PendingSend => relationship.State == Relationship.Pending && relationship.UserId == User.Id,
        RelationshipType.PendingReceived => relationship.State == Relationship.Pending && relationship.UserId != User.Id,
        _ => true,
    };

    /// <summary>
    /// The player stands as UserId, so a pending entry made here counts as sent. ToPlayer is the
    /// mirror image and makes a received one.
    /// </summary>
    private Relationship FromPlayer(string state, string otherId, string name, int avatar) => new()
    {
        State = state,
        UserId = User.Id,
        PartnerId = otherId,
        PartnerData = new() { UserName = name, EquippedAvatar = avatar },
        Created = FernDateTime.UtcNow,
    };

    private Relationship ToPlayer(string state, string otherId, string name, int avatar, DateTime? created = null) => new()
    {
        State = state,
        UserId = otherId,
        PartnerId = User.Id,
        UserData = new() { UserName = name, EquippedAvatar = avatar },
        Created = created ?? FernDateTime.UtcNow,
    };

    /// <summary>
    /// An answer that arrives with Success false goes to answered, not to failed, so listeners of
    /// the plain events must look at their flag.
    /// </summary>
    private void Send<TRequest>(Call<TRequest, None> call, TRequest request, Action<bool> answered, Action<string> failed)
        where TRequest : class => Backend.PostForText(call, request, json => answered(Wire.Read<BaseResponse>(json).Success), failed);

    /// <summary>
    /// Drop has to come first: overwriting the entry directly would keep the slot of a replaced
    /// friend or sent request counted.
    /// </summary>
    private void Put(Relationship relationship)
    {
        var otherId = relationship.GetPartnerUserId();
        Drop(otherId);
        _byOther[otherId] = relationship;
    }

    /// <summary>
    /// Only friends and the player's own requests hold a slot. Removing a received, declined or
    /// blocked entry, or an unknown id, leaves the count alone.
    /// </summary>
    private void Drop(string userId)
    {
        if (_byOther.Remove(userId, out var old) && (IsOf(RelationshipType.Friend, old) || IsOf(RelationshipType.PendingSend, old)))
        {
            ActualCount--;
        }
    }

    /// <summary>
    /// The answer replaces all local state, including changes shown ahead of the server. Listeners
    /// are told last, so that they read the new entries and counters together.
    /// </summary>
    private void Take(Response_Relationships answer, RelationshipType type)
    {
        _byOther.Clear();
        // If two entries name the same partner, the later one wins.
        answer.Relationships.ForEach(relationship => _byOther[relationship.GetPartnerUserId()] = relationship);
        (ActualCount, MaxRelationships, CanVisitAll) = (answer.Count, answer.MaxRelationships, answer.VisitAllReady);
        (HasEarnings, _paidUpTo) = (false, FernDateTime.UtcNow);
        // The payout goes into the player's currencies without a percentage bonus; the event
        // carries the sum over all currencies, so 30 of one and 5 of another arrive as 35.
        if (answer.EarnedCurrencies is { } earned)
        {
            Backend.SubModulePlayer.AddCurrencies(earned, bonusSCPercentage: 0);
            OnCurrencyEarned?.Invoke(earned.Values.Sum());
        }

        Tell(type);
    }

    private void Tell(RelationshipType type) => OnRelationshipsReceived?.Invoke(ListOf(type), type, ActualCount);

    private void HandleNotification(RelationshipBaseNotification notification)
    {
        var id = notification.PartnerId ?? "";
        var name = notification.PartnerName ?? "";
        var avatar = notification.PartnerAvatar;
        if (notification.Name == Relationship.NewRequest)
        {
            // A load may have brought the request, or its outcome, already.
            if (!_byOther.TryAdd(id, ToPlayer(Relationship.Pending, id, name, avatar, notification.Created)))
            {
                return;
            }

            Tell(RelationshipType.PendingReceived);
        }
        else if (notification.Name == Relationship.AcceptedRequest)
        {
            // The request was counted when it was sent, and a loaded friendship knows more than this one.
            if (GetRelationship(id, RelationshipType.Friend) is null)
            {
                // Written directly rather than through Put, which would drop the sent request and
                // lower the count from, say, 5 to 4, although the new friend still fills that
                // slot.
                _byOther[id] = ToPlayer(Relationship.Friend, id, name, avatar, notification.Created);
            }

            Tell(RelationshipType.Friend);
        }

        // Notifications with any other name come straight here and only refresh the conversation's
        // name and avatar. A new request that was already known has returned before this.
        SubModule_Conversation.Instance.CheckUserInformation(id, name, avatar);
    }
}
