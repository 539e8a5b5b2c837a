/*
 * Fills a card from a store package and starts its purchase. SetEntry looks the package up in the
 * payment service, which supplies coins, price and bonus, while the configured row supplies name
 * and icon. If a dwarf offer belongs to the package and is advertised, its name and a button to
 * its information appear too. The purchase goes to PaymentManager by PackageName and not through
 * OfferEntry.Buy, so EventButtonClicked isn't raised.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>A card that sells a package of premium currency for money.</summary>
public sealed class OfferEntryPayment : OfferEntry
{
    // Three rows of these fill the shop.
    private const float LandscapePicture = 370;

    private readonly IconAmount _amount = new(CurrencyIds.Premium);
    private readonly Label _dwarfName = new Label(TextStyle.Strong).OneLine();
    /// <summary>
    /// Takes the same corner as InfoButton, which the constructor switches off.
    /// </summary>
    private readonly IconButton _dwarfButton =
        new IconButton(null, side: Landscape ? 116 : 140).Named("Dwarf").IgnoreLayout().At(Anchor.TopRight, -Gap.Tiny, -Gap.Tiny).Hidden();

    private PremiumOffer? _dwarfOffer;

    public OfferEntryPayment() : base(Ui.Kit.Plate.CardPremium, completeRow: false)
    {
        // The base constructor has already set the header's alignment, so it can be copied here.
        Details.Add(_amount).Alignment = Header.Alignment;
        Details.Add(_dwarfName).Alignment = Header.Alignment;
        if (Landscape)
        {
            (Padding, Actions.Padding) = (new Insets(Gap.Medium, Gap.Small), 0);
            Picture.Sized(LandscapePicture);
        }

        InfoButton.Active = false;
        _dwarfButton.Clicked.Add(OpenDwarfInformation);
        Add(_dwarfButton);
    }

    public string PackageName { get; private set; } = "";

    public override void SetEntry(IOfferEntryData entryData)
    {
        var row = ((OfferEntryDataPayment)entryData).PaymentPackage;
        var package = GameManager.PaymentService.GetPackage(row.PackageName);
        // A package unknown to the service hides the card, and the early return leaves the other
        // nodes as they were. Setting this both ways brings the card back when it is filled with a
        // known one.
        Active = package is not null;
        if (package is null)
        {
            return;
        }

        PackageName = row.PackageName;
        Picture.Sprite = row.IconSprite;
        Header.Text = row.PackageName.Translate();
        _amount.Label.Text = CurrencyHelper.GetAmountFormated(package.PaymentItem.Coins);
        // The bonus is a fraction: 0.25 shows as +25%, and 0 hides the badge.
        ShowDisturber(package.BonusPercent == 0 ? null : $"+{MathF.Round(package.BonusPercent * 100)}%");
        ShowAction(package.PriceString, ButtonStyle.Green, Buy);

        // Matched by the row's id, not by the package name.
        _dwarfOffer = SpecialDwarfs.Offers.Find(offer => offer.PaymentPackage == row.Id);
        _dwarfButton.Active = _dwarfName.Active = _dwarfOffer is not null && SpecialDwarfs.IsAdvertised(_dwarfOffer);
        _dwarfName.Text = $"+ {_dwarfOffer?.TranslatedName}";
        _dwarfButton.Icon.Sprite = _dwarfOffer is null ? null : SpecialDwarfs.PictureOf(SpecialDwarfs.KindOf(_dwarfOffer));
    }

    // The store's dialog covers the shop, so the shop need not lock itself.
    private void Buy()
    {
        // Played here because this path bypasses OfferEntry.Buy, which plays it for other sales.
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        PaymentManager.Instance.Purchase(PackageName);
    }

    /// <summary>
    /// The offer can't be null here, since SetEntry shows the button only when it has found one.
    /// </summary>
    private void OpenDwarfInformation() =>
        SpecialDwarfs.OpenInformation(SpecialDwarfs.KindOf(_dwarfOffer!), new SpecialDwarfPopupData(PackageName));
}
