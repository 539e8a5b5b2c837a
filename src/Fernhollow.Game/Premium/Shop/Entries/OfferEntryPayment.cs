using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>A card that sells a package of premium currency for money.</summary>
public sealed class OfferEntryPayment : OfferEntry
{
    // Three rows of these fill the shop.
    private const float LandscapePicture = 370;

    private readonly IconAmount _amount = new(CurrencyIds.Premium);

    public OfferEntryPayment() : base(Ui.Kit.Plate.CardPremium, completeRow: false)
    {
        Details.Add(_amount).Alignment = Header.Alignment;
        if (Landscape)
        {
            (Padding, Actions.Padding) = (new Insets(Gap.Medium, Gap.Small), 0);
            Picture.Sized(LandscapePicture);
        }

        // TODO(dwarves): a package that also pays for an offer of special dwarfs passes that offer on, and has
        // info buttons that open UIConductorDwarfInformation.
        InfoButton.Active = false;
    }

    public string PackageName { get; private set; } = "";

    public override void SetEntry(IOfferEntryData entryData)
    {
        var row = ((OfferEntryDataPayment)entryData).PaymentPackage;
        var package = GameManager.PaymentService.GetPackage(row.PackageName);
        Active = package is not null;
        if (package is null)
        {
            return;
        }

        (PackageName, Picture.Sprite, Header.Text) = (row.PackageName, row.IconSprite, row.PackageName.Translate());
        _amount.Label.Text = $"{package.PaymentItem.Coins}";
        ShowDisturber(package.BonusPercent == 0 ? null : $"+{MathF.Round(package.BonusPercent * 100)}%");
        ShowAction(package.PriceString, ButtonStyle.Green, OnBuyButtonClick);
    }

    // The store's dialog covers the shop, so the shop need not lock itself.
    protected override void OnBuyButtonClick()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        PaymentManager.Instance.Purchase(PackageName, premiumOfferId: null);
    }
}
