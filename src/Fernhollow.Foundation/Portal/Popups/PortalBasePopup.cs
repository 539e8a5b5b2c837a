namespace Fernhollow.Foundation.Portal.Popups;

/// <summary>A message of the portal, with a button and perhaps a close button.</summary>
public sealed class PortalBasePopup(TextNode title, TextNode description, Button button, TextNode buttonText, Button closeButton) : Node
{
    public void Setup(PortalBasePopupData data)
    {
        (title.Text, description.Text, buttonText.Text) = (data.Title, data.Description, data.ButtonText);
        button.Clicked.Set(data.OnClick);
        closeButton.Clicked.Set(data.OnClose);
        closeButton.Active = data.OnClose is not null;
    }
}

/// <summary>What a <see cref="PortalBasePopup"/> shows and does.</summary>
public sealed record PortalBasePopupData(string Title, string Description, string ButtonText, Action OnClick, Action? OnClose);
