/*
 * Sells the first park the player does not own yet. BuyPark starts the wait and sends the request;
 * EventParkAdd then closes the screen, and EventParkAddFail ends the wait.
 */
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Management;

/// <summary>Sells the next park.</summary>
public sealed class UIBuyPark : Screen
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly Icon _picture = new(IconSize.Huge);

    public CurrencyButton BuyButton { get; } = new();

    protected override Node Build() => new Dialog("Header_BuyPark")
    {
        _balances,
        new Split { new Spotlight { _picture }, new Section { new Label(TextStyle.Body, "Description_BuyPark") } },
        new ButtonRow { BuyButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCoinsAndGems();
        SubModule_Park.Instance.EventParkAdd += _ => CloseOnAnswer();
        SubModule_Park.Instance.EventParkAddFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        // First throws on an empty list, so a park must be left to buy; UIParkSelection hides its
        // button when there is none.
        var park = ParkManager.GetUnboughtParkData().First();
        _picture.Sprite = ParkSetting.Of(park).Picture;
        // The click handler keeps this very park, so the one bought is the one pictured and
        // priced.
        BuyButton.SetButton(() => BuyPark(park), park.Currency, park.Price);
    }

    private void BuyPark(DataPark park)
    {
        AwaitAnswer(showOverlay: false);
        SubModule_Park.Instance.AddPark(park.Id, park.Currency, park.Price);
    }
}
