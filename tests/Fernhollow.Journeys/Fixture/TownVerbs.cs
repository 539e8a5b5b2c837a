using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Server.Core;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Fixture;

/// <summary>Gets about the town.</summary>
public static class TownVerbs
{
    extension(Player player)
    {
        /// <summary>These buildings were completed by donations in an earlier session.</summary>
        public void Donated(params FeatureType[] features)
        {
            foreach (var feature in features)
            {
                var target = player.Config.Donation.Values.Single(target => target.Feature == feature);
                player.User.Donations[target.Id] = new Donation { Level = player.Config.DonationLevels[feature].Count };
                if (player.Blobs.GetValueOrDefault(FeatureManager.BlobKey)?[nameof(FeatureSaveData.UnlockedFeatures)] is JObject known)
                {
                    known[$"{feature}"] = player.Now;
                }
            }
        }
    }

    extension(GardenKind kind)
    {
        /// <summary>The first garden of this kind that the player may enter.</summary>
        public int? FirstOwned => kind.Rows().Find(row => row is { Locked: false, IsBuyNewGarden: false })?.Id;
    }

    extension(Play game)
    {
        /// <summary>Clicks the garden's town button, unless the town is open already.</summary>
        public UICity EnterTown()
        {
            if (UICity.Shown is null)
            {
                game.Click(MainUI.Instance.CityButton);
            }

            var city = game.Screen<UICity>();
            game.WaitUntil(() => city.ToGardenButton.Interactable);
            return city;
        }

        /// <summary>Goes to town, pans to a feature's building and clicks it.</summary>
        public void Visit(FeatureType feature) => game.Click(game.EnterTown().Building(feature));

        /// <summary>Visits a building and waits for the screen that it opens.</summary>
        public T Visit<T>(FeatureType feature) where T : Game.Ui.Screens.Screen
        {
            game.Visit(feature);
            return game.Screen<T>();
        }

        public void TapStranger(int times)
        {
            for (var tap = 0; tap < times; tap++)
            {
                game.Click(game.EnterTown().HiddenQuestButton);
            }
        }

        public void LeaveTown()
        {
            game.Click(game.Screen<UICity>().ToGardenButton);
            game.WaitUntilClosed<UICity>();
            game.WaitUntil(() => GardenManager.Instance.ActiveGardenType != default);
            game.Settle();
        }
    }
}
