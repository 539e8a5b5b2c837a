using Fernhollow.Game.Garden.Picker;

namespace Fernhollow.Game.Ui.Rewards;

public sealed partial class RewardEntry
{
    public const float UsualSide = 270;

    private readonly Node _face = new Node("Face").Fill();
    private readonly Image _plate = new Image(Plate.Card).Fill();
    private readonly RewardPicture _picture = new();
    private readonly Button_PremiumPlant _premiumPlant = new Button_PremiumPlant().Sized(UsualSide).Hidden();
    private readonly Label _amount = new Label(TextStyle.Strong).OneLine();
    private readonly Panel _ribbon = new(Plate.Chip(Palette.Green)) { Padding = new Insets(Gap.Tiny, Gap.Tiny), Active = false };
    private readonly Particles _sparkles = new Particles(Sparkles.Glitter).Fill(Gap.Medium);

    public RewardEntry(float side = UsualSide)
    {
        const float FootHeight = 68;
        _ribbon.Add(new Label(TextStyle.Caption, "levelup_unlocked").OneLine());
        _picture.Fill(new Insets(Gap.Small, Gap.Small, Gap.Small, FootHeight + Gap.Tiny));
        Add(_face.With(_plate, _picture, _premiumPlant, _sparkles, _amount, _ribbon));
        AlongTheFoot(_amount, inset: Gap.Tiny);
        AlongTheFoot(_ribbon, inset: 0);
        SetSize(side);

        static void AlongTheFoot(Node node, float inset)
        {
            (node.AnchorMin, node.AnchorMax) = (Anchor.BottomLeft, Anchor.BottomRight);
            node.SetOffsets(new Vector2(inset, Gap.Tiny), new Vector2(-inset, Gap.Tiny + FootHeight));
        }
    }

    public void SetSize(float size)
    {
        this.Sized(size);

        // Scaled as a whole, since its frame and badge would crowd the plant out of a small tile.
        _premiumPlant.Scale = new Vector2(size / UsualSide);
    }

    protected override void OnStateChanged() => _picture.ScaleTo(State == ControlState.Hovered ? 1.08f : 1, 0.1f);
}
