using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>The booster that is given away once in a while; its chest stands open until the next one is ready.</summary>
public sealed class OfferEntryFreeBooster : OfferEntryPremiumOffer
{
    private bool _isWaiting;

    public OfferEntryFreeBooster() : base(Ui.Kit.Plate.CardSelected, completeRow: true) => Add(new SecondTicker(SetTimer));

    protected override void Fill()
    {
        var seconds = Held > 0 ? 0 : PremiumOffer.SecondsToWait(FernDateTime.UtcNow);
        _isWaiting = seconds > 0;

        var wait = _isWaiting ? $"<br><b>{"ready_in".Translate()} {TimeHelper.GetTimeString(TimeType.HMS, seconds)}</b>" : "";
        ShowDescription($"PremiumOffer_{PremiumOffer.Name}_Description".Translate() + wait);
        ShowDisturber(_isWaiting ? null : "PremiumOffer_ForFree_Disturber".Translate());
        Picture.Sprite = _isWaiting ? SpriteService.GetSprite(SpriteAtlasName.PremiumAtlas, "Booster_Free_open") : PremiumOffer.IconSprite;
        if (Held > 0)
        {
            ShowHeld();
        }
        else
        {
            ShowAction("PremiumOffer_ForFree".Translate(), ButtonStyle.Green, _isWaiting ? null : OnBuyButtonClick);
        }
    }

    private void SetTimer()
    {
        if (_isWaiting)
        {
            Fill();
        }
    }
}
