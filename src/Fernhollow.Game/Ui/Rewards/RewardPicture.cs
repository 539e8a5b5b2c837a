/*
 * Draws a reward from four stacked nodes, chosen by the frame that the kind's look states. Show
 * sets all four each time, so a picture can be reused without traces of the last reward.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>What a reward looks like: its picture, on a packet for seeds, framed for an avatar, marked for a decoration part or a recipe.</summary>
public sealed class RewardPicture : Node
{
    private readonly Image _packet = new Image().Fill();
    private readonly Image _image = new Image().Fill();
    private readonly AvatarObject _avatar = new AvatarObject().Fill().Hidden();
    private readonly Image _marker = new Icon(IconSize.Tiny).At(Anchor.BottomRight);

    public RewardPicture() => this.With(_packet, _image, _avatar, _marker);

    /// <summary>
    /// Null for a portrait, which the avatar node draws instead.
    /// </summary>
    public Sprite? Sprite => _image.Sprite;

    public void Show(RewardData reward) => Show(reward.RewardType, reward.RewardId, reward.RewardSprite);

    public void Show(RewardType type, int id, Sprite? sprite)
    {
        var look = Owners.All.LookOf(type);
        var isPacket = look.Frame is RewardFrame.SeedPacket;
        var isPortrait = look.Frame is RewardFrame.Portrait;
        _packet.Sprite = isPacket ? Art.Get("MainElementsAtlas/SeedPacket") : null;
        _marker.Sprite = look.Frame switch
        {
            RewardFrame.PuzzlePiece => Art.Get("MainElementsAtlas/Puzzle"),
            RewardFrame.Recipe => Art.Get("SnailProduction/Machine"),
            _ => null,
        };
        _image.Scale = new Vector2(isPacket ? 0.52f : 1);
        // A sprite that is passed in wins; otherwise the look is asked, with an amount of 1
        // because only kind and id are known here. A portrait needs neither, as its avatar is
        // found by id.
        _image.Sprite = isPortrait ? null : sprite ?? look.Picture(new RewardItem(type, id, 1));
        _avatar.Active = isPortrait;
        if (_avatar.Active)
        {
            _avatar.SetAvatar(id);
        }
    }
}
