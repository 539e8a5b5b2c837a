using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>The camper in a normal garden or in the herb garden.</summary>
public sealed class UIBlockerOffer() : BlockerOfferScreen("blockeroffer_newfield", "blockeroffer_description")
{
    protected override int GardenId => GardenManager.Instance.ActualGardenId;

    protected override bool IsMonsterGarden => false;

    protected override string? OfferId => ConfigManager.Config.PremiumOfferBlockers.GetValueOrDefault(Data.BlockerKey)?.PremiumOfferId;

    protected override Sprite FieldSprite =>
        SpriteService.Instance.GetGardenSprite($"Ground_{ConfigManager.Config.Biomes[ConfigManager.Config.Garden[GardenId].Biome].Name}");

    protected override void Initialize()
    {
        base.Initialize();
        SubModule_Premium.Instance.OnBlockerPayment += _ => HandlePayment();
        SubModule_Premium.Instance.OnBlockerPaymentFail += HandleFail;
    }

    protected override void ClearField() => FieldManager.Instance.Fields[Data.FieldId].StartClearField(video: true, instant: false);
}
