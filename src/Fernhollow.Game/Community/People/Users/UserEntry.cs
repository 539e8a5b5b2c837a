using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Core;
using Fernhollow.Game.Park;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Users;

/// <summary>The row with which every list shows another player, above the buttons that fold out of it.</summary>
/// <remarks>Each way of filling it begins with <see cref="Show"/>, which leaves nothing of the last player.</remarks>
public sealed partial class UserEntry : SubButtonBase
{
    private static readonly ParticleEffect s_stars = new(KitArt.Sparkle) { Burst = 8, Speed = (150, 400), Life = (0.4f, 0.7f) };

    private Particles? _stars;

    public UserEntry()
    {
        Arrow = RightButton.Icon;
        Build();
    }

    /// <summary>The row has hidden itself, since its player no longer belongs in the list.</summary>
    public event Action? Dismissed;

    public Person Person { get; private set; } = new("", "", User.DefaultAvatar);
    public string Id => Person.Id;
    public string UserName => Person.Name;
    public int Index { get; init; }
    public Relationship? Relationship { get; private set; }

    private static RelationshipManager Manager => RelationshipManager.Instance;

    /// <summary>Shows name and avatar alone, folded in and without buttons.</summary>
    public UserEntry Show(Person person)
    {
        Person = person;
        Relationship = null;
        _name.Text = person.ShownName;
        _avatar.SetAvatar(person.Avatar);
        _secondLine.Active = _lastActive.Active = _badges.Active = _rainbowCoin.Active = Unread.Active = false;
        ExpandButton.Clicked.Set(Toggle);
        RightButton.Clicked.Set(Toggle);
        EnableAllButtons();
        Reset();
        return this;
    }

    /// <summary>A rank, a visit, or an amount behind its icon.</summary>
    public void ShowSecondLine(string text, Sprite? icon = null)
    {
        _secondLine.Active = true;
        _secondText.Text = text;
        _secondIcon.Sprite = icon;
        _secondIcon.Active = icon is not null;
    }

    public void ShowLastActive(string text)
    {
        _lastActive.Active = true;
        _lastActive.Text = text;
    }

    /// <summary>Shows the badges and adds the button that explains them, if there are any.</summary>
    public void ShowBadges(Dictionary<BadgeType, int> scores)
    {
        _badges.Show(scores);
        if (scores.Count > 0)
        {
            AddButton("Button_BadgeInfo", "icon_fragezeichen", () => BadgeStrip.OnBadgeInfoClicked(UserName, scores));
        }
    }

    public void AddButton(string key, string iconName, Action action, ButtonStyle style = ButtonStyle.Blue) =>
        SetSubButton(action, key, iconName, Index, style);

    public void AddChatButton() => AddButton("Button_ToMessage", "icon_friend_message", OpenChat);

    public void EnableAllButtons() => ExpandButton.Enabled = RightButton.Active = true;

    public void DisableAllButtons() => ExpandButton.Enabled = RightButton.Active = false;

    public void SetToSimpleUser(Person person, Action buttonAction)
    {
        Show(person).RightButton.Active = false;
        ExpandButton.Clicked.Set(buttonAction);
    }

    public void SetToUser(Relationship relationship)
    {
        Show(relationship.Partner).Relationship = relationship;
        switch (relationship.State)
        {
            case Relationship.Blocked:
                AddButton("Button_UnblockUser", "icon_block", () => Manager.OpenUnblockRelationship(Person, this));
                break;
            case Relationship.Declined:
            case Relationship.Pending when relationship.PartnerId == Id:
                AddRemoveButton(isDeclined: relationship.State == Relationship.Declined);
                break;
            case Relationship.Pending:
                AddBlockButton();
                AddChatButton();
                AddButton("Button_ConfirmFriend", "icon_herz", () => Manager.OpenConfirmFriend(Person, this), ButtonStyle.Green);
                AddButton("Button_DeclineFriend", "icon_block", () => Manager.OpenDeclineFriend(Person, this), ButtonStyle.Red);
                break;
            case Relationship.Friend:
                SetToFriend(relationship);
                break;
            default:
                AddBlockButton();
                AddChatButton();
                AddButton("Button_AddFriend", "icon_herz", () => Manager.OpenAddRelationship(Person, this));
                break;
        }
    }

    public void SetToMessage(Conversation conversation)
    {
        Show(new Person(conversation.UserId, conversation.UserData));
        (Unread.Active, Unread.Label.Text) = (conversation.UnreadCount > 0, $"{conversation.UnreadCount}");
        ExpandButton.Clicked.Set(OpenChat);
        ExpandButton.Clicked.Add(() => Unread.Active = false);
        if (!Person.IsSystem)
        {
            AddBlockButton();
        }

        AddButton("Button_DeleteConversation", "icon_x", () =>
        {
            SubModule_Conversation.Instance.RemoveConversation(Id, conversation.LastMessageDate);
            UIFriends.Shown?.RefreshConversations();
        });
    }

    /// <summary>Hides the row, unless it shows somebody else by now.</summary>
    public void Dismiss(string userId)
    {
        if (Id == userId)
        {
            Active = false;
            Dismissed?.Invoke();
        }
    }

    public void Bounce() => _rainbowCoin.Punch(0.5f);

    public void Sparkle() => (_stars ??= _rainbowCoin.Add(new Particles(s_stars))).Play();

    private void SetToFriend(Relationship friendship)
    {
        AddButton("Button_VisitFriend", "icon_friend_visit", () => ParkManager.Instance.VisitFriend(Id));
        AddRemoveButton(isDeclined: false);
        AddChatButton();
        ShowBadges(friendship.DataOf(Id).Badges);
        ShowSecondLine(friendship.LastVisited is { } visit
            ? $"{"relationship_last_visited".Translate()} {visit.ToString("d", GameManager.CurrentCulture)}"
            : "relationship_not_visited".Translate());
        SetRainbowCoin(friendship);
    }

    // The left half is coloured once the player has collected, the right half once the friend has.
    private void SetRainbowCoin(Relationship friendship)
    {
        var coin = (friendship.CanCollect(GameManager.User.Id), friendship.CanCollect(Id)) switch
        {
            (false, false) => "icon_rainbow_full",
            (false, true) => "icon_rainbow_left",
            (true, false) => "icon_rainbow_right",
            (true, true) => "icon_rainbow_empty",
        };
        (_rainbowCoin.Active, _rainbowCoin.Sprite) = (true, SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, coin));
    }

    private void AddBlockButton() => AddButton("Button_BlockUser", "icon_block", () => Manager.OpenBlockRelationship(Person, this));

    private void AddRemoveButton(bool isDeclined) =>
        AddButton("Button_RemoveFriend", "icon_block", () => Manager.OpenRemoveRelationship(Person, this, isDeclined));

    private void OpenChat() => MessengerManager.Instance.OpenChat(Person);
}
