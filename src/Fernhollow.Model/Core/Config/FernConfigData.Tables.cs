using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Guild.Config;
using Fernhollow.Model.MonsterPlants.Config;
using Fernhollow.Model.Park.Config;
using Fernhollow.Model.Premium.Config;
using Fernhollow.Model.Quests.Config;
using Fernhollow.Model.Services.Config;
using Fernhollow.Model.Trade.Config;
using Newtonsoft.Json;

namespace Fernhollow.Model.Core.Config;

// A table maps a row's id to the row, and is enumerated in the order in which it was read.
public sealed partial class FernConfigData
{
    public Dictionary<int, DataLevel> Levels { get; init; } = [];
    public Dictionary<int, DataCurrency> Currencies { get; init; } = [];
    public Dictionary<int, DataCurrencyExchange> CurrencyExchange { get; init; } = [];
    public Dictionary<int, DataIcon> Icons { get; init; } = [];
    public Dictionary<int, DataCustomReward> CustomRewards { get; init; } = [];
    public Dictionary<int, DataReleaseFeature> ReleaseFeatures { get; init; } = [];
    public Dictionary<int, DataFeature> Feature { get; init; } = [];
    public Dictionary<int, DataFeatureUnlock> FeatureUnlock { get; init; } = [];
    public Dictionary<int, DataStorage> Storage { get; init; } = [];
    public Dictionary<int, DataStorage> GeneralizedStorage { get; init; } = [];
    public Dictionary<int, DataProduct> Products { get; init; } = [];
    public Dictionary<int, DataProductUnlock> ProductUnlocks { get; init; } = [];

    /// <summary>Null when the table was not sent, which puts every screen on the top layer.</summary>
    public Dictionary<int, DataPopup>? PopupLayer { get; init; }

    public Dictionary<int, DataBiome> Biomes { get; init; } = [];
    public Dictionary<int, DataGarden> Garden { get; init; } = [];
    public Dictionary<int, DataEvent> Events { get; init; } = [];
    public Dictionary<int, DataEventCountPrice> EventCountPrices { get; init; } = [];
    public Dictionary<int, DataEventLevelPrice> EventLevelPrices { get; init; } = [];
    public Dictionary<int, DataBuffAnimation> BuffAnimations { get; init; } = [];
    public Dictionary<int, DataSummerStormLevel> SummerStormLevels { get; init; } = [];
    public Dictionary<int, DataAnimation> Animations { get; init; } = [];
    public Dictionary<int, DataDropTypes> DropTypes { get; init; } = [];

    public Dictionary<int, DataNPC> NPCs { get; init; } = [];
    public Dictionary<int, DataQuestLine> QuestLines { get; init; } = [];
    public Dictionary<int, DataQuest> Quests { get; init; } = [];
    public Dictionary<int, DataDailyQuest> DailyQuests { get; init; } = [];

    public Dictionary<int, DataCustomerSkin> CustomerSkins { get; init; } = [];

    public Dictionary<int, DataUpgradeCard> UpgradeCards { get; init; } = [];
    public Dictionary<int, DataTimeBasedPrice> TimeBasedPrices { get; init; } = [];
    public Dictionary<int, DataClientOffer> ClientOffers { get; init; } = [];
    public Dictionary<int, DataShopCategory> ShopCategories { get; init; } = [];
    public Dictionary<int, DataShopStyles> ShopStyles { get; init; } = [];
    public Dictionary<int, DataPaymentPackage> PaymentPackages { get; init; } = [];
    public Dictionary<int, DataPremiumOfferTrigger> PremiumOfferTrigger { get; init; } = [];
    public Dictionary<int, DataFreePremiumOffers> FreePremiumOffers { get; init; } = [];
    public Dictionary<int, DataPiggybankLevel> PiggybankLevels { get; init; } = [];
    public Dictionary<int, DataPremiumOfferBlocker> PremiumOfferBlockers { get; init; } = [];
    public Dictionary<int, DataSuperPass> SpecialPass { get; init; } = [];
    public Dictionary<int, DataCalendar> Calendar { get; init; } = [];
    public Dictionary<int, DataCalendarDays> CalendarDays { get; init; } = [];
    public Dictionary<int, DataCalendarWeekday> CalendarWeek { get; init; } = [];

    public Dictionary<int, DataAvatar> Avatars { get; init; } = [];
    public Dictionary<int, DataAvatarUnlocks> AvatarUnlocks { get; init; } = [];

    public Dictionary<int, DataTrophies> PlayerTrophies { get; init; } = [];
    public Dictionary<int, DataAchievement> Achievements { get; init; } = [];
    public Dictionary<int, DataAchievementGroup> AchievementGroups { get; init; } = [];
    public Dictionary<int, DataDonation> Donation { get; init; } = [];
    public Dictionary<int, DataBadges> Badges { get; init; } = [];
    public Dictionary<int, DataBadges> GuildBadges { get; init; } = [];

    [JsonProperty(nameof(DonationLevels))]
    public Dictionary<int, DataDonationLevel> DonationLevelRows { get; init; } = [];

    public Dictionary<int, DataPark> Park { get; init; } = [];
    public Dictionary<int, DataParkExtension> ParkExtension { get; init; } = [];
    public Dictionary<int, DataParkPopularity> ParkPopularity { get; init; } = [];
    public Dictionary<int, DataParkWishingWellStorage> ParkWishingWellStorage { get; init; } = [];
    public Dictionary<int, DataParkLimitIncrease> ParkDecorationLimitIncrease { get; init; } = [];
    public Dictionary<int, DataMiniContestData> MiniContestData { get; init; } = [];
    public Dictionary<int, DataParkContest> ParkContest { get; init; } = [];
    public Dictionary<int, DataParkContestRewardTypes> ParkContestRewardTypes { get; init; } = [];
    public Dictionary<int, DataParkContestRewards> ParkContestRewards { get; init; } = [];
    public Dictionary<int, DataGardenContest> GardenContestData { get; init; } = [];
    public Dictionary<int, DataContestData> ContestData { get; init; } = [];
    public Dictionary<int, DataCashback> Cashback { get; init; } = [];
    public Dictionary<int, DataFairHouse> Fair { get; init; } = [];
    public Dictionary<int, DataParkDecoration> ParkDecoration { get; init; } = [];
    public Dictionary<int, DataParkDecoration> ParkPaths { get; init; } = [];
    public Dictionary<int, DataParkDecoration> ParkGrounds { get; init; } = [];
    public Dictionary<int, DataParkDecoration> ParkContestDecoration { get; init; } = [];

    public Dictionary<int, DataGuildLogoPart> GuildLogoParts { get; init; } = [];
    public Dictionary<int, DataGuildQuests> GuildQuests { get; init; } = [];
    public Dictionary<int, DataGuildTrophies> GuildTrophies { get; init; } = [];
    public Dictionary<int, DataGuildQuestRewardCurrencyPools> GuildQuestRewardCurrencyPools { get; init; } = [];
    public Dictionary<int, DataGuildMemberIncreasePrices> GuildMemberIncreasePrices { get; init; } = [];
    public Dictionary<int, DataGuildLevels> GuildLevels { get; init; } = [];
    public Dictionary<int, DataGuildRankIncreasePrices> GuildRankIncreasePrices { get; init; } = [];
    public Dictionary<int, DataGuildQuestBoosts> GuildQuestBoosts { get; init; } = [];
    public Dictionary<int, DataGuildBackgrounds> GuildBackgrounds { get; init; } = [];
    public Dictionary<int, DataGuildContestField> GuildContestFields { get; init; } = [];
    public Dictionary<int, DataGuildContestMap> GuildContestMap { get; init; } = [];
    public Dictionary<int, DataGuildContestRanks> GuildContestRanks { get; init; } = [];
    public Dictionary<int, DataGuildContests> GuildContests { get; init; } = [];

    public Dictionary<int, DataBaseDwarfBoosts> DwarfBoosts { get; init; } = [];
    public Dictionary<int, DataBaseDwarfBoostStats> DwarfBoostCategories { get; init; } = [];
    public Dictionary<int, DataDwarfLevels> DwarfLevels { get; init; } = [];
    public Dictionary<int, DataDwarfCategories> DwarfCategories { get; init; } = [];
    public Dictionary<int, DataDwarfs> Dwarfs { get; init; } = [];
    public Dictionary<int, DataDwarfSprites> DwarfBodyParts { get; init; } = [];
    public Dictionary<int, DataDwarfStyles> DwarfStyles { get; init; } = [];
    public Dictionary<int, DataDwarvenFavour> DwarvenFavour { get; init; } = [];
    public Dictionary<int, DataHealerLevels> HealerLevels { get; init; } = [];
    public Dictionary<int, DataHerbQuests> HerbQuests { get; init; } = [];
    public Dictionary<int, DataHerbs> Herbs { get; init; } = [];
    public Dictionary<int, DataHospitalBeds> HospitalBeds { get; init; } = [];
    public Dictionary<int, DataHospitalBooster> HospitalBooster { get; init; } = [];
    public Dictionary<int, DataMedicine> Medicine { get; init; } = [];
    public Dictionary<int, DataMedicineProductionSlots> MedicineProductionSlots { get; init; } = [];
    public Dictionary<int, DataSickness> Sickness { get; init; } = [];

    public Dictionary<int, DataMonsterPlants> MonsterPlants { get; init; } = [];
    public Dictionary<int, DataMonsterPlantLevels> MonsterPlantLevels { get; init; } = [];
    public Dictionary<int, DataMonsterGardens> MonsterGarden { get; init; } = [];
    public Dictionary<int, DataMonsterQuests> MonsterQuests { get; init; } = [];
    public Dictionary<int, DataMonsterStonePrices> MonsterStonePrices { get; init; } = [];
    public Dictionary<int, DataMonsterStumpPrices> MonsterStumpPrices { get; init; } = [];
    public Dictionary<int, DataMonsterTents> MonsterTents { get; init; } = [];
    public Dictionary<int, DataBeeSprites> BeeBodyparts { get; init; } = [];
    public Dictionary<int, DataBeeStyles> BeeStyles { get; init; } = [];
    public Dictionary<int, DataBeeLevels> BeeLevels { get; init; } = [];
    public Dictionary<int, DataBeeBoosts> BeeBoosts { get; init; } = [];
    public Dictionary<int, DataBees> Bees { get; init; } = [];
    public Dictionary<int, DataHoneyQuests> BeeQuests { get; init; } = [];
    public Dictionary<int, DataHoney> Honeys { get; init; } = [];
    public Dictionary<int, DataHoneyLevels> HoneyLevels { get; init; } = [];
    public Dictionary<int, DataHoneyTents> HoneyTents { get; init; } = [];
    public Dictionary<int, DataHoneyGarden> BeeGarden { get; init; } = [];

    public Dictionary<int, DataAnimalQuests> AnimalQuests { get; init; } = [];
    public Dictionary<int, DataAnimals> Animals { get; init; } = [];
    public Dictionary<int, DataWheelOfFortuneItem> WheelofFortune { get; init; } = [];
    public Dictionary<int, DataWheelOfFortuneLevel> WheelofFortuneLevels { get; init; } = [];
    public Dictionary<int, DataRaceTracks> RaceTracks { get; init; } = [];
    public Dictionary<int, DataRaceTrackLevels> RaceTrackLevels { get; init; } = [];
    public Dictionary<int, DataRaceTrackRewardPools> RaceTrackRewardPools { get; init; } = [];
    public Dictionary<int, DataSnails> Snails { get; init; } = [];
    public Dictionary<int, DataSnailLevels> SnailLevels { get; init; } = [];
    public Dictionary<int, DataSnailQuests> SnailQuests { get; init; } = [];
    public Dictionary<int, DataSnailSprites> SnailBodyParts { get; init; } = [];
    public Dictionary<int, DataSnailStyles> SnailStyles { get; init; } = [];
    public Dictionary<int, DataSnailProductionGardens> SnailProductionGardens { get; init; } = [];
    public Dictionary<int, DataSnailProductionLevels> SnailProductionLevels { get; init; } = [];
    public Dictionary<int, DataSnailProductionLockedSlots> SnailProductionLockedSlots { get; init; } = [];
    public Dictionary<int, DataSnailProductionQuests> SnailProductionQuests { get; init; } = [];
    public Dictionary<int, DataSnailProductions> SnailProductions { get; init; } = [];
    public Dictionary<int, DataMineLayers> MineLayers { get; init; } = [];
    public Dictionary<int, DataMineLevels> MineLevels { get; init; } = [];
    public Dictionary<int, DataMineUnlocks> MineUnlocks { get; init; } = [];
    public Dictionary<int, DataPairs> Pairs { get; init; } = [];
}
