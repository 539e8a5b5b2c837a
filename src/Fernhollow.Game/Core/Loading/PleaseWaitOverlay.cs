namespace Fernhollow.Game.Core.Loading;

/// <summary>The view of the <see cref="FernLoadingService"/>.</summary>
// TODO(core): dress with the kit.
public sealed class PleaseWaitOverlay : Node
{
    private readonly TextNode _text = new();

    public PleaseWaitOverlay() => this.Fill().Hidden().With(_text).HitTarget = true;

    public string Text { get => _text.Text; set => _text.Text = value; }
}
