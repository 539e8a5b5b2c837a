using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Model.Attractions;

/// <summary>The calls of the wheel of fortune.</summary>
public static class ApiCalls_WheelOfFortune
{
    public static readonly Call<None, WheelOfFortuneBaseData> Overview = new("api/wheeloffortune/overview");
    public static readonly Call<None, WheelOfFortuneBaseData> Collect_Free = new("api/wheeloffortune/collect/free");
    public static readonly Call<None, WheelOfFortuneCollectItemData> Collect_Item = new("api/wheeloffortune/collect/item");
}

/// <summary>The player's spins, and the prize that the next will win.</summary>
public record WheelOfFortuneBaseData
{
    public int FreeSpinsLeft { get; init; }
    public int NextItem { get; init; }
    public int SpinCredits { get; init; }
    public int VideoSpinsLeft { get; init; }
}

/// <summary>The outcome of a spin.</summary>
public sealed record WheelOfFortuneCollectItemData : WheelOfFortuneBaseData
{
    public int CollectedItem { get; init; }

    /// <summary>The goods, if the prize is an offer.</summary>
    public PremiumBuyResponseData[] OfferContent { get; init; } = [];
}

/// <summary>Which wheel a player turns.</summary>
public static class WheelRules
{
    extension(FernConfigData config)
    {
        public DataWheelOfFortuneLevel? WheelBand(int level) =>
            config.WheelofFortuneLevels.Values.FirstOrDefault(band => band.MinLevel <= level && level <= band.MaxLevel);

        public List<DataWheelOfFortuneItem> WheelPrizes(DataWheelOfFortuneLevel band) =>
            [.. config.WheelofFortune.Values.Where(prize => prize.RewardLevel == band.RewardLevel)];
    }
}
