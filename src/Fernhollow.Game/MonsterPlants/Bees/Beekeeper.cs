/*
 * Shows the beekeeper beside the hive, with a bubble for a missing plant. SetUp works out the
 * whole look anew from the garden's record and state, and BeeHive calls it at each refresh.
 */
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Bees;

/// <summary>The beekeeper beside the hive, who tells when the honey's own plant grows in no garden.</summary>
public sealed class Beekeeper : PerformanceSkeletonGraphic
{
    private readonly SpeechBubble _bubble = new(Anchor.Top) { Padding = Gap.Small };
    private readonly Icon _product = new(IconSize.Small);

    public Beekeeper() : base("Dwarf", "beekeeper", SingingDwarfAnimationName.Idle)
    {
        Mirrored = true;
        this.Sized(200, MonsterGardenField.DwarfHeight).With(_bubble.At(Anchor.Bottom, Anchor.Top, y: -Gap.Medium));
        _bubble.Add(_product.With(new Icon(IconSize.Tiny, Art.Get("Garden_Monster/cross")).At(Anchor.BottomRight)));
    }

    public void SetUp(BeeGardenData garden, GrowthState state)
    {
        // In a resting garden the keeper appears if the player has one; after a start the garden's
        // own flag decides, whatever the player owns by then.
        Active = state == GrowthState.Resting ? SubModule_Bees.Instance.BeekeeperDwarf is not null : garden.HasBeekeeper;
        // The pattern also fails on a null honey, so a garden without one shows no bubble.
        _bubble.Active = state == GrowthState.Growing && garden.Honey is { HasPlantedProducts: false };
        _product.Sprite = garden.Honey is { } honey ? ConfigManager.Config.Products[honey.ProductId].ProductIcon : null;
    }
}
