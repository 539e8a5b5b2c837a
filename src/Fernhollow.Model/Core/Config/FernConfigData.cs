namespace Fernhollow.Model.Core.Config;

/// <summary>The whole static game data of one configuration version: tuning values, tables, and indexes over them.</summary>
public sealed partial class FernConfigData : ConfigData
{
    public int SummerStormCurrency { get; init; }
    public int SummerStormBasePrice1 { get; init; }
    public int SummerStormBasePrice2 { get; init; }
    public int SummerStormPremiumCurrency { get; init; }
    public int SummerStormPremiumBasePrice1 { get; init; }
    public int SummerStormPremiumBasePrice2 { get; init; }
    public int SummerStormPremiumCap { get; init; }
    public int SummerRainDuration { get; init; }

    /// <summary>The percent of the remaining growing time that watering takes away.</summary>
    public int WaterGrowTimeReduction { get; init; }

    /// <summary>In percent of the summed premium prices.</summary>
    public int RemoveAllBlockersPremiumDiscount { get; init; }

    public int RemoveAllBlockersPremiumCap { get; init; }

    /// <summary>The first product that takes its storage levels from the shared table.</summary>
    public int GeneralizedStorageStart { get; init; }

    /// <summary>The price of calling a customer at once.</summary>
    public int RequestPremiumPrice { get; init; }

    public int RequestPremiumCurrency { get; init; }
    public int BalloonHouseCooldownSkipPrice { get; init; }
    public int UsernameChangeBasePrice { get; init; }
    public int UsernameChangeMaxPrice { get; init; }
    public int UsernameChangePriceIncrease { get; init; }

    /// <summary>Minutes without a customer's offer after one was bought or dismissed.</summary>
    public int ClientOfferCooldown { get; init; }

    public string AbsenceBonusOfferId { get; init; } = "";

    /// <summary>Whole days away after which the bonus is offered.</summary>
    public int AbsenceBonusTime { get; init; }

    public int PiggybankCoinsDropchance { get; init; }
    public int PiggybankCoinsMinAmount { get; init; }

    /// <summary>The exclusive upper bound of one drop.</summary>
    public int PiggybankCoinsMaxAmount { get; init; }

    public string PiggybankPaymentPackageName { get; init; } = "";
    public int WishingWellX { get; init; }
    public int WishingWellY { get; init; }
    public int WishingWellWidth { get; init; }
    public int WishingWellHeight { get; init; }
    public int DecorationPartAmount { get; init; }
    public int VisitParkCollectCurrencyLimit { get; init; }
    public int VisitParkCollectAllCurrency { get; init; }
    public int VisitParkCollectAllAmount { get; init; }
    public int LogoEditCurrency { get; init; }
    public int LogoEditCurrencyAmount { get; init; }
    public int NameEditCurrency { get; init; }
    public int NameEditCurrencyAmount { get; init; }
    public int TagEditCurrency { get; init; }
    public int TagEditCurrencyAmount { get; init; }
    public int[] GuildBankCurrencies { get; init; } = [];
    public int GuildBaseMemberSize { get; init; }

    /// <summary>Seconds between two patients of the hospital, and between two animal customers.</summary>
    public int BaseCooldown { get; init; }

    /// <summary>The most patients in the hospital at one time.</summary>
    public int MaxCustomers { get; init; }

    public int HospitalFeedingChance { get; init; }
    public int HospitalFeedingTimeValue { get; init; }
    public int HospitalFeedingHealerXp { get; init; }

    /// <summary>The number of collected wandering dwarfs after which no more come.</summary>
    public int MiniGameMaxCollect { get; init; }

    public int MiniGameCurrency { get; init; }
    public int MiniGameCurrencyAmount { get; init; }
    public int DwarfOfferSpawnChance { get; init; }
    public int MonsterPlantFeedsUntilCooldown { get; init; }
    public int MonsterPlantFeedProductAmount { get; init; }
    public int MonsterPlantFeedCooldown { get; init; }
    public int MonsterPlantDropType { get; init; }
    public int MonsterPlantSizePerDrop { get; init; }
    public int HoneyDropType { get; init; }
    public int HoneySizePerDrop { get; init; }

    /// <summary>In days, as is the referral cooldown.</summary>
    public int GifthouseSendCooldown { get; init; }

    public int GifthouseVideoCoins { get; init; }
    public int GifthouseVideoAmount { get; init; }
    public int GifthouseLoginDays { get; init; }
    public int GifthouseLoginCoins { get; init; }
    public int GifthouseSendResetPrice { get; init; }
    public int GifthouseReferralCooldown { get; init; }
    public int GifthouseReferralCoins { get; init; }

    /// <summary>The minutes of one snail race boost.</summary>
    public int BoostAmount { get; init; }

    /// <summary>The seconds between two boosts of a race.</summary>
    public int BoostCooldown { get; init; }
    public int SnailQuestLine { get; init; }
    public int SnailQuestStartId { get; init; }
    public int LicenseQuestId { get; init; }
    public float ProductionFeedingMultiplier { get; init; }
    public int SnailProductionDropType { get; init; }
    public int ProductionPointsPerDrop { get; init; }
    public int PairsRewardSeedsAmount { get; init; }
    public int PairsExperiencePercentage { get; init; }
    public int PairsAdditionalTryPrice { get; init; }
}
