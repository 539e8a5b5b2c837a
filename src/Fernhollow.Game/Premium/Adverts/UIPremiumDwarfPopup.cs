/*
 * Advertises one of two special dwarfs in a single dialog and leads on to the payment tab of the
 * premium shop. Build and Initialize set up the parts that both dwarfs share, while OnOpened fills
 * in title, text and picture from Data.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Adverts;

/// <summary>The special dwarfs that are advertised.</summary>
public enum PremiumDwarfType { Conductor, ParkRanger }

/// <summary>The dwarf to advertise.</summary>
public sealed record PremiumDwarfPopUpData(PremiumDwarfType DwarfType) : IPopupData;

/// <summary>Advertises the conductor or the park ranger, and leads to the shop that sells them.</summary>
public sealed class UIPremiumDwarfPopup : Screen<PremiumDwarfPopUpData>
{
    private readonly Dialog _dialog = new Dialog().WithRibbon(Palette.Blue);
    private readonly Icon _picture = new(IconSize.Huge);
    private readonly Label _description = new(TextStyle.Body);
    private readonly TextButton _continueButton = new("contest_continue");

    protected override Node Build() => _dialog.With(
        new Split { new Spotlight { _picture }, new Section { _description } },
        new ButtonRow { _continueButton });

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _continueButton.Clicked.Add(() =>
        {
            GameManager.OpenPopup<UIPremiumShop>(new TabSystemPopupData { TabIndex = UIPremiumShop.PaymentTab });
            OnClickClose();
        });
    }

    protected override void OnOpened()
    {
        var isConductor = Data.DwarfType is PremiumDwarfType.Conductor;
        // The enum member's name is part of the key, so Conductor gives "Conductor_dwarf_title".
        // Renaming a member changes the keys of both title and description.
        _dialog.Title.Text = $"{Data.DwarfType}_dwarf_title".Translate();
        _description.Text = $"{$"premiumdwarf_description_{Data.DwarfType}".Translate()}<br><br>{"SpecialDwarf_Terms".Translate()}";
        // Whatever is not the conductor gets the park ranger's picture, so a further dwarf type
        // would need a case of its own here.
        _picture.Sprite = SpecialDwarfs.PictureOf(isConductor ? RewardType.Dirigent : RewardType.ParkRanger);
    }
}
