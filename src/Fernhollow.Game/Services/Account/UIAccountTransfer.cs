using Fernhollow.Foundation.Portal;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Services.Deletion;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Account;

/// <summary>Moves the account between devices: one shows a code, and the other enters it with the player's name.</summary>
public sealed partial class UIAccountTransfer : Screen
{
    private DateTime _codeExpires;

    protected override bool CanClose => !string.IsNullOrEmpty(GameManager.User.UserName);

    protected override bool AllowsInputOnClose => false;

    /// <summary>The stored setting which tells that this device gave out a code for the player, who may since have moved away.</summary>
    public static string SentKey(string playerId) => "AccountTransfer_" + playerId;

    /// <summary>Whether an error means that the player has moved to another device with a code from this one.</summary>
    public static bool Explains(string? error) => error == BackendErrors.InvalidCredentials
        && Application.Settings.Has(SentKey(GameManager.User.Id))
        && !Application.Settings.Has(FernUserAccountDeletionService.AskedKey(GameManager.User.Id));

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _openSendButton.Clicked.Add(OpenSendAccountView);
        _openReceiveButton.Clicked.Add(OpenReceiveAccountView);
        _sendBackButton.Clicked.Add(OpenOverview);
        _receiveBackButton.Clicked.Add(OpenOverview);
        _transferButton.Clicked.Add(SendTransferCode);
        _nameInput.ValueChanged.Add(_ => CheckInput());
        _codeInput.ValueChanged.Add(_ => CheckInput());
        GameManager.SaveModule.OnTransferCodeReceived += OnTransferCodeReceivedSucess;
        GameManager.SaveModule.OnTransferCodeReceivedFail += OnTransferCodeReceivedFailed;
        CheckInput();
    }

    protected override void OnOpened()
    {
        OpenOverview();
        _name.Text = GameManager.User.UserName;
    }

    private void OpenOverview() => ShowOnly(_choiceContent);

    private void OpenSendAccountView()
    {
        if (FernDateTime.UtcNow >= _codeExpires)
        {
            _code.Text = NoCode;
            GameManager.SaveModule.GetTransferCode();
        }

        // With the next start the portal brings a linked garden back.
        _whatBecomes.Text = (PortalCredentials.PortalDataExistsInPlayerPrefs() ? "Transfer_GardenStays" : "Transfer_GardenLeaves").Translate();
        ShowOnly(_sendContent);
    }

    private void OpenReceiveAccountView() => ShowOnly(_receiveContent);

    private void SendTransferCode() => GameManager.SaveModule.TransferAccount(_codeInput.Text, _nameInput.Text);

    private void OnTransferCodeReceivedFailed(string error)
    {
        OpenOverview();
        Log.Warning($"No transfer code was given: {error}");
    }

    private void OnTransferCodeReceivedSucess(string code)
    {
        _codeExpires = FernDateTime.UtcNow + GetTransferCodeResponse.Lifetime;
        _code.Text = code;
        Application.Settings.Set(SentKey(GameManager.User.Id), "true");

        // The other device gets what the server has, and this one can save no more once the code is used.
        GameManager.SaveModule.SendFieldBulks();
        GameManager.SaveModule.Save();
    }

    private void CheckInput() => _transferButton.Interactable = _nameInput.Text.Length > 0 && _codeInput.Text.Length > 0;

    private void ShowOnly(Section shown)
    {
        foreach (var content in new[] { _choiceContent, _sendContent, _receiveContent })
        {
            content.Active = content == shown;
        }
    }
}
