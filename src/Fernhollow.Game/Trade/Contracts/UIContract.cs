/*
 * Drives the contracts screen. Each tab's callback ends in ShowTab, which records the choice in
 * _shownList and switches the nodes to match. The list tabs then ask SubModule_Contract for their
 * contracts, and HandleGetContracts fills the rows when the answer comes. A new contract goes from
 * the form through CreateNewContract to AddContract, and OnAdd or OnAddFail ends the wait. The
 * chosen product and partner are kept in ContractManager, not here.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Contracts;

/// <summary>The contracts: one tab draws up a new one, the others list those sent and those received.</summary>
public sealed partial class UIContract : Screen<TabSystemPopupData>, ILessonScreen
{
    /// <summary>
    /// These are positions in the tab strip, so they must match the order in which Initialize adds
    /// the tabs.
    /// </summary>
    public const int NewTab = 0, SentTab = 1, ReceivedTab = 2;

    // Null on the tab of the new contract.
    private ContractType? _shownList;

    public static UIContract? Shown =>
        GameManager.PopUpModule.GetPopupOfType<UIContract>() is { ActiveInScene: true } screen ? screen : null;

    /// <summary>
    /// The close button doubles as the flag: while OnTutorialActive keeps it inactive, the screen
    /// cannot be closed by other means either.
    /// </summary>
    protected override bool CanClose => _dialog.CloseButton.Active;

    private static SubModule_Contract Contracts => SubModule_Contract.Instance;

    private static ContractManager Manager => ContractManager.Instance;

    /// <summary>
    /// Gives Received for null too, so _shownList must be set before this is used.
    /// StartGetContracts does so through ShowTab, and RefreshList tests for null first.
    /// </summary>
    private RowList<ContractButtonData> List => _shownList == ContractType.Sent ? Sent : Received;

    /// <summary>
    /// Starts the form afresh with an amount of 1. The receiver comes last because RefreshReceiver
    /// also checks the send button, which depends on the form's fee.
    /// </summary>
    public void RefreshNewContract()
    {
        ShowTab(null);
        Form.Show(Manager.ActualProduct, amount: 1);
        RefreshReceiver();
    }

    public void RefreshReceiver()
    {
        _partnerName.Text = Manager.Partner?.Name ?? "...";
        CheckSendButton();
    }

    /// <summary>
    /// Leaves the product button alone, so choosing a product remains possible; OnProductChosen
    /// then locks that button and frees the search for a partner.
    /// </summary>
    public void OnTutorialActive() => _dialog.CloseButton.Active = TabSystem.TabSystemInteractable = SearchUserButton.Interactable = false;

    public void OnProductChosen() => (SearchUserButton.Interactable, Form.ProductButton.Interactable) = (true, false);

    public void OnTutorialComplete() => _dialog.CloseButton.Active =
        TabSystem.TabSystemInteractable = SearchUserButton.Interactable = Form.ProductButton.Interactable = true;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        TabSystem.AddTabEntry(RefreshNewContract, "", "Button_ContractNew".Translate());
        TabSystem.AddTabEntry(() => StartGetContracts(ContractType.Sent), "", "Button_ContractSent".Translate());
        TabSystem.AddTabEntry(() => StartGetContracts(ContractType.Received), "", "Button_ContractReceived".Translate());
        SearchUserButton.Clicked.Add(() => UIUserSelection.Open(UserSelectionType.Contract, Manager.ChooseReceiver));
        Form.Changed += CheckSendButton;

        Contracts.OnGetContracts += HandleGetContracts;
        Contracts.OnAdd += _ => HandleNewContract();
        Contracts.OnAddFail += _ => StopAwaiting();
        Contracts.OnRevoke += _ => RefreshList();
        Contracts.OnConfirm += _ => RefreshList();
        Contracts.OnDecline += RefreshList;
    }

    protected override void OnOpened()
    {
        // The server must have the harvest that a contract is to reserve, and know what room is left.
        GameManager.SaveModule.SendFieldBulks();
        // Until the lesson is complete the requested tab is ignored and the new contract is shown.
        TabSystem.SelectTabEntry(TutorialManager.IsComplete(TutorialStep.Contracts) ? Data.TabIndex : NewTab);
        TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Contracts);
    }

    protected override void OnHidden() => ScreenLesson.Abandon(TutorialStep.Contracts, this);

    /// <summary>
    /// Null stands for the tab of the new contract. The footer stays on the sent tab for its count,
    /// while the send button inside it goes.
    /// </summary>
    private void ShowTab(ContractType? list)
    {
        _shownList = list;
        _newArea.Active = list is null;
        Sent.Active = list == ContractType.Sent;
        Received.Active = list == ContractType.Received;
        _footer.Active = !Received.Active;
        Form.Send.Active = _newArea.Active;
        RefreshContractAmount();
    }

    private void RefreshContractAmount() => _contractCount.Text = $"{Contracts.ActualContractCount} / {Contracts.MaxContracts}";

    /// <summary>
    /// The first obstacle that applies is the one named: with no free slot and no partner, the text
    /// is about the slots. Null means that nothing stands in the way.
    /// </summary>
    private void CheckSendButton() => Form.Send.SetDeal(
        !Contracts.HasFreeSlot ? "contract_new_no_contract_slots"
        : Form.LacksFee ? "contract_new_not_enough_money"
        : Manager.Partner is null ? "contract_new_no_partner"
        : null,
        CreateNewContract);

    private void CreateNewContract()
    {
        if (Manager.Partner is { } partner)
        {
            // The wait begins before the request, so that whichever answer comes finds it running
            // and can end it.
            AwaitAnswer();
            Contracts.AddContract(new(partner.Id, Form.Amount.Value, Form.Price.Value, Manager.ActualProduct.Id), partner.Name);
        }
    }

    private void HandleNewContract()
    {
        StopAwaiting();

        // The lesson keeps the player on this tab, which must not go on showing the old stock.
        RefreshNewContract();
        // The tabs are locked during the lesson. Otherwise selecting the sent tab runs its
        // callback, which requests the list anew with the new contract in mind.
        if (TabSystem.TabSystemInteractable)
        {
            TabSystem.SelectTabEntry(SentTab);
        }
    }

    private void StartGetContracts(ContractType type)
    {
        ShowTab(type);
        // ShowTab must come first, since List follows _shownList. Clearing keeps old rows from
        // showing while the answer is awaited.
        List.Clear();
        AwaitAnswer();
        Contracts.GetContracts(type);
    }

    private void HandleGetContracts(List<Contract>? contracts, ContractType type)
    {
        // Answers can come late. If the player goes from sent to received, the sent list arrives
        // with a type that is no longer shown and leaves the wait running for the received one. A
        // null list ends the wait whatever its type.
        if (contracts is null || type == _shownList)
        {
            StopAwaiting();
        }

        if (type == _shownList)
        {
            RefreshList();
        }
    }

    /// <summary>
    /// Reads the rows from the submodule and not from an event's arguments, so it also serves after
    /// a revoked, confirmed or declined contract. On the tab of the new contract only the count
    /// changes.
    /// </summary>
    private void RefreshList()
    {
        RefreshContractAmount();
        if (_shownList is { } type)
        {
            List.Show(Contracts.ListOf(type), (row, contract) => row.Show(contract, isSent: type == ContractType.Sent));
        }
    }
}
