using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Community.People.Users;

public sealed partial class UIUserSelection
{
    private readonly Dialog _dialog = new("Header_UserSelection");
    private readonly Label _notice = new(TextStyle.Hint, "UserSelection_Friendfeature_Notice");

    public ChangeTabSystem TabSystem { get; } = new();
    public UserList Users { get; } = new();
    public TextField SearchInput { get; } = new("Input_SearchUser") { TakesAllLetters = true };
    public TextButton SearchButton { get; } = new TextButton("Button_SearchUser", ButtonStyle.Blue).Compact();

    protected override Node Build() => _dialog.With(
        TabSystem,
        Users.Grow(),
        new Row { Spacing = Gap.Small, Children = [SearchInput.Grow(), SearchButton] },
        _notice);
}
