using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>What a reward looks like: its picture, on a packet for seeds, framed for an avatar, marked for a decoration part.</summary>
public sealed class RewardPicture : Node
{
    private readonly Image _packet = new Image().Fill();
    private readonly Image _image = new Image().Fill();
    private readonly AvatarObject _avatar = new AvatarObject().Fill().Hidden();
    private readonly Image _partMarker = new Icon(IconSize.Tiny).At(Anchor.BottomRight);

    public RewardPicture() => this.With(_packet, _image, _avatar, _partMarker);

    public Sprite? Sprite => _image.Sprite;

    public void Show(RewardData reward) => Show(reward.RewardType, reward.RewardId, reward.RewardSprite);

    public void Show(RewardType type, int id, Sprite? sprite)
    {
        var seeds = type == RewardType.Seeds;
        _packet.Sprite = seeds ? Art.Get("MainElementsAtlas/SeedPacket") : null;
        _partMarker.Sprite = type == RewardType.DecorationPart ? Art.Get("MainElementsAtlas/Puzzle") : null;
        _image.Scale = new Vector2(seeds ? 0.52f : 1);
        _image.Sprite = type switch
        {
            RewardType.Avatar => null,
            RewardType.Seeds or RewardType.SnailProduction => sprite ?? ConfigManager.Config.Products[id].ProductIcon,
            RewardType.Trophy => sprite ?? ConfigManager.Config.PlayerTrophies[id].IconSprite,
            RewardType.Dwarf => sprite ?? Wardrobe.OfDwarf(id).Portrait,
            RewardType.Bee => sprite ?? Wardrobe.OfBee(id).Portrait,
            RewardType.Snail => sprite ?? Wardrobe.OfSnail(id).Portrait,
            _ => sprite,
        };
        _avatar.Active = type == RewardType.Avatar;
        if (_avatar.Active)
        {
            _avatar.SetAvatar(id);
        }
    }
}
