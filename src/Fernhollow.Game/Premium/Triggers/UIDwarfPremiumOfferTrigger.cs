using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Triggers;

/// <summary>The offer that a dwarf brings.</summary>
public sealed record DwarfOfferPopupData(PremiumOffer DwarfOfferData) : IPopupData;

/// <summary>Holds out the offer of the dwarf who wanders through the garden.</summary>
public sealed class UIDwarfPremiumOfferTrigger() : OfferSaleScreen<DwarfOfferPopupData>("Pip", ButtonStyle.Green)
{
    protected override void Fill()
    {
        var offer = Data.DwarfOfferData;
        Bubble.Header.Text = "DwarfOffer_header".Translate();
        Bubble.Speech.Active = false;
        Bubble.Show(offer, days: offer.Products[0].Amount);
        SetShopOffer(offer);
    }
}
