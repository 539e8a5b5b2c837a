/*
 * Builds one row from a park's save data, entirely in the constructor, so a later change to the
 * park shows only in a newly made row. The row attaches no click handlers: UIParkSelection does
 * that and uses IsShown to choose what the go button does.
 */
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.Management;

/// <summary>One of the player's parks in the list.</summary>
public sealed class ParkEntry : ListRow
{
    private const float ButtonSide = 120;

    public ParkEntry(ParkSaveData park)
    {
        ParkId = park.Id;
        // Set before the button and the plate, which both read it. With no current park the
        // comparison is with null, so the row is not marked.
        IsShown = park.Id == ParkManager.Instance.ActualPark?.ParkConfigId;
        GoButton = new IconButton(
            SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, IsShown ? "icon_location" : "pfeil"), ButtonStyle.Green, ButtonSide);
        Plate = IsShown ? Ui.Kit.Plate.CardSelected : Ui.Kit.Plate.Card;
        this.With(
            new Image(ParkSetting.Of(ConfigManager.Config.Park[park.Id]).Picture).Sized(ButtonSide),
            new Section
            {
                Spacing = 0,
                Children =
                [
                    new NameLabel(TextStyle.Strong) { Text = park.Name },
                    new Label(TextStyle.Hint, "ParkEntry_ShowFriends") { Active = park.ShowFriend }.OneLine().Left(),
                ],
            }.Wide(0).Grow(),
            EditButton,
            GoButton,
            new Badge("New".Translate(), Palette.Orange) { Active = park.IsNew }.At(Anchor.TopLeft, Anchor.Center, Gap.Huge, -Gap.Medium));
    }

    public int ParkId { get; }

    public bool IsShown { get; }

    public IconButton GoButton { get; }

    public IconButton EditButton { get; } = new(KitArt.Edit, side: ButtonSide);
}
