using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Dwarves;

/// <summary>What a hospital booster improves.</summary>
public enum HospitalBoosterType
{
    RewardXp = 0,
    HealerXp = 1,
    RewardSc = 2,
    Speed = 3,
}

/// <summary>What the end of a treatment pays.</summary>
public readonly record struct TreatmentReward(int Coins, int Experience, int HealerExperience);

/// <summary>The times and rewards of treatments, which client and server must compute alike.</summary>
public static class HospitalRules
{
    extension(FernConfigData config)
    {
        /// <summary>Each booster multiplies its reward, in whole hundreds of percent only.</summary>
        public TreatmentReward RewardOf(int sicknessId, int[] boosters)
        {
            var sickness = config.Sickness[sicknessId];
            return new(
                Boosted(sickness.RewardSC, HospitalBoosterType.RewardSc),
                Boosted(sickness.RewardXP, HospitalBoosterType.RewardXp),
                Boosted(sickness.RewardDoctorXP, HospitalBoosterType.HealerXp));

            int Boosted(int amount, HospitalBoosterType type) =>
                Percentages(config, boosters, type).Aggregate(amount, (sum, percent) => sum * ((percent / 100) + 1));
        }

        /// <summary>Only the first booster of speed counts.</summary>
        public TimeSpan DurationOf(int sicknessId, int[] boosters) => TimeSpan.FromMinutes(config.Sickness[sicknessId].DurationMinutes)
            * (100 - Percentages(config, boosters, HospitalBoosterType.Speed).FirstOrDefault()) / 100;
    }

    private static IEnumerable<int> Percentages(FernConfigData config, int[] boosters, HospitalBoosterType type) =>
        boosters.Select(id => config.HospitalBooster[id]).Where(row => row.BoosterType == type).Select(row => row.BoosterPercentage);
}
