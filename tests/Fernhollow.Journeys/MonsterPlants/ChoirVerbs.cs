using Fernhollow.Game.Core.Player;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.MonsterPlants;

/// <summary>Sets up and plays monster and bee gardens.</summary>
public static class ChoirVerbs
{
    extension(Player player)
    {
        public void Open(params FeatureType[] houses)
        {
            foreach (var house in houses)
            {
                player.Unlock(house);
                player.Blobs[FeatureManager.BlobKey]["UnlockedFeatures"]![$"{house}"] = player.Now;
            }
        }
    }
}
