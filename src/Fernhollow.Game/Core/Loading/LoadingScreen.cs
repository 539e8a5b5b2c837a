namespace Fernhollow.Game.Core.Loading;

/// <summary>The view of the <see cref="LoadingManager"/>.</summary>
// TODO(core): dress with the kit.
public sealed class LoadingScreen : Node
{
    private readonly TextNode _percentage = new();
    private readonly TextNode _supportLine = new();

    public LoadingScreen()
    {
        HitTarget = true;
        this.Fill().With([new ColorFill(Color.White).Fill(), new Column { _percentage, _supportLine }]);
    }

    public void ShowProgress(float fraction) => _percentage.Text = $"{(int)(fraction * 100)} %";

    public void ShowTexts() { }

    public void ShowSupportLine(string text) => _supportLine.Text = text;

    public void FadeIn() => Active = true;

    public void FadeOut() { }
}
