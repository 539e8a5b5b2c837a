using Fernhollow.Foundation.Localization;
using Fernhollow.Foundation.Ui.Popups.Library;

namespace Fernhollow.Foundation.Adverts;

/// <summary>Asks the player to allow adverts.</summary>
public sealed class VideoAdConsentPopup : BasePopup<VideoAdConsentPopupData>
{
    private readonly TextNode _acceptText;

    public VideoAdConsentPopup(PopupView view, Button btnAccept, TextNode txtBtn) : base(view)
    {
        _acceptText = txtBtn;
        btnAccept.Clicked.Add(Accept);
        EventOnClickedClose += _ => Data?.OnClickDecline();
    }

    protected override void Refresh() => _acceptText.Text = Data?.ButtonText ?? "";

    private void Accept()
    {
        // The button is still there while the pop-up fades, after either answer.
        if (!IsClosing)
        {
            Data?.OnClickAccept();
            Close();
        }
    }
}

/// <summary>What the <see cref="VideoAdConsentPopup"/> is opened with.</summary>
public sealed record VideoAdConsentPopupData(string ButtonText, Action OnClickAccept, Action OnClickDecline) : BasePopupData;

/// <summary>The text keys of the pop-up's header, button and description.</summary>
public sealed record LanguageEntry(string Notification, string Activate, string Hint);

/// <summary>The pop-up's texts by language; the game is offered in these languages only.</summary>
public sealed class LanguageEntryLanguageAsset(
    LanguageEntry @default, params IReadOnlyList<LanguageAsset<LanguageEntry>.Override> overrides)
    : LanguageAsset<LanguageEntry>(@default, overrides);
