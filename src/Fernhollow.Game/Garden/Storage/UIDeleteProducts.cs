/*
 * Lets the player pick how many units of a stock to throw away and sends the request through the
 * StorageKind that the popup data names. Slider and text field both lead to Choose, which limits
 * the amount and writes it back to both. The screen closes when a kind reports success; a refusal
 * enables the button again.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Garden.Storage;

/// <summary>Throws away some of a stock's free units, to make room.</summary>
public sealed partial class UIDeleteProducts : Screen<StoreDetailPopupData>
{
    private int _free;
    private int _amount;

    private StorageKind Kind => StorageKind.Of(Data.DeleteType);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        DeleteButton.Clicked.Add(DeleteProducts);
        Slider.ValueChanged.Add(value => Choose((int)value));
        InputField.ValueChanged.Add(UpdateSlider);
        // Fills a field that was left empty with the amount in force.
        InputField.EditEnded.Add(_ => Choose(_amount));
        foreach (var kind in StorageKind.All)
        {
            kind.WhenDeleted(OnClickClose, _ => DeleteButton.Interactable = true);
        }
    }

    protected override void OnOpened()
    {
        GameManager.SaveModule.SendFieldBulks();
        var stock = Kind.View(Data.ProductId, Data.DropType);
        _icon.Show(stock.Picture);
        // A stock beyond the range of int counts as int.MaxValue here, while the label shows the
        // full figure.
        _free = int.CreateSaturating(stock.Held.Amount);
        _stored.Text = CurrencyHelper.GetAmountFormated(stock.Held.Amount);
        _choice.Interactable = DeleteButton.Interactable = _free > 0;
        Slider.SetRange(1, Math.Max(1, _free));
        Choose(1);
    }

    private void UpdateSlider(string typed)
    {
        Choose(int.TryParse(typed, out var amount) ? amount : 1);
        if (typed == "")
        {
            // The player is about to type another number, which must not land behind a 1.
            InputField.SetTextWithoutNotify("");
        }
    }

    private void Choose(int amount)
    {
        // With 40 free, 250 becomes 40 and 0 becomes 1. With none free the result is 0, where
        // Math.Clamp would throw because its minimum exceeds its maximum.
        _amount = Math.Min(Math.Max(amount, 1), _free);
        Slider.SetValueWithoutNotify(_amount);
        InputField.SetTextWithoutNotify($"{_amount}");
    }

    private void DeleteProducts()
    {
        DeleteButton.Interactable = false;
        if (!Kind.Delete(Data.ProductId, Data.DropType, _amount))
        {
            // Nothing was sent, so no answer will come to enable the button.
            DeleteButton.Interactable = true;
        }
    }
}
