/*
 * Fits the shared helper house to the bees, whose roster, texts and purchases come from the bee
 * module. A purchase goes through AwaitAnswerTo to the module, whose events lead to HandleAnswer,
 * which ends the wait and fills the rows anew.
 */
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>Lists the bees, and picks one for the guild's board.</summary>
public sealed class UIBeeHouse() : HelperHouse<BeeData, BeeHousePopUpData>("Bee_House_Header", "Bee_House_NoBees", "Bee_House_AllBusy")
{
    protected override List<BeeData> Roster => Module.Bees;

    private static SubModule_Bees Module => SubModule_Bees.Instance;

    protected override void Initialize()
    {
        base.Initialize();
        // The failures are needed as much as the successes: a refused purchase would otherwise
        // leave the screen waiting.
        Module.OnUpgradeBee += HandleAnswer;
        Module.OnUpgradeBeeFail += _ => HandleAnswer();
        Module.OnBoostBee += HandleAnswer;
        Module.OnBoostBeeFail += _ => HandleAnswer();
    }

    protected override HelperRow Describe(BeeData helper) => new(helper, Wardrobe.OfBee(helper.BeeId).Portrait)
    {
        Title = helper.KindIn(ConfigManager.Config).TranslatedName,
        LevelKey = "BeeLevel",
        GetMoreKey = "Bee_Get_more",
        PlacedKey = "bee_already_placed",
        Favourites = Module.Family,
        LevelUp = (currency, price, copies) => AwaitAnswerTo(() => Module.UpgradeBee(helper.BeeId, currency, price, copies)),
        Boost = (currency, price) => AwaitAnswerTo(() => Module.BoostBee(helper.BeeId, currency, price)),
    };
}
