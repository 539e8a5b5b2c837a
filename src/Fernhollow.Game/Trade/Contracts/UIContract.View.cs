/*
 * Lays out the contracts screen as one dialog that holds the tab strip, the form for a new
 * contract, both lists and a footer. Build puts in the nodes of all tabs at once, and ShowTab then
 * decides which of them are active.
 */
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Trade.Contracts;

public sealed partial class UIContract
{
    private readonly Dialog _dialog = new("Header_Contract");
    private readonly ScrollArea _newArea = new ScrollArea().Grow();
    private readonly Label _partnerName = new Label(TextStyle.Heading).Left().OneLine().Literal();
    private readonly Label _contractCount = new Label(TextStyle.Strong).OneLine();
    private readonly ButtonRow _footer = new();

    /// <summary>
    /// Made in the constructor because it takes SearchUserButton, which a property initializer
    /// could not refer to; the initializers have run by then.
    /// </summary>
    public UIContract() => Form = new(
        Art.Get("City/Contracts"), ProductSelectionType.ContractAdd,
        "ContractFee", "Button_SendContract", SubModule_Contract.CalculateFee, SearchUserButton);

    public ChangeTabSystem TabSystem { get; } = new();

    public NewContractData Form { get; }

    public CardButton SearchUserButton { get; } = new CardButton(Axis.Horizontal).AtLeast(height: 124);

    public RowList<ContractButtonData> Sent { get; } = new("Contract_NoneSent");

    public RowList<ContractButtonData> Received { get; } = new("Contract_NoneReceived");

    protected override Node Build()
    {
        SearchUserButton.With(new Label(TextStyle.Body, "Contract_PartnerName"), _partnerName.Grow(), new Icon(IconSize.Tiny, KitArt.Down));
        // The send button belongs to the form but sits in the footer, so hiding the form's area
        // does not hide it; ShowTab has to switch it separately.
        return _dialog.With(
            TabSystem,
            _newArea.With(Form),
            Sent,
            Received,
            _footer.With(new Pill { new Icon(IconSize.Tiny, Art.Get("MainElementsAtlas/icon_vertraege")), _contractCount }, Form.Send));
    }
}
