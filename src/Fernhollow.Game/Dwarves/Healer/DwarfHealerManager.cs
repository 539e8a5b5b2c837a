/*
 * Connects the healer's module to the rest of the game. Initialize subscribes to the module's
 * events, fills in missing medicine records and sets up a repeating check that asks for a due
 * patient, but only while the healer's house is open. A finished treatment pays its coins and
 * experience at once and queues a celebration, whose end sends icons flying to the healer's bar if
 * the house is open by then. Bed skins live in a save blob that is read anew at each access.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Dwarves.Healer.Hospital;
using Fernhollow.Game.Dwarves.Healer.Pharmacy;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>Fetches the healer's data and new patients, books cures, and remembers who lies in which bed.</summary>
public sealed class DwarfHealerManager : SaveLoadManager<DwarfHealerManager>
{
    private const string BlobKey = "HospitalBeds";
    private const int FirstSkin = 1, ExperienceIcons = 5;

    private static Submodule_DwarfHealer Module => Submodule_DwarfHealer.Instance;
    private static FernConfigData Config => ConfigManager.Config;
    private static UIHealerHouse? OpenHouse => GameManager.PopUpModule.OpenedPopups.OfType<UIHealerHouse>().FirstOrDefault();
    /// <summary>
    /// A missing blob, or one without a map, reads as an empty map, so callers need no null check.
    /// </summary>
    private static Dictionary<int, int> BedSkins => GameManager.SaveModule.GetSavedData<HospitalBedSaveData>(BlobKey)?.DwarfSkin ?? [];

    public static int GetDwarfSkinByBedId(int bedId)
    {
        // A bed without a saved entry reads as 0. Any number that Config.Dwarfs lacks is then
        // replaced by FirstSkin.
        var skin = BedSkins.GetValueOrDefault(bedId);
        return Config.Dwarfs.ContainsKey(skin) ? skin : FirstSkin;
    }

    /// <summary>
    /// Copies the saved map, sets this one bed and writes the whole blob back, so the other beds
    /// keep their skins. Numbers below 1 are raised, so a skin of 0 is saved as 1.
    /// </summary>
    public static void SaveBedSkin(int bedId, int skinId = FirstSkin) =>
        GameManager.SaveModule.SetSaveData(BlobKey, new HospitalBedSaveData(new(BedSkins) { [bedId] = Math.Max(skinId, FirstSkin) }));

    /// <summary>Opens a quest of the healer's line; without an id, the one that the line stands at.</summary>
    public static void OpenQuest(int? questId = null)
    {
        var first = Config.HerbQuests.Values.First();
        // Null when the quest line has no entry yet; the first herb quest of the config is opened
        // then, unless the caller named one.
        var current = SubModule_Quest.Instance.ActualQuestLines.GetValueOrDefault(first.QuestLine)?.QuestId;
        Config.HerbQuests[questId ?? current ?? first.Id].OpenDetail();
    }

    public override void Initialize()
    {
        Module.OnAssignPatient += (bedId, _, skin) => SaveBedSkin(bedId, skin);
        Module.OnEndTreatment += HandleEndTreatment;
        Module.OnMedicineStorageFull += HandleMedicineStorageFull;
        // MedicineStorage.View looks medicines up by id and needs an entry to be there. TryAdd
        // leaves existing records as they are.
        foreach (var id in Config.Medicine.Keys)
        {
            Module.UserMedicine.TryAdd(id, new Item());
        }

        GameManager.SaveModule.AddTimeCheck(CheckForPatient, 1, repeat: true);
        FeatureManager.WhenAnyUnlocked([FeatureType.Pharmacy, FeatureType.DwarfHealer], Module.GetOverview);
    }

    private static void CheckForPatient()
    {
        if (OpenHouse is not null && Module.HospitalData.NextPatient(Config) <= FernDateTime.UtcNow)
        {
            Module.GetPatientOverview();
        }
    }

    private static void HandleEndTreatment(BedData bed)
    {
        if (bed.Treatment is not { } sickness)
        {
            return;
        }

        // The healer's own experience came with the answer.
        var (coins, experience, healerExperience) = Config.RewardOf(sickness, bed.Boosters);
        GameManager.SaveModule.SubModulePlayer.AddCurrency(CurrencyIds.Money, coins);
        PlayerManager.Instance.AddXp(experience, showParticles: true);
        // Both lambdas share these two variables. The spawn call's result is kept in counter as
        // the starting point of the icons, and isOver, set by the finish callback, tells the queue
        // that this celebration has ended.
        var (counter, isOver) = (default(Vector2), false);
        Celebrations.Instance.Add(
            othersWait => counter = FlyingTextService.Instance.SpawnFlyingTextEndTreatment(
                "treatment_congratulation".Translate(), coins, experience, healerExperience, isHurried: othersWait, () =>
                {
                    isOver = true;
                    OnCongratulationFinished(counter);
                }),
            () => isOver);
    }

    private static void OnCongratulationFinished(Vector2 from)
    {
        if (OpenHouse?.DwarfHealer is { } healer)
        {
            var icon = SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, "icon_xp_healer");
            SpawnFlyingIconsService.Instance.SpawnProducts(ExperienceIcons, icon, from, healer.Bar.WorldCenter, healer.PlayParticleSystem);
        }
    }

    private static void HandleMedicineStorageFull(int medicineId) => GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
    {
        HeaderTranslationTag = "not_enough_storage",
        DescriptionTranslationTag = "storagenote_storagefull",
        AcceptTranslationTag = "donation_storage",
        AcceptAction = () => MedicineEntry.OpenUpgrade(medicineId),
        DeclineTranslationTag = "cancel",
        CloseOnAccept = true,
        CloseOnDecline = true,
    });
}

/// <summary>The save blob that tells which dwarf lies in each bed.</summary>
public sealed record HospitalBedSaveData(Dictionary<int, int>? DwarfSkin);
