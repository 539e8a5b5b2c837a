/*
 * Fits the shared helper house to the singing dwarfs and puts the special dwarfs above them.
 * Purchases go through AwaitAnswerTo to the plants' module, and its events bring the answer back
 * to HandleAnswer. The special dwarfs come from three modules and are gathered afresh at each
 * listing.
 */
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Park;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>Lists the singing dwarfs, below the special ones, and picks one for any feature that needs him.</summary>
public sealed class UISingingDwarfHouse() : HelperHouse<SingingDwarfData, SingingDwarfHousePopUpData>(
    "SingingDwarf_House_Header", "SingingDwarf_House_NoDwarfs", "SingingDwarf_House_AllBusy")
{
    protected override List<SingingDwarfData> Roster => Module.SingingDwarfs;

    /// <summary>
    /// OfType drops the nulls, so a dwarf the player lacks leaves no gap; the order stays
    /// beekeeper, ranger, conductor.
    /// </summary>
    protected override List<SpecialDwarfData> Specials =>
        [.. new[] { SubModule_Bees.Instance.BeekeeperDwarf, Ranger, Module.ConductorDwarf }.OfType<SpecialDwarfData>()];

    /// <summary>
    /// Null without a wishing well or at level 0; from level 1 on, an entry is made from the level
    /// alone.
    /// </summary>
    private static SpecialDwarfData? Ranger =>
        SubModule_Park.Instance.WishingWell?.ParkRangerLevel is > 0 and var level ? SpecialDwarfData.At(level, DwarfType.Parkranger) : null;

    private static Submodule_MonsterPlants Module => Submodule_MonsterPlants.Instance;

    protected override void Initialize()
    {
        base.Initialize();
        Module.OnSingingDwarfUpgrade += _ => HandleAnswer();
        Module.OnSingingDwarfUpgradeFail += _ => HandleAnswer();
        Module.OnBoostSingingDwarf += _ => HandleAnswer();
        Module.OnBoostSingingDwarfFail += _ => HandleAnswer();
        // An overview answers no purchase, so it only lists anew and leaves a running wait alone.
        Module.OnSingingDwarfOverview += SetView;
    }

    protected override HelperRow Describe(SingingDwarfData helper) => new(helper, Wardrobe.OfDwarf(helper.DwarfId).Portrait)
    {
        Title = helper.KindIn(ConfigManager.Config).TranslatedName,
        LevelKey = "SingingDwarfLevel",
        GetMoreKey = "SingingDwarf_Get_more",
        PlacedKey = "singingdwarf_already_placed",
        Favourites = Module.Family,
        LevelUp = (currency, price, copies) => AwaitAnswerTo(() => Module.UpgradeSingingDwarf(helper.DwarfId, currency, price, copies)),
        Boost = (currency, price) => AwaitAnswerTo(() => Module.BoostSingingDwarf(helper.DwarfId, currency, price)),
    };
}
