/*
 * Runs the celebration of a purchase from opening to closing. OnOpened gathers the goods, bursts
 * their pictures and starts the Present routine, which waits, lets the texts rise one after
 * another and then closes the screen. Until that point _closingAllowed keeps CanClose false.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment.Screens;

/// <summary>Opens <see cref="UIPaymentReward"/> with what was bought: an offer, premium currency, or both.</summary>
public sealed record PaymentRewardPopupData(PremiumOffer? PremiumOffer, int Currency) : IPopupData;

/// <summary>Celebrates a purchase for money with one rising text for each of its goods, and then closes by itself.</summary>
public sealed partial class UIPaymentReward : Screen<PaymentRewardPopupData>
{
    private const float OpeningSeconds = 0.5f, ShortestSeconds = 2;

    private bool _closingAllowed;
    private Routine? _presentation;

    protected override bool CanClose => _closingAllowed;

    protected override void OnOpened()
    {
        List<PaidGood> goods = [.. Data.PremiumOffer is { } offer ? PaidGood.Of(offer) : []];
        if (Data.Currency > 0)
        {
            goods.Add(PaidGood.Currency(CurrencyIds.Premium, Data.Currency));
        }

        _closingAllowed = false;
        Burst([.. goods.Select(good => good.Picture).OfType<Sprite>()]);
        // A routine left from an earlier opening would allow closing and close the screen on its
        // own schedule.
        _presentation?.Stop();
        _presentation = StartRoutine(Present(goods));
    }

    private IEnumerator<Wait> Present(List<PaidGood> goods)
    {
        // An offer with a payment package waits 2.5 seconds before its texts and has no minimum
        // after that. Others wait 0.5 seconds and then stay for at least 2 more, so both last 2.5
        // seconds or longer.
        var admiring = Data.PremiumOffer?.PaymentPackage is null ? 0 : ShortestSeconds;
        yield return Wait.Seconds(OpeningSeconds + admiring);
        var earliestEnd = Time.Now + ShortestSeconds - admiring;
        yield return Wait.For(FlyingTextService.Instance.SpawnSeries(goods.Select(good => good.Gain), _flyingTextParent));
        yield return Wait.Until(() => Time.Now >= earliestEnd);
        // Must come before the close call, since CanClose reads it.
        _closingAllowed = true;
        OnClickClose();
    }
}
