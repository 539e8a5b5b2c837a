using Fernhollow.Game.Garden.Picker;

namespace Fernhollow.Game.Ui.Rewards;

public sealed partial class RewardEntry
{
    public const float UsualSide = 270;

    /// <summary>Smaller tiles leave what is unlocked to their picture and bubble.</summary>
    private const float LeastNamedSide = 210;

    private const float FootHeight = 68, NameLineHeight = 46, NameInset = 4;

    /// <summary>The width of a rare plant's golden frame, which a name must clear.</summary>
    private const float FrameWidth = 14;

    private readonly Node _face = new Node("Face").Fill();
    private readonly Image _plate = new Image(Plate.Card).Fill();
    private readonly RewardPicture _picture = new();
    private readonly Button_PremiumPlant _premiumPlant = new Button_PremiumPlant().Sized(UsualSide).Hidden();
    private readonly Label _amount = new Label(TextStyle.Strong).OneLine(), _name = new(TextStyle.Small with { Size = TextStyle.SmallestSize });
    private readonly Label _news = new Label(TextStyle.Caption with { Size = TextStyle.SmallestSize }).OneLine();
    private readonly Panel _ribbon = new(Plate.Chip(Palette.Green)) { Padding = new Insets(Gap.Medium, 0), Active = false };
    private readonly Particles _sparkles = new Particles(Sparkles.Glitter).Fill(Gap.Medium);

    public RewardEntry(float side = UsualSide)
    {
        _ribbon.Add(_news);
        Add(_face.With(_plate, _picture, _premiumPlant, _sparkles, _amount, _name, _ribbon.At(Anchor.Top, Anchor.Center)));
        AlongTheFoot(_amount, Gap.Tiny, FootHeight);
        SetSize(side);
    }

    public void SetSize(float size)
    {
        this.Sized(size);

        // Scaled as a whole, since its frame and badge would crowd the plant out of a small tile.
        _premiumPlant.Scale = new Vector2(size / UsualSide);
    }

    protected override void OnStateChanged() => _picture.ScaleTo(State == ControlState.Hovered ? 1.08f : 1, 0.1f);

    private static void AlongTheFoot(Node node, float inset, float height, float lift = Gap.Tiny)
    {
        (node.AnchorMin, node.AnchorMax) = (Anchor.BottomLeft, Anchor.BottomRight);
        node.SetOffsets(new Vector2(inset, lift), new Vector2(-inset, lift + height));
    }

    /// <summary>Writes the name of what is unlocked at the foot, on two lines if need be. The ribbon hangs over the upper edge.</summary>
    private void Arrange(string name, bool isFramed)
    {
        _name.Text = Width >= LeastNamedSide ? name : "";
        var lines = _name.PreferredSize.X > Width - 2 * NameInset ? 2 : 1;
        var foot = _name.Text == "" ? FootHeight : lines * NameLineHeight;
        AlongTheFoot(_name, NameInset, foot, isFramed ? FrameWidth : Gap.Tiny);
        _picture.Fill(new Insets(Gap.Small, _ribbon.Active ? Gap.Small + Gap.Tiny : Gap.Small, Gap.Small, foot + Gap.Tiny));
    }
}
