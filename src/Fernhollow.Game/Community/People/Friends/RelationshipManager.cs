/*
 * Puts a prompt before each change the player asks for, and matches the backend's answer to it. An
 * Open method builds the prompt through PromptFor; accepting it stores the change in _sent and
 * calls the backend, whose events lead to Finish or HandleFail. These clear _sent and close the
 * prompt or show a failure. One change can be under way at a time. Initialize must run before a
 * prompt is accepted, as otherwise no answer would clear _sent. Notifications of friends take a
 * separate path and set the news flags.
 */
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Friends;

/// <summary>Has the player confirm each change to a relationship, shows how it ended, and passes on news of friends.</summary>
public sealed partial class RelationshipManager : SaveLoadManager<RelationshipManager>
{
    private static readonly TimeSpan s_requestLife = TimeSpan.FromDays(7);

    /// <summary>
    /// These serve as identities as well as texts, since Finish and HandleFail compare them to tell
    /// which answer belongs to the waiting change. Records compare by value, so two kinds with the
    /// same four texts would be taken for one.
    /// </summary>
    private static readonly Change
        s_add = new("Header_AddRelationship", "Description_AddRelationship", "Button_AddRelationship", null),
        s_unblock = new(
            "Header_UnblockRelationship", "Description_UnblockRelationship", "Button_UnblockRelationship",
            "Description_UnblockRelationship_Failed"),
        s_block = new(
            "Header_BlockRelationship", "Description_BlockRelationship", "Button_BlockRelationship",
            "Description_BlockRelationship_Failed"),
        s_remove = new(
            "Header_RemoveRelationship", "Description_RemoveRelationship", "Button_RemoveRelationship",
            "Description_RemoveRelationship_Failed"),
        s_confirm = new("Header_FriendRequest", "Description_FriendRequest", "Button_AddFriend", "Description_FriendRequest_Failed");

    private readonly Question _question = new();
    /// <summary>
    /// Null when no change is under way. While it is set, accepting does nothing, so each way an
    /// answer can end has to clear it.
    /// </summary>
    private Sent? _sent;

    public event Action? EventNewFriendRequest;
    public event Action? EventFriendRequestAccepted;

    /// <summary>Whether a request was accepted since the friends were last shown.</summary>
    public bool NewFriend { get; set; }

    /// <summary>Whether a request has come since the requests were last shown.</summary>
    public bool NewFriendRequest { get; set; }

    private static SubModule_Relationship Relationships => SubModule_Relationship.Instance;

    public override void Initialize()
    {
        Relationships.OnRelationshipAdded += success => Finish(s_add, success, LogFriends);
        Relationships.OnRelationshipUnblocked += success => Finish(s_unblock, success);
        Relationships.OnRelationshipBlocked += success => Finish(s_block, success, LogFriends);
        Relationships.OnRelationshipRemoved += success => Finish(s_remove, success, LogRemoval);
        Relationships.OnRelationshipConfirm += success => Finish(s_confirm, success, MessengerManager.Instance.RefreshChat);
        Relationships.OnRelationshipAddedFail += _ => HandleFail(s_add);
        Relationships.OnRelationshipUnblockedFail += _ => HandleFail(s_unblock);
        Relationships.OnRelationshipBlockedFail += _ => HandleFail(s_block);
        Relationships.OnRelationshipRemovedFail += _ => HandleFail(s_remove);
        Relationships.OnRelationshipConfirmFail += _ => HandleFail(s_confirm);
        // Old requests are looked for only in a full list; a list of one type is passed over.
        Relationships.OnRelationshipsReceived += (list, type, _) => WithdrawOldRequests(type == RelationshipType.All ? list : []);
        SubModule_Notification.Instance.OnRelationshipNotification += HandleNotificationRelationship;
        FollowNews();
        // Comes last, so that the handlers above are in place before the first list is asked for.
        FeatureManager.WhenUnlocked(FeatureType.Relationships, () => Relationships.GetRelationships(RelationshipType.All));
    }

    public void OpenAddRelationship(Person person, UserEntry? entry = null) =>
        _question.Ask(PromptFor(s_add, person, entry, () => Relationships.AddRelationship(person.Id, person.Name, person.Avatar)));

    public void OpenUnblockRelationship(Person person, UserEntry entry) =>
        _question.Ask(PromptFor(s_unblock, person, entry, () => Relationships.UnblockRelationship(person.Id)));

    public void OpenBlockRelationship(Person person, UserEntry entry) =>
        _question.Ask(PromptFor(s_block, person, entry, () => Relationships.BlockRelationship(person.Id, person.Name, person.Avatar)));

    /// <summary>
    /// A declined request changes only the text; the call and the kind of change stay those of a
    /// removal.
    /// </summary>
    public void OpenRemoveRelationship(Person person, UserEntry entry, bool isDeclined = false) =>
        _question.Ask(PromptFor(s_remove, person, entry, () => Relationships.RemoveRelationship(person.Id)) with
        {
            DescriptionTranslationTag = isDeclined ? "Description_RemoveDeclinedRelationship" : s_remove.Description,
        });

    public void OpenConfirmFriend(Person person, UserEntry entry) => _question.Ask(Answer(person, entry, accept: true));

    public void OpenDeclineFriend(Person person, UserEntry entry) => _question.Ask(Answer(person, entry, accept: false) with
    {
        DescriptionTranslationTag = "Description_FriendDecline",
        AcceptTranslationTag = "Button_DeclineFriend",
    });

    /// <summary>
    /// Here declining sends an answer too. It borrows the accept action of a decline prompt, so
    /// both buttons go through _sent and whichever is clicked first blocks the other. The prompt
    /// must not close on decline, because Finish closes it or shows the failure in it.
    /// </summary>
    public void OpenConfirmDeclineFriend(Person person) => _question.Ask(Answer(person, null, accept: true) with
    {
        DeclineTranslationTag = "Button_DeclineFriend",
        DeclineAction = Answer(person, null, accept: false).AcceptAction,
        CloseOnDecline = false,
    });

    private static void LogFriends() => GameManager.GameStats.LoggingHandler.LogFilter("HasFriends", Relationships.ActualCount);

    private static void LogRemoval()
    {
        LogFriends();
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.Friend, LogTarget.Add);
    }

    private static void WithdrawOldRequests(List<Relationship> relationships)
    {
        // Takes only pending rows that carry the player's own id as UserId; requests from others
        // are left alone.
        foreach (var request in relationships.Where(row => row.State == Relationship.Pending && row.UserId == GameManager.User.Id))
        {
            // The limit itself counts as too old: a request made on the 1st at 12:00 is withdrawn
            // from the 8th at 12:00 on, when a full list next arrives.
            if (request.Created + s_requestLife <= FernDateTime.UtcNow)
            {
                // Sets no _sent, so Finish ignores the answer unless a removal by the player is
                // waiting at that moment.
                Relationships.RemoveRelationship(request.PartnerId);
            }
        }
    }

    /// <summary>
    /// Accepting and declining are the same kind of change with a different flag, so Finish treats
    /// both alike and refreshes the chat after either.
    /// </summary>
    private SimplePopupData Answer(Person person, UserEntry? entry, bool accept) =>
        PromptFor(s_confirm, person, entry, () => Relationships.ConfirmRelationship(person.Id, person.Name, person.Avatar, accept));

    private SimplePopupData PromptFor(Change change, Person person, UserEntry? entry, Action send) => new()
    {
        UserName = person.Name,
        HeaderTranslationTag = change.Header,
        DescriptionTranslationTag = change.Description,
        AcceptTranslationTag = change.Accept,
        DeclineTranslationTag = "Button_Cancel",
        CloseOnDecline = true,
        AcceptAction = () =>
        {
            // Drops a second click while an answer is awaited. The change is stored before the
            // call, so that even an answer that comes during it finds its match.
            if (_sent is null)
            {
                _sent = new Sent(change, person, entry);
                send();
            }
        },
    };

    /// <summary>
    /// Handles answers that arrived, with success telling whether the change was made; calls that
    /// failed go to HandleFail.
    /// </summary>
    private void Finish(Change change, bool success, Action? whenDone = null)
    {
        // An answer to another kind of change is ignored: if a block is answered while a removal
        // waits, the removal goes on waiting.
        if (_sent is not { } sent || sent.Change != change)
        {
            return;
        }

        // Cleared before the failure is shown, because the player may accept again and that works
        // only while this is null.
        _sent = null;
        // Adding has no failure text, so a refused add skips this and just closes the prompt.
        if (!success && change.Failure is not null)
        {
            _question.Fail($"{change.Failure.Translate()}<br>", mayAcceptAgain: true);
            return;
        }

        if (success)
        {
            // There is no row when the prompt was opened without one, as OpenConfirmDeclineFriend
            // does.
            sent.Entry?.Dismiss(sent.Person.Id);
            whenDone?.Invoke();
        }

        _question.Close();
    }

    /// <summary>
    /// Closes the prompt without a failure text, even for kinds that have one. A failure of another
    /// kind leaves the waiting change alone.
    /// </summary>
    private void HandleFail(Change change)
    {
        if (_sent?.Change == change)
        {
            _sent = null;
            _question.Close();
        }
    }

    private void HandleNotificationRelationship(RelationshipBaseNotification notification)
    {
        if (notification.Name == Relationship.AcceptedRequest)
        {
            EventFriendRequestAccepted?.Invoke();
            NewFriend = true;
            // The count runs a frame later and so includes the flag just set.
            CountNews();
        }
        else if (notification.Name == Relationship.NewRequest)
        {
            EventNewFriendRequest?.Invoke();
            NewFriendRequest = true;
        }

        // Reached for other names as well, so a notification that neither branch handles is still
        // added to the batch.
        SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
    }

    /// <summary>A kind of change, as the keys of its texts.</summary>
    private sealed record Change(string Header, string Description, string Accept, string? Failure);

    /// <summary>The change that waits for its answer, and the row from which it came.</summary>
    private sealed record Sent(Change Change, Person Person, UserEntry? Entry);
}
