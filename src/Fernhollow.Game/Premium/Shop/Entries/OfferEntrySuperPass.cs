/*
 * Sells a pass and works out what it gives. Fill shows the price and puts the pass's own icon on
 * the buy button, while the information button opens a popup with the result of CalculateRewards.
 * That method gathers the rewards of the achievements tied to the pass id and merges those that
 * share an icon name.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>Sells a pass, which opens the rewards of some achievements.</summary>
public sealed class OfferEntrySuperPass() : OfferEntryPremiumOffer(Ui.Kit.Plate.CardPremium, completeRow: true)
{
    private int PassId => PremiumShopManager.GetSuperPassId(PremiumOffer.Id);

    /// <summary>What the pass's achievements give, summed by picture.</summary>
    public static List<(Sprite Icon, int Amount)> CalculateRewards(int passId) =>
    [
        .. ConfigManager.Config.Achievements.Values.Where(step => step.SpecialPassRequired == passId).SelectMany(RewardsOf)
            .GroupBy(reward => reward.Icon.Name, (_, alike) => (alike.First().Icon, alike.Sum(reward => reward.Amount))),
    ];

    protected override void Fill()
    {
        // This does not call the base Fill, so whatever the entry needs must be set here.
        ShowDescription(PremiumOffer.Description);
        ShowPrice();
        ShowDisturber("SuperPass_disturber".Translate());
        // Only an offer sold through a payment package swaps the icon, and it does so after
        // ShowPrice so that the pass's picture remains.
        if (PremiumOffer.PaymentPackage is not null && ConfigManager.Config.SpecialPass.TryGetValue(PassId, out var pass))
        {
            BuyButton.CurrencyIcon.Sprite = ConfigManager.Config.Icons[pass.Icon].IconSprite;
            BuyButton.CurrencyIcon.Active = true;
        }
    }

    protected override void OpenInformationPopUp() => GameManager.OpenPopup<UIPassInfoPopup>(new PassInfoPopupData(
        "header_superpass".Translate(), "description_superpassfeature_new".Translate(), "okay".Translate(), CalculateRewards(PassId)));

    /// <summary>
    /// One achievement can yield up to three rewards. Two that give 100 and 50 of one currency end
    /// up as a single 150.
    /// </summary>
    private static IEnumerable<(Sprite Icon, int Amount)> RewardsOf(DataAchievement step)
    {
        // Both the currency and its amount must be present, or this reward is skipped.
        if (step is { RewardCurrency: { } currency, RewardCurrencyAmount: { } amount })
        {
            yield return (SpriteService.IconOf(currency), amount);
        }

        if (step.RewardExperience is { } experience)
        {
            yield return (SpriteService.IconOf(CurrencyIds.Experience), experience);
        }

        // An offer that is unknown or has no icon is left out, since rewards are grouped by icon;
        // a known one counts as 1.
        if (SubModule_Premium.Instance.GetOffer(step.RewardShopOffer)?.IconSprite is { } offerIcon)
        {
            yield return (offerIcon, 1);
        }
    }
}
