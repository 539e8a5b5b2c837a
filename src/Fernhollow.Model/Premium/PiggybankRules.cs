using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Model.Premium;

/// <summary>What client and server must conclude alike about the piggy bank.</summary>
public static class PiggybankRules
{
    public const int BoxesInGroup = 5;

    /// <summary>The level whose box the player is filling; past the last one, the last group repeats.</summary>
    public static DataPiggybankLevel PiggybankLevelOf(this FernConfigData config, User user)
    {
        var level = user.PiggybankLevel;
        var last = config.PiggybankLevels.Values.Max(row => row.Level);
        while (level > last)
        {
            level -= BoxesInGroup;
        }

        return config.PiggybankLevels.Values.Last(row => row.Level == level);
    }

    public static DateTime? PiggybankLockedUntil(this FernConfigData config, User user) =>
        user.LastPiggybank?.AddHours(config.PiggybankLevelOf(user).Cooldown);

    /// <summary>What a box gives. Only a full one that is paid for earns the bonus.</summary>
    public static int Payout(this DataPiggybankLevel level, PiggybankRequestData box)
    {
        var coins = Math.Clamp(box.Amount, 0, level.Capacity);
        return box.Discount && !level.Free && coins == level.Capacity ? coins + (coins * level.DiscountBonus / 100) : coins;
    }
}
