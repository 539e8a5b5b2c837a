/*
 * Turns the nested contents of an opened booster into a list of cards in mixed order. The outer
 * key names the category, the next one a group, and the innermost pairs an id with an amount.
 * Categories that cannot be parsed yield no cards.
 */
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>One card of an opened booster.</summary>
public sealed record CardInfo(int ProductId, int CardRarity, int Amount, BoosterCardCategory CardCategory)
{
    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>A booster's cards in a random order, except that the last stays last.</summary>
    public static List<CardInfo> ShuffleCards(Dictionary<string, Dictionary<int, Dictionary<int, int>>> booster)
    {
        var pile = CardsOf(booster).ToList();
        var shuffled = new List<CardInfo>();
        while (pile.Count > 0)
        {
            // The last card stays last only if Range leaves out its upper bound: of three cards,
            // index 0 or 1 is drawn, and the last one goes when it is alone.
            var index = Chance.Range(0, pile.Count - 1);
            shuffled.Add(pile[index]);
            pile.RemoveAt(index);
        }

        return shuffled;
    }

    private static IEnumerable<CardInfo> CardsOf(Dictionary<string, Dictionary<int, Dictionary<int, int>>> booster) =>
        from category in booster
        from lot in category.Value
        from item in lot.Value
        from card in Enum.TryParse<BoosterCardCategory>(category.Key, out var kind) ? CardsOf(kind, lot.Key, item.Key, item.Value) : []
        select card;

    private static IEnumerable<CardInfo> CardsOf(BoosterCardCategory kind, int groupKey, int id, int amount)
    {
        // Other kinds make one card that carries the whole amount, and their group key is not
        // used.
        if (kind is not BoosterCardCategory.Research)
        {
            return [new CardInfo(id, RarityOf(kind, id), amount, kind)];
        }

        var seeds = Config.UpgradeCards[groupKey].Amount;
        // With 25 seeds to a card, an amount of 75 gives three cards of 25. The check for zero
        // avoids a division by zero and gives no card.
        return Enumerable.Repeat(new CardInfo(id, groupKey, seeds, kind), seeds == 0 ? 0 : amount / seeds);
    }

    private static int RarityOf(BoosterCardCategory kind, int id) => kind switch
    {
        BoosterCardCategory.Decoration => Config.OrderedDecorations[ParkDecorationType.decoration][id].Rarity,
        BoosterCardCategory.SingingDwarf => Config.Dwarfs[id].Rarity,
        BoosterCardCategory.Bee => Config.Bees[id].Rarity,
        BoosterCardCategory.Snail => Config.Snails[id].Rarity,
        BoosterCardCategory.Avatar => (int)UpgradeCardType.Bronze,
        _ => (int)UpgradeCardType.Common,
    };
}
