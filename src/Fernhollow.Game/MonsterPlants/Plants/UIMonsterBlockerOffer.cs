/*
 * Fits the shared blocker offer screen to monster gardens by taking the garden, offer and picture
 * from there and clearing the field on the monster stage.
 */
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.MonsterPlants.Gardens;

namespace Fernhollow.Game.MonsterPlants.Plants;

/// <summary>The camper in a monster garden.</summary>
public sealed class UIMonsterBlockerOffer() : BlockerOfferScreen("monsterblockeroffer_newfield", "monsterblockeroffer_description")
{
    protected override int GardenId => GardenManager.Instance.ActualGardenId;

    protected override bool IsMonsterGarden => true;

    /// <summary>
    /// Null when the configuration has no tent under this blocker's key.
    /// </summary>
    protected override string? OfferId => ConfigManager.Config.MonsterTents.GetValueOrDefault(Data.BlockerKey)?.PremiumOfferId;

    protected override Sprite? FieldSprite => Art.Get("Garden_Monster/GroundNormal");

    protected override void ClearField(int fieldId) => MonsterGardenStage.Instance.Fields[fieldId].StartClearField();
}
