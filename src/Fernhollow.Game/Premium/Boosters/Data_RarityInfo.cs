/*
 * Shows what a research booster holds for certain and the chance of each grade among the rest.
 * SetRarityInfo clears the old rows and lets AddRows sort each product by whether it has dice.
 */
using System.Globalization;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>The cards that a research booster holds for sure, and the chance of each grade among its others.</summary>
public sealed class Data_RarityInfo : Section
{
    private const int MostProducts = 2;

    private readonly Label _total = new(TextStyle.Strong), _randomAmount = new(TextStyle.Strong);
    private readonly Section _guaranteed = new() { Spacing = Gap.Tiny };
    private readonly Row _random = new() { Spacing = Gap.Medium };

    public Data_RarityInfo() => this.With(_total, _guaranteed, _randomAmount, _random);

    public void SetRarityInfo(PremiumOffer offer)
    {
        DeactivateAllEntries();
        // An offer with more products than this leaves the whole block blank, as the old entries
        // are already gone.
        if (offer.Products.Length <= MostProducts)
        {
            Array.ForEach(offer.Products, AddRows);
            // Counts the certain and the random cards together.
            _total.Text = $"{offer.Products.Sum(product => product.Amount)} {"Cards".Translate()}";
        }
    }

    public void DeactivateAllEntries()
    {
        _guaranteed.DestroyChildren();
        _random.DestroyChildren();
        _total.Text = _randomAmount.Text = "";
    }

    private void AddRows(PremiumProduct product)
    {
        foreach (var entry in product.Entries)
        {
            if (!int.TryParse(entry, CultureInfo.InvariantCulture, out var id)
                || !ConfigManager.Config.UpgradeCards.TryGetValue(id, out var card))
            {
                // Leaves the whole product, not just this entry; rows already added for it stay.
                return;
            }

            // Without dice the product is certain. Otherwise only the first of its dice is read,
            // and an entry that has no chance there gets no card.
            if (product.Randomizer is not [var dice, ..])
            {
                var text = $"{product.Amount} {card.CardName} {"BoosterInfo_GuaranteedCards".Translate()}";
                _guaranteed.Add(new ListRow
                {
                    new Icon(IconSize.Small, CardLook.Face(card.UpgradeCardType)), new Label(TextStyle.Body) { Text = text }.Left().Grow(),
                });
            }
            else if (dice.Chances.TryGetValue(entry, out var chance))
            {
                // Stands inside the loop so that the line appears only if at least one chance is
                // shown; each entry of a product sets the same text.
                _randomAmount.Text = $"+ {product.Amount} {"BoosterInfo_RandomCardInfo".Translate()}";
                _random.Add(new Data_CardInfo(card.UpgradeCardType, $"{chance} %", Data_CardInfo.Small));
            }
        }
    }
}
