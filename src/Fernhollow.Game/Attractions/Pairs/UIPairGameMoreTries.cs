/*
 * Asks whether to buy one more try when the board has run out. Accepting sends the purchase and
 * waits; the module's answer stores the choice of the checkbox and closes the pop-up. UIPairGame
 * reads that choice through IsSkippedToday before it opens this pop-up again.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Pairs;

/// <summary>The save blob with when a try was last bought by hand, and whether to buy further ones unasked.</summary>
public sealed record PairGameMoreTiresSaveData(DateTime Date, bool DontShowPopup);

/// <summary>Offers one more try. Turning it down leaves the board too.</summary>
[Path("PairGame/UIPairGameMoreTries")]
public sealed class UIPairGameMoreTries : Screen
{
    private const string BlobKey = "PairGameToggle";

    private readonly Label _description = new(TextStyle.Body);

    /// <summary>
    /// Both dates are in UTC, so a choice made at 23:50 UTC lapses ten minutes later. Without a
    /// stored choice the pop-up is shown.
    /// </summary>
    public static bool IsSkippedToday =>
        GameManager.SaveModule.GetSavedData<PairGameMoreTiresSaveData>(BlobKey) is { DontShowPopup: true } choice
        && choice.Date.Date == Time.UtcNow.Date;

    public CheckBox Toggle { get; } = new("pairgame_more_tries_toggle");
    public CurrencyButton AcceptButton { get; } = new();

    protected override Node Build() => new Dialog("pairgame_more_tries_header", DialogSize.Small)
    {
        new Row { new Icon(IconSize.Large, Art.Get("ContestNotificationAtlas/icon_fair_pairs")) },
        _description,
        new Row { Toggle },
        new ButtonRow { AcceptButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        var price = ConfigManager.Config.PairsAdditionalTryPrice;
        _description.Text = "pairgame_more_tries_description".Translate()
            .Replace("$AMOUNT$", $"{price} {CurrencyHelper.SpriteTag(CurrencyIds.Premium)}");
        AcceptButton.SetButton(BuyTry, CurrencyIds.Premium, price);
        AcceptButton.Icon.Active = false;
        AcceptButton.Text = "yes".Translate();
        SubModule_PairGame.Instance.OnBuyTry += HandleBuyTry;
        SubModule_PairGame.Instance.OnBuyTryFail += _ => CloseOnAnswer();
    }

    /// <summary>
    /// The pop-up is reused, so an earlier tick must not carry over into a new purchase.
    /// </summary>
    protected override void OnOpened() => Toggle.IsOn = false;

    protected override void OnClosing()
    {
        // The module raises the count before it announces a purchase, so zero here means that none
        // succeeded, and the board closes as well.
        if (SubModule_PairGame.Instance.PairGameData.TriesLeft == 0)
        {
            GameManager.PopUpModule.GetPopupOfType<UIPairGame>()?.OnClickClose();
        }
    }

    private void BuyTry()
    {
        AwaitAnswer(showOverlay: false);
        SubModule_PairGame.Instance.BuyTry();
    }

    private void HandleBuyTry()
    {
        // UIPairGame also buys tries without this pop-up, and the same event announces them. Only
        // a purchase awaited here may write the choice and its date.
        if (IsAwaiting)
        {
            GameManager.SaveModule.SetSaveData(BlobKey, new PairGameMoreTiresSaveData(Time.UtcNow, Toggle.IsOn));
            CloseOnAnswer();
        }
    }
}
