using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Users;

/// <summary>What a player is being picked for.</summary>
public enum UserSelectionType { Contract, FriendRequest, NewMessage, GiftDiamond }

/// <summary>Opens <see cref="UIUserSelection"/>.</summary>
/// <param name="Chosen">Gets whoever is picked.</param>
public sealed record UserSelectionPopupData(UserSelectionType SelectionType, Action<Person> Chosen) : IPopupData;

/// <summary>Picks another player: from among the friends, or by a search of the server.</summary>
public sealed partial class UIUserSelection : Screen<UserSelectionPopupData>
{
    private List<Person> _friends = [];
    private bool _searchesServer;

    private static SubModule_Relationship Relationships => SubModule_Relationship.Instance;
    private static TutorialPartContracts? ContractLesson => TutorialManager.PartOf<TutorialPartContracts>();

    private bool OffersFriends => Data.SelectionType != UserSelectionType.FriendRequest;

    private bool OffersStrangers => Data.SelectionType is UserSelectionType.FriendRequest or UserSelectionType.NewMessage;

    public static void Open(UserSelectionType type, Action<Person> chosen) =>
        GameManager.OpenPopup<UIUserSelection>(new UserSelectionPopupData(type, chosen));

    public void OnTutorialActive() => _dialog.CloseButton.Active = false;

    public void OnTutorialComplete()
    {
        _dialog.CloseButton.Active = true;
        CloseOnAnswer();
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        TabSystem.AddTabEntry(LoadFriends, "", "tabName_UserSelection_Friends".Translate());
        TabSystem.AddTabEntry(SearchServer, "", "tabName_UserSelection_NoFriends".Translate());
        SearchInput.ValueChanged.Add(HandleInput);
        SearchInput.Submitted.Add(_ => Search());
        SearchButton.Clicked.Add(Search);
        GameManager.SaveModule.OnSearchedUserReceived += ShowFound;
        GameManager.SaveModule.OnSearchedUserFailed += _ => StopAwaiting();
        Relationships.OnRelationshipsReceived += (_, _, _) => ShowFriends();
        Relationships.OnRelationshipsReceivedFail += _ => StopAwaiting();
        Relationships.OnRelationshipAdded += HandleRelationshipAdded;
    }

    protected override void OnOpened()
    {
        SearchInput.SetTextWithoutNotify("");
        SearchButton.Interactable = false;
        TabSystem.Active = OffersFriends && OffersStrangers;
        if (!OffersFriends)
        {
            SearchServer();
            return;
        }

        TabSystem.SelectTabEntry(0);
        if (Data.SelectionType == UserSelectionType.Contract)
        {
            ContractLesson?.OnPeopleOffered(this);
        }
    }

    protected override void OnClosing() => ContractLesson?.OnPeopleClosed();

    // Dropped in the middle of the lesson, it must not come back locked.
    protected override void OnHidden() => _dialog.CloseButton.Active = true;

    private void HandleInput(string text)
    {
        SearchButton.Interactable = text.Length is >= PlayerNames.MinLength and <= PlayerNames.MaxLength;
        if (text.Length == 0 && !_searchesServer)
        {
            FilterFriends();
        }
    }

    private void Search()
    {
        if (!_searchesServer)
        {
            FilterFriends();
        }
        else if (SearchButton.Interactable)
        {
            SearchServer();
        }
    }

    private void BeginLoading(bool searchesServer)
    {
        _searchesServer = _notice.Active = searchesServer;
        Users.Clear();
        AwaitAnswer();
    }

    private void LoadFriends()
    {
        BeginLoading(searchesServer: false);
        Relationships.GetRelationships(RelationshipType.Friend);
    }

    private void SearchServer()
    {
        BeginLoading(searchesServer: true);
        GameManager.SaveModule.SearchUser(SearchInput.Text, OffersFriends ? null : "friend");
    }

    private void ShowFriends()
    {
        if (!ActiveInScene || _searchesServer)
        {
            return;
        }

        StopAwaiting();
        _friends = Relationships.ListOf(RelationshipType.Friend).ConvertAll(friendship => friendship.Partner);
        if (!OffersStrangers && GameManager.User.HasGuild)
        {
            var mates = SubModule_Guild.Instance.GuildMembers.Where(member => member.UserId != GameManager.User.Id);
            _friends = [.. _friends.UnionBy(mates.Select(member => new Person(member.UserId, member.UserData)), person => person.Id)];
        }

        FilterFriends();
    }

    private void FilterFriends()
    {
        var phrase = SearchInput.Text.Length < PlayerNames.MinLength ? "" : SearchInput.Text;
        Show(
            _friends.Where(friend => friend.Name.Contains(phrase, StringComparison.OrdinalIgnoreCase)),
            _friends.Count == 0 ? "UserSelection_NoFriends" : "UserSelection_NoFriendFound");
    }

    private void ShowFound(List<SearchedUser> users)
    {
        if (ActiveInScene && _searchesServer)
        {
            StopAwaiting();
            Show(users.Select(user => new Person(user.Id, user.UserData)), "UserSelection_NobodyFound");
        }
    }

    private void Show(IEnumerable<Person> people, string emptyKey) =>
        Users.Show(people, (row, person) => row.SetToSimpleUser(person, () => SelectUser(person)), emptyKey);

    private void SelectUser(Person person)
    {
        Data.Chosen(person);
        if (Data.SelectionType != UserSelectionType.FriendRequest)
        {
            OnTutorialComplete();
            return;
        }

        // However the question ends, the screen is usable again once it has gone.
        Interactable = false;
        After(Wait.Until(() => !GameManager.PopUpModule.IsPopupActive<UISimplePopup>()), () => Interactable = !IsClosing);
    }

    private void HandleRelationshipAdded(bool success)
    {
        if (success)
        {
            OnClickClose();
        }
    }
}
