namespace Fernhollow.Game.Core.Screens;

/// <summary>The pictures of a <see cref="Notice"/>.</summary>
public enum NoticePicture { Wilted, Asleep, Building, Blooming }

/// <summary>The view that the system screens share: a picture, a message and a few buttons.</summary>
// TODO(core): dress with the kit.
public sealed class Notice : Column
{
    private readonly TextNode _header = new();
    private readonly TextNode _text = new();
    private readonly Row _buttons = new();

    public Notice() => this.Wide(1000).With([new ColorFill(Color.White).Fill(), _header, _text, _buttons]);

    public bool Closable { get; set; }

    public static Button Button(string key, string style) => new Button().With(new TextNode(key.Translate()));

    public Notice WithButtons(params Button[] buttons)
    {
        _buttons.With(buttons);
        return this;
    }

    public void Show(NoticePicture picture, string header, string text) => (_header.Text, _text.Text) = (header, text);

    public void ShowOnly(params Button[] shown)
    {
        foreach (var button in _buttons)
        {
            button.Active = shown.Contains(button);
        }
    }
}
