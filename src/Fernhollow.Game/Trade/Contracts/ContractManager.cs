/*
 * Holds the receiver and product chosen for a new contract, and leads the player through answering
 * or withdrawing an existing one. Choosing either refreshes the contract screen if it is shown.
 * Revoking, accepting and declining pass through one shared question, whose actions hold it and
 * then call SubModule_Contract. The events subscribed in Initialize close the question on success
 * or show the refusal in it. They also log contracts that were added, revoked or accepted.
 */
using System.Globalization;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Contracts;

/// <summary>Keeps the receiver and product of the next contract, and asks before one is answered or withdrawn.</summary>
public sealed class ContractManager : SaveLoadManager<ContractManager>
{
    /// <summary>
    /// Shared by both kinds of question, so the answer handlers close or refuse it without needing
    /// to know which contract it was about.
    /// </summary>
    private readonly Question _question = new();

    public Person? Partner { get; private set; }

    /// <summary>
    /// Starts with product 1 and so has a value from the beginning, whereas Partner is null until a
    /// receiver is chosen.
    /// </summary>
    public MarketItem ActualProduct { get; private set; } = MarketItem.Product(1);

    private static SubModule_Contract Contracts => SubModule_Contract.Instance;

    public static void OpenContractUi(int tabIndex) => GameManager.OpenPopup<UIContract>(new TabSystemPopupData { TabIndex = tabIndex });

    public override void Initialize()
    {
        Contracts.OnAdd += contract => LogContract(contract, LogTarget.Add);
        Contracts.OnRevoke += contract => Finish(contract, LogTarget.Revoke);
        Contracts.OnConfirm += contract => Finish(contract, LogTarget.Accept);
        // A declined contract closes the question without a log entry; the event carries no
        // contract to log.
        Contracts.OnDecline += _question.Close;
        // A failed revocation may be tried again from the same question, but a failed confirmation
        // may not be accepted again.
        Contracts.OnRevokeFail += error => _question.Refuse(error, mayAcceptAgain: true);
        Contracts.OnConfirmFail += error => _question.Refuse(error, mayAcceptAgain: false);
    }

    public void ChooseReceiver(Person partner)
    {
        Partner = partner;
        // The choice is stored even when no contract screen is shown; only the refresh is skipped.
        UIContract.Shown?.RefreshReceiver();
    }

    public void ChooseProduct(int productId)
    {
        ActualProduct = MarketItem.Product(productId);
        UIContract.Shown?.RefreshNewContract();
    }

    public void OpenRevokeContract(Contract contract) => _question.Ask(new SimplePopupData
    {
        UserName = contract.PartnerData.UserName,
        HeaderTranslationTag = "Header_RevokeContract",
        DescriptionTranslationTag = "Description_RevokeContract",
        AcceptTranslationTag = "Button_RevokeContract",
        DeclineTranslationTag = "Button_Cancel",
        CloseOnDecline = true,
        AcceptAction = () =>
        {
            // Held before the call is made, so that the question is already waiting when Finish
            // closes it or a failure refuses it.
            _question.Hold();
            Contracts.RevokeContract(contract);
        },
    });

    /// <summary>
    /// Declining is an answer to the partner here and needs a call of its own, so CloseOnDecline is
    /// not set as it is for revoking, where declining just cancels. OnDecline closes the question
    /// later.
    /// </summary>
    public void OpenConfirmContract(Contract contract) => _question.Ask(new SimplePopupData
    {
        UserName = contract.UserData.UserName,
        HeaderTranslationTag = "Header_ConfirmContract",
        DescriptionTranslationTag = "Description_ConfirmContract",
        DescriptionParameters =
        [
            CurrencyHelper.GetAmountFormated(contract.Amount),
            contract.Item.TranslatedName,
            CurrencyHelper.GetAmountFormated(contract.Total),
        ],
        AcceptTranslationTag = "Button_ConfirmContractAccept",
        DeclineTranslationTag = "Button_ConfirmContragDecline",
        AcceptAction = () => ConfirmContract(contract, accept: true),
        DeclineAction = () => ConfirmContract(contract, accept: false),
    });

    /// <summary>
    /// Logs the price of one unit, not the total, and writes the item id in the invariant culture
    /// so that it reads the same on every device.
    /// </summary>
    private static void LogContract(Contract contract, LogTarget target) => GameManager.GameStats.LoggingHandler.Log(
        1, contract.Price, contract.Currency, LogAction.Contract, target, contract.ItemId.ToString(CultureInfo.InvariantCulture));

    private void ConfirmContract(Contract contract, bool accept)
    {
        // Only accepting can be obstructed, and the first obstacle found is the one shown.
        // Accepting 50 units with room for 40 is refused without a call, exactly 40 would pass,
        // and declining the 50 is sent regardless.
        var obstacle = !accept ? null
            : contract.Item.Held.Level < 1 ? "product_not_unlocked"
            : contract.Amount > contract.Item.FreeRoom ? "storage_capacity_exeeded"
            : null;
        if (obstacle is not null)
        {
            _question.Refuse(obstacle, mayAcceptAgain: false);
            return;
        }

        _question.Hold();
        Contracts.ConfirmContract(contract, accept);
    }

    private void Finish(Contract contract, LogTarget target)
    {
        LogContract(contract, target);
        _question.Close();
    }
}

/// <summary>The contract office in the town.</summary>
public sealed class ContractDoor() : CityDoor<UIContract>(new(FeatureType.Contracts, "Contract", 3250, 3400))
{
    public override void Open(CityButtonData building) => ContractManager.OpenContractUi(UIContract.SentTab);
}
