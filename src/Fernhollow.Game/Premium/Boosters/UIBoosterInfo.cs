/*
 * Lays out two sections side by side: the odds of the booster on offer and a row that explains the
 * upgrade cards. The card row comes from the config through Grades and Explain while Build runs,
 * so it does not depend on the popup's data. The odds do, and OnOpened passes the offer to
 * _rarityInfo.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>Explains a research booster: its sure cards, the chances of the others, and what each grade is worth.</summary>
[Path("PremiumShop/UIBoosterInfo")]
public sealed class UIBoosterInfo : Screen<BoosterPopupData>
{
    private readonly Data_RarityInfo _rarityInfo = new();

    /// <summary>
    /// The cards appear in the order in which the config's Values yields them, as no sorting
    /// follows.
    /// </summary>
    private static IEnumerable<DataUpgradeCard> Grades => ConfigManager.Config.UpgradeCards.Values;

    protected override Node Build() => new Dialog("BoosterInfo_Header", DialogSize.Large)
    {
        new Split
        {
            new Section { Alignment = Anchor.Top, Children = [new Label(TextStyle.Heading, "BoosterInfo_ChestHeader"), _rarityInfo] },
            new Section
            {
                Alignment = Anchor.Top,
                Children =
                [
                    new Label(TextStyle.Heading, "BoosterInfo_CardHeader"),
                    new Label(TextStyle.Small, "BoosterInfo_CardDescription"),
                    new Row { Spacing = Gap.Small, Alignment = Anchor.Top, Children = [.. Grades.Select(Explain)] },
                ],
            },
        },
    }.WithRibbon(Palette.Blue);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened() => _rarityInfo.SetRarityInfo(Data.PremiumOffer);

    private static Data_CardInfo Explain(DataUpgradeCard card)
    {
        // The singular text is used for exactly 1, so an amount of 0 takes the plural.
        var unit = card.Amount == 1 ? "UpgradeCard_Card".Translate() : "UpgradeCard_Cards".Translate();
        return new(card.UpgradeCardType, $"{card.Amount}", Data_CardInfo.Small, $"{card.Amount} {unit}", card.CardName);
    }
}
