/*
 * Celebrates a finished deal and then closes itself. Opening dresses the figure, plays the sounds
 * and, by the type of customer, starts the Celebrate routine with texts made from the pay or from
 * the offer's products. The routine sends the texts up, waits out a shortest time and calls
 * Finish, which the skip button calls too. Finish sets _isOver, and CanClose holds the screen open
 * until then. The gains are only shown here, not credited.
 */
using System.Globalization;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Services.Rating;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>The customer who was served.</summary>
public sealed record CustomerRewardPopupData(CustomerData Customer) : IPopupData;

/// <summary>The short celebration of a deal, which is booked already. It ends by itself.</summary>
public sealed partial class UICustomerReward : Screen<CustomerRewardPopupData>
{
    private const float IconSeconds = 0.5f, ShortestSeconds = 2, StoreSeconds = 2;
    private const int SmallText = 80;

    private bool _isOver;

    protected override bool CanClose => _isOver;
    protected override SoundName? ClosingSound => null;

    protected override void Initialize()
    {
        _skipButton.Clicked.Add(Finish);
        // Registered once, but Data is read when the screen closes, so the handler judges the
        // customer of that showing. Only a visitor with a premium offer leads to the rating
        // prompt.
        EventClosed += _ =>
        {
            if (Data.Customer is CustomerDataPremiumOffer visitor)
            {
                RatingPrompt.AskAfterOffer(visitor.PremiumOffer.Id);
            }
        };
    }

    protected override void OnOpened()
    {
        // The value is still true after an earlier showing, and without the reset the screen could
        // be closed before its texts have flown.
        _isOver = false;
        var skin = Data.Customer.CustomerSkin;
        _character.SetSkin(skin.Skin);
        SoundManager.Instance.PlayNormalSound(SoundNameCustomer.Selling);
        SoundManager.Instance.PlayNormalSound(skin.HappySound);
        switch (Data.Customer)
        {
            case CustomerDataDefault { Pay: var pay }:
                _character.Play("happy_popup", loop: false);
                SetUpIcons(pay);
                // The shortest time includes the delay: texts start at 0.5 seconds, and the screen
                // stays for at least 0.5 + 2 = 2.5 seconds.
                StartRoutine(Celebrate(TextsOf(pay), IconSeconds, IconSeconds + ShortestSeconds));
                break;
            case CustomerDataPremiumOffer { PremiumOffer: var offer }:
                _character.Play("dance");
                // An offer with a payment package holds its texts back for 2 seconds, one without
                // starts them at once. The shortest time is 2 seconds in both cases, so after the
                // longer delay it is already used up.
                StartRoutine(Celebrate(TextsOf(offer), offer.PaymentPackage is null ? 0 : StoreSeconds, ShortestSeconds));
                break;
        }
    }

    /// <summary>
    /// Currencies come first, then seeds, then experience, which is left out at 0. The empty array
    /// gives the conditional its type, which the bracketed branch alone could not.
    /// </summary>
    private static IEnumerable<Gain> TextsOf(CustomerPay pay) =>
    [
        .. pay.Currencies.Select(paid => CurrencyText(paid.Key, paid.Value)),
        .. pay.Seeds.Select(seeds => new Gain($"+{seeds.Value}", SpriteService.IconOf(seeds.Key))),
        .. pay.Xp > 0 ? [CurrencyText(CurrencyIds.Experience, pay.Xp)] : Array.Empty<Gain>(),
    ];

    /// <summary>
    /// Makes one text for each entry, so a product with three entries gives three texts with the
    /// same amount. OfType drops the nulls that TextOf returns for types it has no text for.
    /// </summary>
    private static IEnumerable<Gain> TextsOf(PremiumOffer offer) =>
        offer.Products.SelectMany(product => product.Entries.Select(entry => TextOf(product, entry))).OfType<Gain>();

    private static Gain? TextOf(PremiumProduct product, string entry)
    {
        var config = ConfigManager.Config;
        var amount = product.Amount;
        // The when clause on trophies does not filter: "is var" matches whatever the lookup
        // returns and only names it for the arm.
        return product.Type switch
        {
            PremiumProductType.UpgradeCards => new($"+{amount} {config.UpgradeCards[Id()].CardName}", Size: SmallText),
            PremiumProductType.Seeds => new($"+{amount}", SpriteService.IconOf(Id())),
            PremiumProductType.PlayerTrophies when config.PlayerTrophies[Id()] is var trophy =>
                new($"+{trophy.TranslatedName}", trophy.IconSprite, SmallText),
            PremiumProductType.Currencies => CurrencyText(Id(), amount),
            PremiumProductType.Avatars => new("+", config.Avatars[Id()].AvatarSprite, SmallText),
            PremiumProductType.AccountUpgrades => new(entry.Translate(), Size: SmallText),
            PremiumProductType.Gardens => new("new_garden".Translate(), Size: SmallText),
            PremiumProductType.GardenEvents => new($"{amount} {"Days".Translate()}", config.Icons[product.Icon].IconSprite, SmallText),
            PremiumProductType.BoostField => new($"{amount} {"boostfields".Translate()}", config.Icons[product.Icon].IconSprite, SmallText),
            _ => null,
        };

        // Parses only in the arms that call it, because an entry can also be a text key, as for
        // account upgrades. An entry that is not a number throws in those arms.
        int Id() => int.Parse(entry, CultureInfo.InvariantCulture);
    }

    private static Gain CurrencyText(int id, long amount) => new($"+{CurrencyHelper.GetAmountFormated(amount)}", SpriteService.IconOf(id))
    {
        Material = id switch
        {
            CurrencyIds.Money => "troika OutlineGold",
            CurrencyIds.Experience => "troika OutlineGreen",
            _ => "troika OutlineBrown",
        },
    };

    private void SetUpIcons(CustomerPay pay)
    {
        // Two currencies, one kind of seed and no experience give three ids; a pay without any
        // gain gives none, and the fountain then throws hearts.
        int[] ids = [.. pay.Currencies.Keys, .. pay.Seeds.Keys, .. pay.Xp > 0 ? [CurrencyIds.Experience] : Array.Empty<int>()];
        _rewardIcons.Effect = s_fountain with { Sprites = ids is [] ? [CustomerArt.Heart] : [.. ids.Select(id => pay.IconOf(id))] };
        _rewardIcons.Play();
    }

    private IEnumerator<Wait> Celebrate(IEnumerable<Gain> gains, float delay, float shortest)
    {
        // Taken before the delay, so that the delay counts towards the shortest time. If the texts
        // take longer than that, the last wait ends at once and the texts decide the length.
        var earliestEnd = Time.Now + shortest;
        yield return Wait.Seconds(delay);
        yield return Wait.For(FlyingTextService.Instance.SpawnSeries(gains, _flyingTextParent));
        yield return Wait.Until(() => Time.Now >= earliestEnd);
        Finish();
    }

    private void Finish()
    {
        // Stopped first, so that after a skip the routine cannot reach its own Finish later.
        // _isOver has to be set before the close is asked for, since CanClose reports it.
        StopAllRoutines();
        _isOver = true;
        OnClickClose();
    }
}
