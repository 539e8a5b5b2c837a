using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Community.Donations;

/// <summary>Offers to donate what the player was about to throw away. Whoever declines goes on to throw it away.</summary>
public sealed class UIProductDonationInfo : Screen<DonationPopupData>
{
    private readonly Dialog _dialog = new("DonationInfo_Header");
    private readonly StockIcon _icon = new(280);

    public TextButton ToCityButton { get; } = new("Donation_DonateButton", icon: Art.Get("MainElementsAtlas/icon_donation"));

    public TextButton DeleteButton { get; } = new("DonationInfo_Decline", ButtonStyle.Red, KitArt.Bin);

    protected override Node Build() => _dialog.With(
        new Split { new Spotlight(420) { _icon }, new Section { new Label(TextStyle.Body, "DonationInfo_Description") } },
        new ButtonRow { DeleteButton, ToCityButton });

    protected override void Initialize()
    {
        _dialog.CloseButton.Clicked.Add(() => DonationManager.OpenDelete(Data.ProductId, Data.DropType));
        DeleteButton.Clicked.Add(_dialog.CloseButton.Click);
        ToCityButton.Clicked.Add(Donate);
    }

    protected override void OnOpened() => _icon.Show(StockView.OfProduct(Data.ProductId, Data.DropType).Picture);

    private void Donate()
    {
        OnClickClose();

        // The storage gives way, since the donation screen needs it for picking a product.
        GameManager.PopUpModule.GetPopupOfType<UIProductSelection>()?.OnClickClose();
        GameManager.OpenPopup<UIDonation>(Data);
    }
}
