/*
 * Drives the friends screen's tabs and lists. Choosing a tab leads to ShowConversations or
 * GetFriends, and both call Arrange, which records the wanted list in _shownList and clears the
 * rows. GetFriends then starts a load, whose event comes back to ShowList and fills the rows if
 * that list is still the one shown. Other events refresh the counters or mark tabs that are out of
 * view. Initialize wires all this up before OnOpened selects a tab.
 */
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Community.People.Friends;

/// <summary>The player's conversations, friends, and open or ended requests, each on a tab.</summary>
public sealed partial class UIFriends : Screen<TabSystemPopupData>, ILessonScreen
{
    public const int MessengerTab = 0, FriendsTab = 1, PendingTab = 2;

    /// <summary>
    /// The order here is the order in the drop-down, whose first entry the pending tab selects.
    /// Friend is left out, and ShowList relies on that to choose its empty text.
    /// </summary>
    private static readonly (RelationshipType Type, string Key, string EmptyKey)[] s_pendingLists =
    [
        (RelationshipType.PendingReceived, "Button_FriendsPendingReceived", "Friends_NoRequests"),
        (RelationshipType.PendingSend, "Button_FriendsPendingSend", "Friends_NoneSent"),
        (RelationshipType.Blocked, "Button_FriendsBlocked", "Friends_NoneBlocked"),
        (RelationshipType.Declined, "Button_FriendsDeclined", "Friends_NoneDeclined"),
    ];

    // Null on the messenger tab.
    private RelationshipType? _shownList;

    /// <summary>
    /// Null when the popup does not exist, and also when it exists but is not active in the scene.
    /// </summary>
    public static UIFriends? Shown => GameManager.PopUpModule.GetPopupOfType<UIFriends>() is { ActiveInScene: true } screen ? screen : null;

    /// <summary>
    /// Refuses while a lesson has locked the tabs, and while CollectAnimation has the close button
    /// disabled.
    /// </summary>
    protected override bool CanClose => TabSystem.TabSystemInteractable && _dialog.CloseButton.Interactable;

    protected override bool AllowsInputOnClose => false;

    private static SubModule_Relationship Relationships => SubModule_Relationship.Instance;
    private static SubModule_Conversation Conversations => SubModule_Conversation.Instance;

    public static void Open(bool closeOthers = false) =>
        GameManager.OpenPopup<UIFriends>(new TabSystemPopupData { TabIndex = FriendsTab }, closeOthers);

    /// <summary>Counts the unread messages again, and lists the conversations if their tab is shown.</summary>
    public void RefreshConversations()
    {
        ShowUnreadCount();
        if (_shownList is null)
        {
            Users.Show(Conversations.GetSortedConversations(), (row, conversation) => row.SetToMessage(conversation), "Friends_NoMessages");
        }
    }

    /// <summary>Loads the friends again, if their tab is shown. Nobody asked for it, so the old list stays until then, and nothing is covered.</summary>
    public void RefreshFriends()
    {
        if (ActiveInScene && _shownList == RelationshipType.Friend)
        {
            // The friends tab is open, so the news counts as seen before the reload.
            NoteFriendsSeen();
            Relationships.GetRelationships(RelationshipType.Friend);
        }
    }

    public void OnTutorialActive() => SetLocked(true);

    public void OnTutorialComplete() => SetLocked(false);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        TabSystem.AddTabEntry(ShowConversations, "", "Button_Messenger".Translate());
        TabSystem.AddTabEntry(() => GetFriends(RelationshipType.Friend), "", "Button_FriendsFriends".Translate());
        TabSystem.AddTabEntry(DropDownMenu.SelectFirst, "", "Button_FriendsPendingTab".Translate());
        Array.ForEach(s_pendingLists, list => DropDownMenu.AddDropDownEntry(() => GetFriends(list.Type), list.Key.Translate()));
        InitializeVisitAll();

        // Runs for every list the submodule announces, including those that a notification
        // triggers without a load from this screen.
        Relationships.OnRelationshipsReceived += (list, type, _) => ShowList(list, type);
        Relationships.OnRelationshipsReceivedFail += _ => StopAwaiting();
        Relationships.OnRelationshipAdded += _ => RefreshFriendAmount();

        // Whoever had asked first is a friend at once.
        Relationships.OnRelationshipAdded += _ => RefreshFriends();
        Relationships.OnRelationshipConfirm += _ => RefreshFriendAmount();
        Relationships.OnRelationshipRemoved += _ => RefreshFriendAmount();
        Relationships.OnRelationshipBlocked += _ => RefreshFriendAmount();
        Relationships.OnMaxFriendIncreased += RefreshFriendAmount;
        GameManager.SaveModule.OnNewDay += RefreshFriends;
        MessengerManager.Instance.EventConversationReceived += _ => HandleConversationReceived();
        RelationshipManager.Instance.EventFriendRequestAccepted += () => SetNotification(FriendsTab);
        RelationshipManager.Instance.EventNewFriendRequest += () => SetNotification(PendingTab);
    }

    protected override void OnOpened()
    {
        RelationshipManager.Instance.CountNews();
        // CollectAnimation disables the button and enables it again only at its end, so each
        // opening starts from a usable one.
        _dialog.CloseButton.Interactable = true;
        // Must come before the marks below, which skip the current tab by its index. Opening on
        // the friends tab also clears NewFriend, so that mark appears only when another tab was
        // opened.
        TabSystem.SelectTabEntry(Data.TabIndex);
        ShowUnreadCount();
        TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Friends);
        if (RelationshipManager.Instance.NewFriend)
        {
            SetNotification(FriendsTab);
        }

        if (Relationships.ListOf(RelationshipType.PendingReceived).Count > 0)
        {
            SetNotification(PendingTab);
        }
    }

    protected override void OnHidden() => ScreenLesson.Abandon(TutorialStep.Friends, this);

    /// <summary>
    /// Hides the close button through Active and leaves its Interactable to the paid round, so that
    /// neither undoes the other's setting.
    /// </summary>
    private void SetLocked(bool locked) => _dialog.CloseButton.Active = TabSystem.TabSystemInteractable = Users.Interactable = !locked;

    private void SetNotification(int tab)
    {
        if (ActiveInScene && tab != TabSystem.TabIndex)
        {
            TabSystem.TabButtonNotification(tab);
        }
    }

    /// <summary>
    /// Does nothing on the messenger tab, where the conversations themselves are listed.
    /// </summary>
    private void ShowUnreadCount()
    {
        if (ActiveInScene && TabSystem.TabIndex != MessengerTab)
        {
            TabSystem.GetTabEntry(MessengerTab).NotificationGameObject?.ShowCount(Conversations.GetUnreadMessagesCount());
        }
    }

    private void HandleConversationReceived()
    {
        if (ActiveInScene)
        {
            RefreshConversations();
        }
    }

    private void ShowConversations()
    {
        Arrange(null, "Header_Messages");
        RefreshConversations();
    }

    private static void NoteFriendsSeen()
    {
        RelationshipManager.Instance.NewFriend = false;
        RelationshipManager.Instance.CountNews();
    }

    /// <summary>
    /// Each list other than friends clears the new request flag, even the sent or blocked one,
    /// because they share the pending tab.
    /// </summary>
    private void GetFriends(RelationshipType type)
    {
        if (type == RelationshipType.Friend)
        {
            NoteFriendsSeen();
            Arrange(type, "Header_Friends");
        }
        else
        {
            RelationshipManager.Instance.NewFriendRequest = false;
            Arrange(type, "Header_FriendsPending");
        }

        AwaitAnswer();
        Relationships.GetRelationships(type);
    }

    /// <summary>
    /// The conversations show neither the paid round nor the drop-down, friends show the round, and
    /// the pending lists show the drop-down in place of the bottom button. _shownList must be set
    /// before RefreshFriendAmount, which picks the button's role from it.
    /// </summary>
    private void Arrange(RelationshipType? list, string headerKey)
    {
        _shownList = list;
        _dialog.Title.Text = headerKey.Translate();
        _visitAllParent.Active = list == RelationshipType.Friend;
        _topContent.Active = list is not (null or RelationshipType.Friend);
        DialogOrFriendButton.Active = !_topContent.Active;
        Users.Clear();
        RefreshFriendAmount();
    }

    private void ShowList(List<Relationship> list, RelationshipType type)
    {
        StopAwaiting();
        RefreshFriendAmount();
        // The and-assignment can only take the mark away once no received request is left; it
        // never switches one on.
        TabSystem.GetTabEntry(PendingTab).NotificationGameObject?.Active &= Relationships.ListOf(RelationshipType.PendingReceived).Count > 0;
        // An answer for a tab the player has since left still updates the counters above, but must
        // not fill the rows of another list.
        if (type == _shownList)
        {
            // For friends nothing is found, and the default tuple's null key leads to the second
            // choice: one text if requests are still open, another if none are.
            var emptyKey = Array.Find(s_pendingLists, pending => pending.Type == type).EmptyKey
                ?? (Relationships.ListOf(RelationshipType.PendingSend) is [] ? "Friends_NoFriends" : "Friends_Asked");
            Users.Show(list, (row, relationship) => row.SetToUser(relationship), emptyKey);
            if (type == RelationshipType.PendingReceived && Users.Rows is [var first, ..])
            {
                // Its answers must not wait behind the arrow.
                first.Toggle();
            }
        }
    }

    private void RefreshFriendAmount()
    {
        _friendAmount.Text = $"{Relationships.ActualCount} / {Relationships.MaxRelationships}";
        VisitAllButton.Interactable = Relationships.CanVisitAll && !Relationships.AllCollected();
        // Outside the messenger tab the button follows the slots: at 49 of 50 it offers a new
        // friend, at 50 of 50 more slots.
        DialogOrFriendButton.SetButton(
            _shownList is null ? FriendsButtonType.NewDialog
            : Relationships.ActualCount < Relationships.MaxRelationships ? FriendsButtonType.NewFriend
            : FriendsButtonType.NewFriendSlots);
    }
}
