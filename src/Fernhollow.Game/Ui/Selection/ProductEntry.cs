/*
 * Shows a product's icon and formatted amount, and on a click passes its id to the contract
 * manager, if there is one, before running the caller's action.
 */
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Ui.Selection;

/// <summary>A tile that offers a product, with its stock, for a contract.</summary>
public sealed class ProductEntry : CardButton
{
    private readonly ProductIcon _icon = new(IconSize.Medium);
    private readonly Label _amount = new Label(TextStyle.Strong).OneLine();

    public ProductEntry() => this.With(_icon, _amount);

    public void SetProduct(int id, int amount, Action? buttonAction)
    {
        _amount.Text = CurrencyHelper.GetAmountFormated(amount);
        // The amount is refreshed on each call, the click only for a new id.
        if (_icon.Id != id)
        {
            _icon.Id = id;
            Clicked.Set(() =>
            {
                if (ContractManager.HasInstance)
                {
                    ContractManager.Instance.ChooseProduct(id);
                }

                buttonAction?.Invoke();
            });
        }
    }
}
