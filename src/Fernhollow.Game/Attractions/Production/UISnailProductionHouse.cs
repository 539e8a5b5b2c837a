/*
 * Fills the house's list with one row per configured production and sends the upgrades chosen
 * there. An upgrade waits for its answer: success runs OnOpened again, which ends the waiting and
 * rebuilds the rows from the new levels, while a refusal only ends the waiting. A completed
 * special quest rebuilds the rows too.
 */
using Fernhollow.Game.Garden;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>Lists every production, to upgrade it or to learn what unlocks it, and leads to the production gardens.</summary>
public sealed class UISnailProductionHouse : Screen
{
    public CardList<SnailProductionHouseEntry> Rows { get; } = new(() => new SnailProductionHouseEntry(), Landscape ? 385 : 360);

    public TextButton GardenButton { get; } = new("SnailProduction_House_GoToGarden");

    private static SubModule_SnailProduction Module => SubModule_SnailProduction.Instance;

    protected override Node Build() => new Dialog("SnailProduction_House_Header", DialogSize.Large)
    {
        new Label(TextStyle.Small, "SnailProduction_House_Description"), Rows, new ButtonRow { GardenButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        GardenButton.Clicked.Add(OnClickClose);
        GardenButton.Clicked.Add(() => GardenManager.Instance.OpenGardenSelection(GardenType.SnailProduction));
        Module.OnUpgradeSnailProduction += OnOpened;
        Module.OnUpgradeSnailProductionFail += _ => StopAwaiting();
        QuestManager.Instance.OnSpecialQuestComplete += _ => OnOpened();
    }

    protected override void OnOpened()
    {
        // Needed first because this method also serves as the handler of a successful upgrade.
        StopAwaiting();
        // The way to the gardens stays hidden until at least one production is unlocked.
        GardenButton.Active = Module.SnailProductionDrops.Count > 0;
        Rows.Show(ConfigManager.Config.SnailProductions.Values, (row, production) => row.SetEntry(production, (currency, price) =>
            AwaitAnswerTo(() => Module.UpgradeSnailProduction(production.ProductId, currency, price))));
    }
}
