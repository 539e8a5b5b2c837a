using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Community.People.Users;

public sealed partial class UserEntry
{
    private readonly AvatarObject _avatar = new AvatarObject().Sized(Landscape ? 160 : 132);
    private readonly Label _name = new Label(TextStyle.Heading).Left().OneLine().Literal();
    private readonly Row _secondLine = new() { Spacing = Gap.Tiny, Alignment = Anchor.Left };
    private readonly Icon _secondIcon = new(IconSize.Tiny);
    private readonly Label _secondText = new Label(TextStyle.Hint).Left().OneLine().Literal();
    private readonly Label _lastActive = new Label(TextStyle.Hint).Left().OneLine();
    private readonly BadgeStrip _badges = new();
    private readonly Icon _rainbowCoin = new Icon(IconSize.Small).Named("Rainbow coin");

    public Badge Unread { get; } = new();
    public CardButton ExpandButton { get; } = new(Axis.Horizontal);
    public IconButton RightButton { get; } = new(KitArt.Down, side: 112);

    private static bool Landscape => GameSettings.Current.Landscape;

    private void Build()
    {
        Spacing = Gap.Tiny;
        StretchesAcross = true;
        StretchChildren = true;
        var facts = new Section { Spacing = 0, Children = [_name, _secondLine.With(_secondIcon, _secondText), _lastActive] };
        ExpandButton.With(_avatar.With(Unread), facts);
        if (Landscape)
        {
            ExpandButton.With(_badges, _rainbowCoin);
        }
        else
        {
            // Upright, the longest name needs the whole line.
            ExpandButton.Content.Spacing = Gap.Small;
            facts.Add(new Row { Alignment = Anchor.Left, Children = [_badges.Grow(), _rainbowCoin.Sized(80)] });
        }

        this.With(ExpandButton.With(RightButton), ButtonParent);
    }
}
