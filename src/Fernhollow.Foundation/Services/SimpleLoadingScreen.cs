using Fernhollow.Foundation.Localization;

namespace Fernhollow.Foundation.Services;

/// <summary>Makes its node a loading screen, out of two texts and an image that fills up.</summary>
public sealed class SimpleLoadingScreen(TextNode txtMessage, Image imgProgress, TextNode txtLoading) : Component, ILoadingScreen
{
    public string Message { set => txtMessage.Text = value; }

    public float Progress { set => imgProgress.FillAmount = value; }

    public string LoadingScreenTip { get; set; } = "";

    public void Show() => Node.Active = true;

    public void Hide() => Node.Active = false;

    public void InitLoca() => txtLoading.Text = "txt_loading".Translate();
}
