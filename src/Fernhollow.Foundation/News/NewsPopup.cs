using Fernhollow.Foundation.Ui.Popups.Library;

namespace Fernhollow.Foundation.News;

/// <summary>One entry of the news, ready to be shown.</summary>
public sealed record NewsPopupData : BasePopupData
{
    public Sprite? Sprite { get; init; }

    public string? Url { get; init; }

    /// <summary>The caption of the link button.</summary>
    public string? UrlIdentifier { get; init; }

    public Action<NewsPopupData>? DelegateOpenNewsUrl { get; init; }

    public bool HasLink => !string.IsNullOrEmpty(Url);
}

/// <summary>The library's own pop-up for one entry, for a game without a news screen.</summary>
public sealed class NewsPopup : BasePopup<NewsPopupData>
{
    private const float TallestDescription = 1050;

    private readonly Image _image;
    private readonly Button _urlButton;
    private readonly TextNode _urlButtonText;

    public NewsPopup(PopupView view, Image image, Button urlButton, TextNode urlButtonText) : base(view)
    {
        (_image, _urlButton, _urlButtonText) = (image, urlButton, urlButtonText);
        view.TxtDescription?.MaxHeight = TallestDescription;
        urlButton.Clicked.Add(() => Data?.DelegateOpenNewsUrl?.Invoke(Data));
    }

    protected override void Refresh()
    {
        View.TxtHeader?.Text = Data?.Header ?? "";
        View.TxtDescription?.Text = Data?.Description ?? "";
        _image.Sprite = Data?.Sprite;
        _urlButton.Active = Data is { HasLink: true };
        _urlButtonText.Text = Data?.UrlIdentifier ?? "";
    }
}
