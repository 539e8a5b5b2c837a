namespace Fernhollow.Game.Core.Screens;

/// <summary>The pictures of a <see cref="Notice"/>, each a file of the atlas "Notices".</summary>
public enum NoticePicture { Wilted, Asleep, Building, Blooming }

/// <summary>The view that the system screens share: a picture, a message and a few buttons.</summary>
public sealed class Notice : Dialog
{
    private readonly Icon _picture = new(IconSize.Huge);
    private readonly Label _text = new(TextStyle.Body);
    private readonly ButtonRow _buttons = new() { Active = false };

    public Notice()
    {
        Add(new Split { new Spotlight { _picture }, new Section { _text } });
        Add(_buttons);
        Closable = false;
    }

    public bool Closable { set => CloseButton.Active = value; }

    public Notice WithButtons(params Button[] buttons)
    {
        _buttons.With(buttons).Active = true;
        return this;
    }

    public void Show(NoticePicture picture, string header, string text)
    {
        _picture.Sprite = Art.Get($"Notices/{picture.ToString().ToLowerInvariant()}");
        Ribbon = picture switch { NoticePicture.Wilted => Palette.Red, NoticePicture.Building => Palette.Orange, _ => Palette.Green };
        (Title.Text, _text.Text) = (header, text);
    }

    public void ShowOnly(params Button[] shown)
    {
        foreach (var button in _buttons)
        {
            button.Active = shown.Contains(button);
        }
    }
}
