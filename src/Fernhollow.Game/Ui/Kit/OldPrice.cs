namespace Fernhollow.Game.Ui.Kit;

/// <summary>A crossed-out amount beside a better one. It is hidden while it has no text.</summary>
public sealed class OldPrice : Label
{
    private const float Stroke = 4, Slant = 12;

    public OldPrice() : base(TextStyle.Body)
    {
        Wrap = false;
        Active = false;
        Bold = true;
        var line = Add(new ColorFill(Palette.Lacking) { AnchorMin = Anchor.Left, AnchorMax = Anchor.Right, Rotation = Slant });
        line.SetOffsets(new Vector2(-Gap.Tiny, -Stroke / 2), new Vector2(Gap.Tiny, Stroke / 2));
    }

    public void Show(string? amount)
    {
        Text = amount ?? "";
        Active = amount is not null;
    }
}
