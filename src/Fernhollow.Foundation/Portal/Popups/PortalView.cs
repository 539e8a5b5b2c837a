using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Portal.Popups;

/// <summary>Makes a panel of a game's screen tell whether the game is linked with a portal account, and lead to the log-in.</summary>
public sealed class PortalView(TextNode title, TextNode description, Button button, TextNode buttonText) : Component
{
    public void Setup(PortalViewData data)
    {
        (title.Text, description.Text, buttonText.Text) = (data.Title, data.Description, data.ButtonText);
        button.Clicked.Set(data.OnClick);
    }

    protected override void OnCreate() => ServiceManager.GetService<PortalService>().PortalViewRefresh(this);
}

/// <summary>What a <see cref="PortalView"/> shows.</summary>
public sealed record PortalViewData(string Title, string Description, string ButtonText, Action OnClick);
