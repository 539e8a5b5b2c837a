/*
 * Shows the gift offer in an OfferBubble with a single button that closes the screen. Texts that
 * stay the same are set once in Initialize, those of the offer at each opening, and closing sends
 * its picture flying to the garden button.
 */
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Triggers;

/// <summary>Presents the gift for a player who has been away.</summary>
public sealed class UIAbsenceBonus : Screen<DwarfOfferPopupData>
{
    private readonly OfferBubble _bubble = new("Hazel");

    protected override Node Build() => _bubble;

    protected override void Initialize()
    {
        _bubble.Button.SetButton(ButtonStyle.Green, OnClickClose);
        (_bubble.Header.Text, _bubble.Button.Text) = ("AbsenceBonus_Header".Translate(), "Button_Absence".Translate());
        // With the cross hidden, the green button is the way out that the bubble offers.
        _bubble.CloseButton.Active = false;
    }

    protected override void OnOpened()
    {
        var offer = Data.DwarfOfferData;
        _bubble.Speech.Text = $"AbsenceOffer_Greeting_{offer.Name}".Translate();
        _bubble.Show(offer, days: offer.FirstTier);
    }

    protected override void OnClosing() => SpawnFlyingIconsService.Instance.SpawnProducts(
        1, _bubble.Picture.Sprite, _bubble.Picture.WorldCenter, MainUI.Instance.ChangeGardenButton.WorldCenter);
}
