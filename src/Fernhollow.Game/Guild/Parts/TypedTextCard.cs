namespace Fernhollow.Game.Guild.Parts;

/// <summary>A card with a text that a player wrote, which scrolls if it is long.</summary>
public sealed class TypedTextCard : ListRow
{
    private readonly Label _text = new Label(TextStyle.Small).Literal().Left();
    private readonly ScrollArea _scroll = new();

    public TypedTextCard(float height) => Add(_scroll.With(_text.Wide(0).Stretch()).Wide(0).High(height).Grow());

    public string Text
    {
        get => _text.Text;
        set
        {
            if (value != _text.Text)
            {
                _text.Text = value;
                _scroll.ScrollToStart();
            }
        }
    }
}
