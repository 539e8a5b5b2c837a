using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.OfferCalendar;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Premium;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Fixture;

// What the first run leaves behind in a stored player. A feature whose first run gets in the way of other journeys adds a line here.
public sealed partial class Play
{
    private const int StartingGrant = 1;

    public static void PassFirstRun(Player player)
    {
        player.User.UsernameChangeCount--;
        player.User.Rewards.Add(StartingGrant);
        player.Grant(player.Config.CustomRewards[StartingGrant].Rewards());
        player.Blobs["Statistics"] = new JObject { ["FieldsPlant"] = 0, ["FieldsWatered"] = 0, ["FieldsHarvested"] = 0 };

        // The first sale has been made; before it every customer has the same look.
        player.User.Statistics[nameof(StatisticsType.customer)] = 1;

        // The later lessons too, which would speak up in any journey that reaches their level or feature.
        player.KnowAllLessons();
        player.Blobs[FeatureManager.BlobKey] = Wire.ToObject(new FeatureSaveData(new() { [FeatureType.Storage] = player.Now }));

        // The first garden has been cleared of its stumps, stones and tent.
        Array.ForEach(player.Garden(GardenRules.FirstGarden).Plots, plot => plot.Blocker = null);

        // No daily gift or calendar stands in the way, however many days a journey lasts.
        player.State<PremiumState>().LastDailyGift = player.Now.Date.AddYears(100);
        player.Blobs[OfferCalendarManager.BlobKey] = Wire.ToObject(new SaveDataOfferCalendarManager(player.Now.AddYears(100)));
    }
}
