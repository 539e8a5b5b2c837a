using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Quests;
using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Core;

/// <summary>The features that a player has, worked out from level, quests and donations.</summary>
public static class Unlocks
{
    private const string ClientsList = "UnlockedFeaturesData";

    extension(Player player)
    {
        /// <summary>Whether the player has the feature by the server's book.</summary>
        public bool HasEarned(FeatureType feature) => MeetsRule(player, feature)
            || HasDonatedFor(player, feature)
            || player.State<Kept>().Features.Contains(feature)
            || (TakesClientsWord(player, feature) && IsListedByClient(player, feature));

        /// <summary>Whether to answer the feature's calls, which may overtake the batch of harvests that brings its level.</summary>
        public bool MayUse(FeatureType feature) => player.HasEarned(feature) || IsOneBatchAway(player, feature);

        /// <summary>Refuses the request unless the player may use the feature.</summary>
        public void Require(FeatureType feature) => Refuse.Unless(player.MayUse(feature), Errors.NotAvailable);

        /// <summary>Gives the player a feature for good, whatever its rule says.</summary>
        public void Unlock(FeatureType feature) => player.State<Kept>().Features.Add(feature);

        /// <summary>Notes what the player has earned by now: the client keeps a feature whose rule is later raised.</summary>
        internal void KeepEarnedFeatures() => player.State<Kept>().Features.UnionWith(
            Enum.GetValues<FeatureType>().Where(feature => MeetsRule(player, feature) || HasDonatedFor(player, feature)));
    }

    private static bool MeetsRule(Player player, FeatureType feature) => player.Config.GetDataFeatureUnlock(feature) switch
    {
        { NeededQuest: { } quest } => player.HasFinished(quest),
        var rule => player.User.Level >= rule?.NeededLevel,
    };

    private static bool HasDonatedFor(Player player, FeatureType feature) => player.Config.Donation.Values
        .Any(target => target.Feature == feature && player.User.Donations.GetValueOrDefault(target.Id) is { } donation
            && !player.Config.DonationLevels[feature].ContainsKey(donation.Level + 1));

    // The storage is opened by a lesson, which only the client sees, and opening it early gains nothing.
    private static bool TakesClientsWord(Player player, FeatureType feature) =>
        feature == FeatureType.Storage || player.Session.Options.DevMode;

    private static bool IsListedByClient(Player player, FeatureType feature) =>
        player.Blobs.GetValueOrDefault(ClientsList)?["UnlockedFeatures"] is JObject listed
        && listed.ContainsKey($"{feature}");

    // One batch is taken to hold a whole garden of the player's best crop.
    private static bool IsOneBatchAway(Player player, FeatureType feature)
    {
        var (config, user) = (player.Config, player.User);
        var bestCrop = config.Products.Values.Max(product => player.Stock.IsUnlocked(product.Id) ? product.HarvestXp : 0);
        return config.GetDataFeatureUnlock(feature) is { NeededQuest: null } rule && rule.NeededLevel == user.Level + 1
            && user.Experience + (bestCrop * GardenRules.FieldCount) >= config.Levels[user.Level].NeededXp;
    }

    private sealed class Kept : IPlayerState
    {
        public static string Key => "unlocks";

        public HashSet<FeatureType> Features { get; init; } = [];
    }
}
