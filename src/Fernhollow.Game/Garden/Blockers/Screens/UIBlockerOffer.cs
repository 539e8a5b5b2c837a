/*
 * Supplies the tent offer with the current garden's id, the ground of its biome and the offer that
 * the clicked tent's key stands for.
 */
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>The camper in a normal garden or in the herb garden.</summary>
public sealed class UIBlockerOffer() : BlockerOfferScreen("blockeroffer_newfield", "blockeroffer_description")
{
    protected override int GardenId => GardenManager.Instance.ActualGardenId;

    protected override bool IsMonsterGarden => false;

    /// <summary>
    /// A key without an entry gives null, whereupon OnOpened closes the screen.
    /// </summary>
    protected override string? OfferId => ConfigManager.Config.PremiumOfferBlockers.GetValueOrDefault(Data.BlockerKey)?.PremiumOfferId;

    protected override Sprite FieldSprite =>
        SpriteService.Instance.GetGardenSprite($"Ground_{ConfigManager.Config.Biomes[ConfigManager.Config.Garden[GardenId].Biome].Name}");

    protected override void ClearField(int fieldId) =>
        FieldManager.Instance.Fields[fieldId].StartClearField(video: true, instant: false);
}
