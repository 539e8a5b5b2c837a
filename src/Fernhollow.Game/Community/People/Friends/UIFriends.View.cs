/*
 * Builds the fixed layout of the friends screen: tabs, drop-down, user list, paid round and a
 * bottom row with slot count and button. Which parts are visible depends on the chosen tab and is
 * decided in Arrange, while RefreshFriendAmount fills in the count and the button's role.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Community.People.Friends;

public sealed partial class UIFriends
{
    private readonly Dialog _dialog = new("Header_Friends");
    /// <summary>
    /// Holds the drop-down so that Arrange can hide both at once; it shows only for the pending
    /// lists.
    /// </summary>
    private readonly Row _topContent = new();
    private readonly Label _friendAmount = new Label(TextStyle.Strong).OneLine();
    private readonly Label _visitAllText = new Label(TextStyle.Small).Left();
    private readonly ListRow _visitAllParent = new() { Plate = Plate.Well };

    public ChangeTabSystem TabSystem { get; } = new();
    public DropDownMenu DropDownMenu { get; } = new();
    public UserList Users { get; } = new();
    public NewDialogOrFriendButton DialogOrFriendButton { get; } = new();
    public CurrencyButton VisitAllButton { get; } = new CurrencyButton().Compact();

    protected override Node Build() => _dialog.With(
        TabSystem,
        _topContent.With(DropDownMenu.Grow().AtMost(1100)),
        Users.Grow(),
        _visitAllParent.With(
            new Icon(IconSize.Small, Art.Get("MainElementsAtlas/icon_rainbow_full")), _visitAllText.Grow(), VisitAllButton),
        new ButtonRow
        {
            new Pill { new Icon(IconSize.Small, Art.Get("IconAtlas/Feature_Relationships")), _friendAmount },
            DialogOrFriendButton,
        });
}
