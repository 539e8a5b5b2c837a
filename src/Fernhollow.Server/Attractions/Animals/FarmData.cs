/*
 * Adds the rules for the animal table and the animal quest table, one chain of rules for each; the
 * text given to Each says what is wrong with a row that fails.
 */
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Attractions.Animals;

/// <summary>What the game takes for granted in the tables of the animals.</summary>
internal sealed class FarmData : IDataRules
{
    public void Check(DataCheck check, FernConfigData config)
    {
        // GetValueOrDefault gives null for an unknown StorageToUse, and the comparison with true
        // makes that fail just like a storage without a row 1.
        Rows(config.Animals)
            .Names(config.QuestLines, animal => animal.QuestLine)
            .Unique(animal => animal.QuestLine)
            .NamesAll(config.Products, animal => animal.ProductPool)
            .Each(animal => animal.CooldownMinutes > 0, "its CooldownMinutes is not above 0")
            .Each(animal => config.OrderedStorage.GetValueOrDefault(animal.StorageToUse)?.ContainsKey(1) == true, "it has no storage")
            .Each(animal => config.AnimalQuests.Values.Any(quest => quest.RewardAnimal == animal.Id), "no quest gives it");
        Rows(config.AnimalQuests)
            .Names(config.Animals, quest => quest.Animal)
            .Names(config.Animals, quest => quest.NeededAnimalProductId)
            .Names(config.AnimalQuests, quest => quest.NeededQuestId);
    }
}
