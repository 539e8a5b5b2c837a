/*
 * Offers to finish a brewing slot at once for premium currency. OnOpened runs on opening and again
 * each second, so the price is worked out anew as time passes and the popup closes itself when the
 * brewing is over. A purchase ends in one of three events of the healer's module, and each of them
 * closes the popup.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;

namespace Fernhollow.Game.Dwarves.Healer.Pharmacy;

/// <summary>The slot whose brewing is to be skipped.</summary>
public sealed record SkipMedicineProductionPopupData(MedicineProductionSlotData SlotData) : IPopupData;

/// <summary>Sells the rest of a medicine's brewing time for gems.</summary>
public sealed class UISkipMedicineProduction : Screen<SkipMedicineProductionPopupData>
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly Icon _picture = new(IconSize.Huge);

    public CurrencyButton BuyButton { get; } = new();

    protected override Node Build() => new Dialog("Header_SkipMedicine", DialogSize.Small)
    {
        _balances,
        new Split { new Spotlight { _picture }, new Section { new Label(TextStyle.Body, "Description_SkipMedicine") } },
        new ButtonRow { BuyButton },
    }.WithRibbon(Palette.Blue);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        var module = Submodule_DwarfHealer.Instance;
        module.OnMedicineEnd += (_, _) => CloseOnAnswer();
        module.OnMedicineEndFail += _ => CloseOnAnswer();
        module.OnMedicineStorageFull += _ => CloseOnAnswer();
        Add(new SecondTicker(OnOpened));
    }

    protected override void OnOpened()
    {
        // Without an end or a medicine there is nothing to skip. An end equal to the present
        // moment already counts as over, so no price is asked for a finished brew.
        if (Data.SlotData is not { End: { } end, MedicineId: { } medicineId } || end <= FernDateTime.UtcNow)
        {
            OnClickClose();
            return;
        }

        var price = PaymentManager.GetTimeBasedPrice(FeatureType.Pharmacy, end);
        _picture.Sprite = ConfigManager.Config.Medicine[medicineId].Icon;
        BuyButton.Active = price > 0;
        BuyButton.SetButton(() => SkipProduction(medicineId), CurrencyIds.Premium, price, ButtonStyle.Gold);
    }

    private void SkipProduction(int medicineId)
    {
        // Waiting must begin before the call: with a full storage the module raises
        // OnMedicineStorageFull before it returns, and waiting begun afterwards would have no
        // answer to end it.
        AwaitAnswer(showOverlay: false);
        // The price shown is not sent; what is deducted is the charge in the server's answer.
        Submodule_DwarfHealer.Instance.FinishMedicineProduction(Data.SlotData.SlotId, medicineId, instant: true);
    }
}
