/*
 * Holds one row of a feature's own quest line and turns its columns into needs and rewards. The
 * row does not carry its feature or line number, so SetQuestline has to run before Type, QuestLine
 * or the text keys are read. Needs is the list for display, which subclasses may extend.
 * Conditions starts from Needs and adds a race track score that the display leaves out, so it is
 * the list to check when a quest is handed in.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Newtonsoft.Json;

namespace Fernhollow.Model.Quests.Config;

/// <summary>A quest of a feature's own line; the line runs in the order of the ids.</summary>
public abstract class DataSpecialQuests
{
    public int Id { get; init; }
    public int NPCId { get; init; }
    /// <summary>
    /// Paired by index with NeededProductAmount. DataSingleProductQuest hides both behind single
    /// numbers, but Needs in this class still reads these arrays, so the subclass appends its
    /// product itself.
    /// </summary>
    public int[] NeededProductId { get; init; } = [];
    public int[] NeededProductAmount { get; init; } = [];
    public int? NeededCurrency { get; init; }
    public int? NeededCurrencyAmount { get; init; }
    public int? NeededMonsterPlantId { get; init; }
    /// <summary>
    /// Travels as the amount of the need, as do the levels of dwarfs, snails and bees and the
    /// qualities of honey and productions.
    /// </summary>
    public int? NeededMonsterPlantSize { get; init; }
    public int? NeededDwarfId { get; init; }
    public int? NeededDwarfLevel { get; init; }
    public int? NeededProductionId { get; init; }
    public int? NeededProductionQuality { get; init; }
    public int? NeededDropId { get; init; }
    public int? NeededDropAmount { get; init; }
    /// <summary>
    /// While this is null, Needs passes no drop id, even if NeededDropId and NeededDropAmount are
    /// set.
    /// </summary>
    public int? NeededDropType { get; init; }
    public int? NeededRaceTrack { get; init; }
    public int? NeededTrackHighscore { get; init; }
    /// <summary>
    /// Decides which list asks for the track's score. For track 2 with a score of 500 and no level,
    /// Needs passes a null track and Conditions passes 2 and 500; with a level set, it is the other
    /// way round, so the score is not asked for twice.
    /// </summary>
    public int? NeededRaceTrackLevel { get; init; }
    public int? NeededSnailId { get; init; }
    public int? NeededSnailLevel { get; init; }
    public int? NeededHoneyId { get; init; }
    public int? NeededHoneyQuality { get; init; }
    public int? NeededBeeId { get; init; }
    public int? NeededBeeLevel { get; init; }
    /// <summary>
    /// Paired by index with NeededHerbAmount, as the medicine ids are with their amounts.
    /// </summary>
    public int[] NeededHerbId { get; init; } = [];
    public int[] NeededHerbAmount { get; init; } = [];
    public int[] NeededMedicineId { get; init; } = [];
    public int[] NeededMedicineAmount { get; init; } = [];

    /// <summary>The monster plant given, by its product.</summary>
    public int? RewardProductId { get; init; }

    public int? RewardXP { get; init; }
    /// <summary>
    /// Listed as a snail production with the fixed amount 1, since the row has no amount column for
    /// it.
    /// </summary>
    public int? RewardProduction { get; init; }
    public int? RewardCurrency { get; init; }
    public int? RewardCurrencyAmount { get; init; }
    /// <summary>
    /// A flag has no id to give, so true is passed to the reward list as id -1 and false as null.
    /// </summary>
    public bool RewardLicense { get; init; }
    public int[] RewardAvatars { get; init; } = [];
    public int? RewardSnail { get; init; }
    public int? RewardHoneyId { get; init; }
    public int? RewardProductionSlot { get; init; }
    public int? RewardHospitalBed { get; init; }

    /// <summary>The feature that owns the quest.</summary>
    [JsonIgnore]
    public SpecialQuestType Type { get; private set; }

    [JsonIgnore]
    public int QuestLine { get; private set; }

    /// <summary>
    /// The text form of Type leads the key, which lets quests of different features share an Id
    /// without sharing a name.
    /// </summary>
    public string NameKey => $"{Type}QuestName_{Id}";

    public string TextKey => $"{Type}QuestText_{Id}";

    /// <summary>What finishing the quest gives, in display order.</summary>
    public virtual List<RewardItem> Rewards() => new RewardList()
        .WithExperience(RewardXP)
        .With(RewardType.MonsterPlant, RewardProductId, 1)
        .With(RewardType.Honey, RewardHoneyId, 1)
        .WithEach(RewardType.Avatar, RewardAvatars)
        .With(RewardType.SnailraceLicense, RewardLicense ? -1 : null, 1)
        .With(RewardType.Snail, RewardSnail, 1)
        .With(RewardType.Currency, RewardCurrency, RewardCurrencyAmount)
        .With(RewardType.SnailProduction, RewardProduction, 1)
        .With(RewardType.HospitalBed, RewardHospitalBed, 1)
        .With(RewardType.PharmacyProductionSlot, RewardProductionSlot, 1);

    /// <summary>What the quest asks for, in display order.</summary>
    public virtual List<NeedItem> Needs() => new NeedList()
        .WithPairs(NeededType.Product, NeededProductId, NeededProductAmount)
        .With(NeededType.Currency, NeededCurrency, NeededCurrencyAmount)
        .With(NeededType.MonsterPlant, NeededMonsterPlantId, NeededMonsterPlantSize)
        .With(NeededType.SingingDwarf, NeededDwarfId, NeededDwarfLevel)
        .With(NeededType.Honey, NeededHoneyId, NeededHoneyQuality)
        .With(NeededType.Bee, NeededBeeId, NeededBeeLevel)
        .With(NeededType.RaceTrackLevel, NeededRaceTrackLevel is null ? null : NeededRaceTrack, NeededTrackHighscore,
            raceTrackLevel: NeededRaceTrackLevel)
        .With(NeededType.Snail, NeededSnailId, NeededSnailLevel)
        .With(NeededType.Drops, NeededDropType is null ? null : NeededDropId, NeededDropAmount, NeededDropType)
        .With(NeededType.Production, NeededProductionId, NeededProductionQuality)
        .WithPairs(NeededType.Herb, NeededHerbId, NeededHerbAmount)
        .WithPairs(NeededType.Medicine, NeededMedicineId, NeededMedicineAmount);

    /// <summary>
    /// Sets both values at once because JSON leaves Type and QuestLine out; until this call they
    /// hold their defaults, and NameKey and TextKey are built from the default Type.
    /// </summary>
    internal void SetQuestline(SpecialQuestType type, int line) => (Type, QuestLine) = (type, line);

    /// <summary>What must be met: the needs, and a race track's score even where no track level is given to show it with.</summary>
    public List<NeedItem> Conditions() =>
    [
        .. Needs(),
        .. new NeedList().With(NeededType.RaceTrackLevel, NeededRaceTrackLevel is null ? NeededRaceTrack : null, NeededTrackHighscore),
    ];
}
