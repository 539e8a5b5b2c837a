/*
 * Shows one contract as a card with its goods, amount, price and total, beside a single button.
 * The constructor fixes the layout for the screen's orientation, and Show fills it from a
 * contract. A sent contract names its partner and offers to revoke; a received one names its
 * sender and offers to answer. The button only opens a question in ContractManager, which makes
 * the actual call.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Contracts;

/// <summary>One contract in a list, with the button that withdraws or answers it.</summary>
public sealed class ContractButtonData : Card
{
    private readonly StoreTile _tile = new(200);
    private readonly NameLabel _header = new(TextStyle.Heading);
    private readonly Label _name = new Label(TextStyle.Body).Left().OneLine(), _amount = new Label(TextStyle.Heading).OneLine();
    private readonly CoinAmount _price = new(), _total = new();

    public ContractButtonData()
    {
        var goods = new Row { Spacing = Gap.Medium, Children = [_tile, new Section { Spacing = 0, Children = [_header, _name] }] };
        var terms = new Section
        {
            Spacing = 0,
            Children = [new FactRow("Amount", _amount), new FactRow("Price", _price), new FactRow("TotalPrice", _total)],
        };
        // Landscape puts goods, terms and button in one row, with a fixed width for the goods;
        // portrait stacks the goods above the other two.
        Add<Node>(GameSettings.Current.Landscape
            ? new Row { Spacing = Gap.Medium, Children = [goods.Wide(920), terms, RejectButton] }.Stretch()
            : new Section { Spacing = Gap.Small, Children = [goods, new Row { Spacing = Gap.Large, Children = [terms, RejectButton] }] });
    }

    /// <summary>
    /// Serves both directions: for a received contract this same button leads to accepting or
    /// declining.
    /// </summary>
    public TextButton RejectButton { get; } = new TextButton().Compact();

    public void Show(Contract contract, bool isSent)
    {
        var manager = ContractManager.Instance;
        _tile.Show(contract.Item);
        _price.Show(contract.Price);
        _total.Show(contract.Total);
        _name.Text = contract.Item.TranslatedName;
        _amount.Text = CurrencyHelper.GetAmountFormated(contract.Amount);
        // The caller decides isSent, and it must match the list the contract came from. A wrong
        // value would show the player's own name and open the wrong question.
        if (isSent)
        {
            Dress("Header_ContractButtonReject", contract.PartnerData.UserName, "Button_RejectContract");
            RejectButton.SetButton(ButtonStyle.Red, () => manager.OpenRevokeContract(contract));
        }
        else
        {
            Dress("Header_ContractButtonConfirm", contract.UserData.UserName, "Button_ConfirmContract");
            RejectButton.SetButton(ButtonStyle.Green, () => manager.OpenConfirmContract(contract));
        }

        RejectButton.Sounds(SoundName.ButtonRect);
    }

    /// <summary>
    /// The two keys are translated here, while the user name is appended as it is.
    /// </summary>
    private void Dress(string headerKey, string name, string buttonKey)
    {
        _header.Text = $"{headerKey.Translate()} {name}";
        RejectButton.Text = buttonKey.Translate();
    }
}
