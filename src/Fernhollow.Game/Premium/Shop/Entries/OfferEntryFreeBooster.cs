/*
 * Shows the free booster as held in the inventory, ready to take, or still waiting. Fill works out
 * which from Held and the offer's waiting time, and keeps the result in _isWaiting. Once a second
 * SetTimer calls Fill again while the card waits, which moves the countdown and turns the card to
 * ready when it ends.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>The booster that is given away once in a while; its chest stands open until the next one is ready.</summary>
public sealed class OfferEntryFreeBooster : OfferEntryPremiumOffer
{
    private readonly Figure _chest = new Figure("BoosterChest").Fill();
    private bool _isWaiting;

    public OfferEntryFreeBooster() : base(Ui.Kit.Plate.CardSelected, completeRow: true)
    {
        Picture.Add(_chest);
        Add(new SecondTicker(SetTimer));
    }

    protected override void Fill()
    {
        // A held booster counts as no wait, so it can be used even if the next one isn't ready.
        var seconds = Held > 0 ? 0 : PremiumOffer.SecondsToWait(FernDateTime.UtcNow);
        _isWaiting = seconds > 0;

        var wait = _isWaiting ? $"<br><b>{"ready_in".Translate()} {TimeHelper.GetTimeString(TimeType.HMS, seconds)}</b>" : "";
        ShowDescription($"PremiumOffer_{PremiumOffer.Name}_Description".Translate() + wait);
        ShowDisturber(_isWaiting ? null : "PremiumOffer_ForFree_Disturber".Translate());
        ShowChest(_isWaiting ? "booster_chest_idle_open" : "booster_chest_idle_closed");
        if (Held > 0)
        {
            ShowHeld();
        }
        else
        {
            SetToFreeOffer(isReady: !_isWaiting);
        }
    }

    private void ShowChest(string animation)
    {
        Picture.Sprite = null;
        // Fill runs every second during a wait; without this check the animation would start over
        // each time.
        if (_chest.Animation?.Name != animation)
        {
            _chest.SetSkin(PremiumOffer.ChestSkinName);
            _chest.Play(animation);
        }
    }

    private void SetTimer()
    {
        // False until the first Fill, which keeps the ticker from reading Data before SetEntry has
        // set it; that would throw.
        if (_isWaiting)
        {
            Fill();
        }
    }
}
