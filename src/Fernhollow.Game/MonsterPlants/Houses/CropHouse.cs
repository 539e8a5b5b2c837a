/*
 * Lists the crops of one garden kind as rows, each showing a locked crop, an upgrade with its
 * price, or the highest level reached. The module found through GardenManager supplies both the
 * crop list and the player's own crops. Initialize hooks the module's events once, and OnOpened
 * fills the button and rows from current state; it runs again after a crop is added and after an
 * upgrade succeeds or fails. The two sealed classes at the end only supply garden type, quest line
 * and text keys.
 */
using Fernhollow.Game.Garden;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants.Config;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.MonsterPlants.Houses;

/// <summary>The keys of the texts of a house of crops.</summary>
/// <param name="Locked">Tells how a kind is unlocked, by its product.</param>
public sealed record CropHouseTexts(string Header, string Description, string GoToGarden, string MaxLevel, Func<int, string> Locked);

/// <summary>Lists every monster plant or every honey, with the price of its next level or the quest that unlocks it.</summary>
public abstract class CropHouse(GardenType gardens, SpecialQuestType quests, CropHouseTexts texts) : Screen
{
    public CardList<CropHouseEntry> Rows { get; } = new(() => new CropHouseEntry(), CropHouseEntry.RowHeight);

    public TextButton GardenButton { get; } = new(texts.GoToGarden);

    /// <summary>
    /// Looked up at each use. The manager registered for the garden type must be a ChoirManager, or
    /// the cast throws.
    /// </summary>
    private IChoirModule Module => ((ChoirManager)GardenManager.Instance.KindOf(gardens)).Module;

    /// <summary>The quest that brings the first crop, before which there is no garden to go to.</summary>
    private int? FirstQuest => Module.Crops.Count > 0 ? null
        : Module.Family.Crops.Select(crop => crop.UnlockedByQuestId).FirstOrDefault(quest => quest is not null);

    protected override Node Build() => new Dialog(texts.Header, DialogSize.Large)
    {
        new Label(TextStyle.Small, texts.Description),
        Rows.Grow(),
        new ButtonRow { GardenButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        // OnOpened doubles as the handler, so a new crop refreshes both its row and the button,
        // which stops pointing to the quest once a crop is owned.
        Module.OnAddCrop += OnOpened;
        Module.OnUpgradeCrop += HandleAnswer;
        // A failed upgrade drops its error and takes the same path as a success, because the
        // waiting state has to end either way.
        Module.OnUpgradeCropFail += _ => HandleAnswer();
        GardenButton.Clicked.Add(GoOn);
    }

    protected override void OnOpened()
    {
        GardenButton.Text = (FirstQuest is null ? texts.GoToGarden : "Snailrace_ToQuest").Translate();
        Rows.Show(Module.Family.Crops, Fill);
    }

    private void GoOn()
    {
        // Evaluated again on the click, so the target follows the current crops and not the label
        // drawn earlier. It is null when a crop is owned, and also when no crop of the family
        // names a quest; both lead to the garden selection.
        if (FirstQuest is { } quest)
        {
            QuestManager.Instance.GetSpecialQuestData(quest, quests).OpenDetail();
            return;
        }

        GardenManager.Instance.OpenGardenSelection(gardens);
        OnClickClose();
    }

    private void Fill(CropHouseEntry row, DataCrop crop)
    {
        // The cases are tried in order: not owned, owned with a next level, and the rest. A crop
        // owned at level 3 looks up levels 3 and 4; if the family has no level 4, the row shows 3
        // as the highest.
        if (Module.Crop(crop.ProductId) is not { } owned)
        {
            row.ShowLocked(crop, crop.UnlockedByQuestId is null ? "Product_Locked" : texts.Locked(crop.ProductId), quests);
        }
        else if (Module.Family.Level(crop.ProductId, owned.Level) is { } now
            && Module.Family.Level(crop.ProductId, owned.Level + 1) is { } next)
        {
            row.ShowUpgrade(crop, now, next, (currency, price) =>
                AwaitAnswerTo(() => Module.UpgradeCrop(crop.ProductId, currency, price)));
        }
        else
        {
            row.ShowHighest(crop, owned.Level, texts.MaxLevel);
        }
    }

    private void HandleAnswer()
    {
        // Ends the wait begun by AwaitAnswerTo before the rows are drawn again with the new level
        // and price.
        StopAwaiting();
        OnOpened();
    }
}

/// <summary>The house of the monster plants.</summary>
public sealed class UIMonsterPlantHouse() : CropHouse(GardenType.Monster, SpecialQuestType.Monster, new(
    "MonsterPlant_House_Header", "Monsterplant_House_Description", "Monsterplant_House_GoToGarden", "MonsterPlants_max_level",
    productId => $"MonsterHouse_Entry_{productId}"));

/// <summary>The house of the honeys.</summary>
public sealed class UIHoneyHouse() : CropHouse(GardenType.Bee, SpecialQuestType.Honey, new(
    "Honey_House_Header", "Honey_House_Description", "Honey_House_GoToGarden", "Honey_max_level",
    productId => $"HoneyHouse_Entry_{productId}"));
