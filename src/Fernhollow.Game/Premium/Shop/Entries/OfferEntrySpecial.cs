/*
 * Adds a countdown to an ordinary offer entry. Fill decides whether the timer shows, a ticker then
 * rewrites the remaining time through ShowTimer, and once the end has passed the open shop is
 * refreshed, whose CanShow check leaves the offer out.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>A limited offer, which counts down and leaves the shop when its time is up.</summary>
public sealed class OfferEntrySpecial : OfferEntryPremiumOffer
{
    private readonly Label _time = new Label(TextStyle.Amount).OneLine();
    private readonly Icon _clock = new(IconSize.Tiny, KitArt.Clock);
    private readonly Row _timer = new() { Spacing = Gap.Small, Alignment = Anchor.Left };

    public OfferEntrySpecial() : base(Ui.Kit.Plate.CardSpecial, completeRow: true) =>
        Details.Add(_timer.With(_clock, _time, new SecondTicker(ShowTimer)));

    protected override void Fill()
    {
        // The base goes first, so that the special description set next is the one that stays.
        base.Fill();
        ShowDescription($"PremiumOffer_{PremiumOffer.Name}_SpecialContent".Translate());
        _timer.Active = PremiumOffer.DurationMinutes > 0;
        // EndDate has been set by StillRuns, which the shop asks through CanShow before it makes
        // the entry.
        _time.Text = _timer.Active ? OfferTexts.TimeLeft(PremiumOffer.EndDate) : "";
    }

    private void ShowTimer()
    {
        _time.Text = OfferTexts.TimeLeft(PremiumOffer.EndDate);
        _clock.Punch();
        if (PremiumOffer.EndDate <= FernDateTime.UtcNow)
        {
            UIPremiumShop.Opened?.Refresh();
        }
    }
}
