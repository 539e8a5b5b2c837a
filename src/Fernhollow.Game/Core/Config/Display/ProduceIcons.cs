using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>Monster plants, honeys and snail productions are named by their product; one without a row has no icon.</summary>
public static class ProduceIcons
{
    extension(FernConfigData config)
    {
        public Sprite? GetMonsterPlantIconById(int productId) =>
            config.MonsterPlants.Values.FirstOrDefault(plant => plant.ProductId == productId)?.ProductIcon;

        public Sprite? GetHoneyIconById(int productId) =>
            config.Honeys.Values.FirstOrDefault(honey => honey.ProductId == productId)?.ProductIcon;

        public Sprite? SnailProductionIcon(int productId) =>
            config.SnailProductions.Values.FirstOrDefault(production => production.ProductId == productId)?.ProductIcon;
    }
}
