using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A portrait on its background and in its frame. Give it a size.</summary>
public class AvatarObject : Node
{
    private readonly Image _background = new Image().Fill(), _portrait = new Image().Fill(), _border = new Image().Fill();

    public AvatarObject() => Add(Picture.With(_background, _portrait, _border));

    /// <summary>The avatar on show, once there is one.</summary>
    public int? AvatarId { get; private set; }

    protected Node Picture { get; } = new Node("Picture").Fill();

    /// <summary>An id that the configuration lacks shows the default avatar.</summary>
    public void SetAvatar(int avatarId)
    {
        var avatars = ConfigManager.Config.Avatars;
        AvatarId = avatars.ContainsKey(avatarId) ? avatarId : User.DefaultAvatar;
        var avatar = avatars[AvatarId.Value];
        (_background.Sprite, _portrait.Sprite, _border.Sprite) = (avatar.BackgroundSprite, avatar.AvatarSprite, avatar.BorderSprite);
    }
}

/// <summary>An avatar to choose: grey and locked if the player does not own it, ticked if it is the one worn.</summary>
public sealed class AvatarButton : AvatarObject
{
    private readonly Icon _locked = new Icon(IconSize.Small, KitArt.Lock).At(Anchor.BottomRight).Hidden();
    private readonly Icon _selected = new Icon(IconSize.Small, KitArt.Done).At(Anchor.BottomRight).Hidden();

    public AvatarButton()
    {
        this.With(_locked, _selected, Button);
        Button.StateChanged.Add(state => Picture.ScaleTo(state == ControlState.Hovered ? 1.06f : 1, 0.1f));
    }

    public Button Button { get; } = new Button().Fill();
    public bool IsLocked => _locked.Active;
    public bool IsSelected => _selected.Active;

    public void SetAvatar(int avatarId, Action? action)
    {
        SetAvatar(avatarId);
        _selected.Active = avatarId == GameManager.User.EquippedAvatar;
        _locked.Active = Picture.GreyScale = !GameManager.User.AvailableAvatars.Contains(avatarId);
        Button.Clicked.Set(action);
        Button.Sounds(SoundName.ButtonSquare);
    }
}
