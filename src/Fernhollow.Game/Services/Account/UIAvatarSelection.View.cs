/*
 * Lays out the avatar dialog: a description above a scrolling grid, four columns wide in landscape
 * and three in portrait, which Initialize fills with buttons of AvatarSide.
 */
namespace Fernhollow.Game.Services.Account;

public sealed partial class UIAvatarSelection
{
    private const float ListHeight = 1200;

    private readonly Dialog _dialog = new("Avatar_Header");
    private readonly Grid _avatars = new() { Spacing = Gap.Medium, Padding = Gap.Small, Columns = Landscape ? 4 : 3 };

    private static float AvatarSide => Landscape ? 360 : 264;

    protected override Node Build() => _dialog.With(
        new Label(TextStyle.Body, "Avatar_Description"),
        new Section { new ScrollArea(content: _avatars) }.High(ListHeight).Grow(0));
}
