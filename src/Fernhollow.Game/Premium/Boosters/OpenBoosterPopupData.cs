/*
 * Turns the server's answers to a purchase into the nested dictionaries that UIOpenBooster reads.
 * Of takes the chest skin, category and id from the offer, and GetBoosterCards runs CardsOf on the
 * answers, one booster for each. CardsOf files the goods under the names of BoosterCardCategory,
 * so renaming a member of that enum changes the keys.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Model.Premium;
using BoosterCards = System.Collections.Generic.Dictionary<
    string, System.Collections.Generic.Dictionary<int, System.Collections.Generic.Dictionary<int, int>>>;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>The kinds of card in a booster.</summary>
public enum BoosterCardCategory { Research, Decoration, SingingDwarf, Currency, Bee, Avatar, Snail }

/// <summary>The boosters of one purchase, to be opened one after another.</summary>
/// <param name="UpgradeCards">For each booster: the name of a card category, then a group key, then an id, to the amount.</param>
public sealed record OpenBoosterPopupData(List<BoosterCards> UpgradeCards, string ChestSkinName, int Category, string PremiumOfferId)
    : IPopupData
{
    /// <summary>
    /// Group key for decoration parts. The other flat categories use group 0, and research brings
    /// its own groups.
    /// </summary>
    private const int DecorationGroup = 1000;

    public static OpenBoosterPopupData Of(PremiumOffer offer, IEnumerable<PremiumBuyResponseData> answers) =>
        new(GetBoosterCards(answers), offer.ChestSkinName, offer.Category, offer.Id);

    /// <summary>
    /// Answers without cards are dropped, so the list can be shorter than the number of answers, or
    /// empty.
    /// </summary>
    public static List<BoosterCards> GetBoosterCards(IEnumerable<PremiumBuyResponseData> answers) =>
        [.. answers.Select(CardsOf).Where(cards => cards.Count > 0)];

    private static BoosterCards CardsOf(PremiumBuyResponseData answer)
    {
        var cards = new BoosterCards();
        if (answer.UpgradeCards is { } research)
        {
            // Copies the outer dictionary, but the inner ones stay shared with the answer.
            cards[nameof(BoosterCardCategory.Research)] = new(research);
        }

        Add(BoosterCardCategory.Decoration, answer.DecorationParts, DecorationGroup);
        Add(BoosterCardCategory.SingingDwarf, answer.Dwarfs);
        Add(BoosterCardCategory.Currency, answer.Currencies);
        Add(BoosterCardCategory.Bee, answer.Bees);
        Add(BoosterCardCategory.Avatar, answer.Avatars);
        Add(BoosterCardCategory.Snail, answer.Snails);
        return cards;

        // Wraps a flat id-to-amount dictionary in one group: Dwarfs holding 7 with amount 1 ends
        // up as cards["SingingDwarf"][0][7] = 1. Null adds no key, but an empty dictionary does.
        void Add(BoosterCardCategory category, Dictionary<int, int>? amounts, int group = 0)
        {
            if (amounts is not null)
            {
                cards[category.ToString()] = new() { [group] = amounts };
            }
        }
    }
}
