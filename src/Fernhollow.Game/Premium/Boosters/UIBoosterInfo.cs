using System.Globalization;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>Explains a research booster: its sure cards, the chances of the others, and what each grade is worth.</summary>
[Path("PremiumShop/UIBoosterInfo")]
public sealed class UIBoosterInfo : Screen<BoosterPopupData>
{
    private const int MostProducts = 2;
    private const float CardWidth = 190;

    private readonly Label _total = new(TextStyle.Strong), _randomAmount = new(TextStyle.Strong);
    private readonly Section _guaranteed = new() { Spacing = Gap.Tiny };
    private readonly Row _random = new() { Spacing = Gap.Medium };

    private static Dictionary<int, DataUpgradeCard> Grades => ConfigManager.Config.UpgradeCards;

    protected override Node Build() => new Dialog("BoosterInfo_Header", DialogSize.Large)
    {
        new Split
        {
            new Section { new Label(TextStyle.Heading, "BoosterInfo_ChestHeader"), _total, _guaranteed, _randomAmount, _random },
            new Section
            {
                new Label(TextStyle.Heading, "BoosterInfo_CardHeader"),
                new Label(TextStyle.Small, "BoosterInfo_CardDescription"),
                new Row { Spacing = Gap.Small, Alignment = Anchor.Top, Children = [.. Grades.Values.Select(Explain)] },
            },
        },
    }.WithRibbon(Palette.Blue);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        _guaranteed.DestroyChildren();
        _random.DestroyChildren();
        var products = Data.PremiumOffer.Products is { Length: <= MostProducts } few ? few : [];
        _total.Text = products is [] ? "" : $"{products.Sum(product => product.Amount)} {"Cards".Translate()}";
        _randomAmount.Text = "";
        foreach (var product in products)
        {
            AddRows(product);
        }
    }

    private static Data_CardInfo Explain(DataUpgradeCard card)
    {
        var unit = card.Amount == 1 ? "UpgradeCard_Card".Translate() : "UpgradeCard_Cards".Translate();
        return new(card.UpgradeCardType, $"{card.Amount}", CardWidth, $"{card.Amount} {unit}", card.CardName);
    }

    private void AddRows(PremiumProduct product)
    {
        foreach (var entry in product.Entries)
        {
            if (!int.TryParse(entry, CultureInfo.InvariantCulture, out var id) || !Grades.TryGetValue(id, out var card))
            {
                return;
            }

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
                _randomAmount.Text = $"+ {product.Amount} {"BoosterInfo_RandomCardInfo".Translate()}";
                _random.Add(new Data_CardInfo(card.UpgradeCardType, $"{chance} %", CardWidth));
            }
        }
    }
}
