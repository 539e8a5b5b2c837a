using Fernhollow.Game.Garden.Picker;

namespace Fernhollow.Game.Ui.Rewards;

public sealed partial class RewardEntry
{
    public const float UsualSide = 270;

    /// <summary>Smaller tiles leave what is unlocked to their picture and bubble.</summary>
    private const float LeastNamedSide = 220;

    private const float FootHeight = 68, NamedFootHeight = 100, RibbonHeight = 56;

    private readonly Node _face = new Node("Face").Fill();
    private readonly Image _plate = new Image(Plate.Card).Fill();
    private readonly RewardPicture _picture = new();
    private readonly Button_PremiumPlant _premiumPlant = new Button_PremiumPlant().Sized(UsualSide).Hidden();
    private readonly Label _amount = new Label(TextStyle.Strong).OneLine(), _name = new(TextStyle.Small with { Size = 38 });
    private readonly Panel _ribbon = new(Plate.Chip(Palette.Green)) { Padding = new Insets(Gap.Tiny, Gap.Tiny), Active = false };
    private readonly Particles _sparkles = new Particles(Sparkles.Glitter).Fill(Gap.Medium);

    public RewardEntry(float side = UsualSide)
    {
        _ribbon.Add(new Label(TextStyle.Caption, "levelup_unlocked").OneLine());
        Add(_face.With(_plate, _picture, _premiumPlant, _sparkles, _amount, _name, _ribbon));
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

    private static void AlongTheFoot(Node node, float inset, float height)
    {
        (node.AnchorMin, node.AnchorMax) = (Anchor.BottomLeft, Anchor.BottomRight);
        node.SetOffsets(new Vector2(inset, Gap.Tiny), new Vector2(-inset, Gap.Tiny + height));
    }

    /// <summary>The ribbon makes room at the foot for the name of what is unlocked, which may take two lines.</summary>
    private void Arrange(string name)
    {
        _name.Text = Width >= LeastNamedSide ? name : "";
        var named = _name.Text != "";
        var foot = !named ? FootHeight : _name.PreferredSize.X > Width ? NamedFootHeight : NamedFootHeight / 2;
        AlongTheFoot(_name, 0, foot);
        _picture.Fill(new Insets(Gap.Small, named ? RibbonHeight - Gap.Small : Gap.Small, Gap.Small, foot + Gap.Tiny));

        AlongTheFoot(_ribbon, 0, FootHeight);
        if (named)
        {
            (_ribbon.AnchorMin, _ribbon.AnchorMax) = (Anchor.TopLeft, Anchor.TopRight);
            _ribbon.SetOffsets(new Vector2(0, -RibbonHeight), default);
        }
    }
}
