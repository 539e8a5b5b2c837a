using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Garden.Storage;

/// <summary>Throws away some of a stock's free units, to make room.</summary>
public sealed partial class UIDeleteProducts : Screen<StoreDetailPopupData>
{
    private int _free;
    private int _amount;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        DeleteButton.Clicked.Add(DeleteProducts);
        Slider.ValueChanged.Add(value => Choose((int)value));
        InputField.ValueChanged.Add(UpdateSlider);
        InputField.EditEnded.Add(_ => Choose(_amount));
        SubModule_Product.Instance.OnDeleteProduct += OnClickClose;
        SubModule_Product.Instance.OnDeleteProductFail += _ => DeleteButton.Interactable = true;
        var healer = Submodule_DwarfHealer.Instance;
        healer.OnProductDelete += OnClickClose;
        healer.OnProductDeleteFail += _ => DeleteButton.Interactable = true;
        healer.OnMedicineDelete += OnClickClose;
        healer.OnMedicineDeleteFail += _ => DeleteButton.Interactable = true;
    }

    protected override void OnOpened()
    {
        GameManager.SaveModule.SendFieldBulks();
        var stock = Data.DeleteType switch
        {
            StorageDeleteType.Medicine => StockView.OfMedicine(Data.ProductId),
            StorageDeleteType.Herb => StockView.OfHerb(Data.ProductId),
            _ => StockView.OfProduct(Data.ProductId, Data.DropType),
        };
        _icon.Show(stock.Picture);
        _free = int.CreateSaturating(stock.Held.Amount);
        _stored.Text = $"{stock.Held.Amount}";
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
        _amount = Math.Min(Math.Max(amount, 1), _free);
        Slider.SetValueWithoutNotify(_amount);
        InputField.SetTextWithoutNotify($"{_amount}");
    }

    private void DeleteProducts()
    {
        if (Data.DeleteType == StorageDeleteType.Herb)
        {
            DeleteButton.Interactable = false;
            Submodule_DwarfHealer.Instance.DeleteProduct(Data.ProductId, _amount);
        }
        else if (Data.DeleteType == StorageDeleteType.Medicine)
        {
            DeleteButton.Interactable = false;
            Submodule_DwarfHealer.Instance.DeleteMedicine(Data.ProductId, _amount);
        }
        else if (Data.DropType is not null || FieldManager.CheckSeedsRemain([(Data.ProductId, _amount)]))
        {
            DeleteButton.Interactable = false;
            SubModule_Product.Instance.DeleteProducts(Data.ProductId, _amount, Data.DropType);
        }
    }
}
