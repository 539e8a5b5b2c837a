/*
 * Draws one needed item as a square picture, built once at a given side and refilled by each call
 * of Show. Owners.All gives the look for the need's type, and from it come a plant and a source,
 * either of which may be null. Those two decide which of the layers are visible.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>What is asked for, on a tile of its biome's colour. Drops also show the product that they come from.</summary>
public sealed class NeedPicture : Node
{
    private readonly Image _tile = new Image(Plate.Card).Fill(), _icon, _source;
    private readonly PremiumPlantPicture _premium;

    public NeedPicture(float side)
    {
        _icon = new Image(null).Sized(0.76f * side).At(Anchor.Center);
        _source = new Image(null).Sized(0.42f * side).At(Anchor.BottomRight);
        _premium = new PremiumPlantPicture { Side = side, BlocksHits = false }.At(Anchor.Center);
        this.Sized(side).With(_tile, _icon, _source, _premium);
    }

    /// <param name="onTile">False leaves the background to the parent.</param>
    public void Show(NeededData need, bool onTile = true)
    {
        var look = Owners.All.LookOf(need.NeededType);
        var (plant, source) = (look.Plant(need.Item), look.Source?.Invoke(need.Item));
        // A premium plant without a source gets its own picture, which takes the place of both
        // icon and tile, even when onTile is true.
        _premium.Active = plant is { IsPremium: true } && source is null;
        _icon.Active = !_premium.Active;
        _tile.Active = onTile && !_premium.Active;
        _source.Active = source is not null;
        // An item without a plant has no biome to take a colour from, so it gets the special card.
        _tile.Sprite = plant is null ? Plate.CardSpecial : Plate.Of(OnlyImageButton.TileLook(plant.GetBiomeColor(false)));
        (_icon.Sprite, _source.Sprite) = (need.NeededSprite, source);
        if (plant is not null && _premium.Active)
        {
            _premium.Tile.SetEntry(plant, null);
        }
    }
}
