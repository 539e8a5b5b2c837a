/*
 * Builds what is seen of a customer: the character, the bubble with the wishes, the ready mark,
 * the particles and the two fade clips. The constructor calls Build once CustomerData and
 * _character are set, as both are read here. The figure starts invisible, with its bubble scaled
 * to nothing; FadeAtMarker later plays the clips and Arrive opens the bubble.
 */
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers.Figures;

public sealed partial class CustomerMono
{
    public const string Rig = "Customer";

    private const string FadeInClip = "Customer_FadeIn", FadeOutClip = "Customer_FadeOut";
    private const float FigureWidth = 160, FigureHeight = 250, FadeSeconds = 0.4f, BubbleScale = 0.56f;

    private readonly Figure _character;
    private readonly ClipPlayer _animation = new();
    private readonly SpeechBubble _bubble = new(Anchor.Left) { Padding = Gap.Medium - Gap.Tiny, Spacing = 0, Scale = Vector2.Zero };
    private readonly Icon _readyMark = new Icon(IconSize.Tiny, KitArt.Done).IgnoreLayout()
        .At(Anchor.TopRight, Anchor.Center, -Gap.Small, -Gap.Tiny);

    /// <summary>
    /// Glitters without end once played. Build adds it only for premium customers and the visitor
    /// with an offer, and Dismiss switches it off.
    /// </summary>
    private readonly Particles _glow =
        new(Sparkles.Glitter with { Duration = float.PositiveInfinity, PerSecond = 9, Scale = (0.25f, 0.5f) });

    private readonly Particles _hearts = new(new ParticleEffect(CustomerArt.Heart)
    {
        Burst = 4,
        PerSecond = 4,
        Direction = (60, 120),
        Speed = (50, 110),
        Life = (0.9f, 1.4f),
        LeftBehind = true,
    });

    private void Build()
    {
        // Null for the visitor with an offer, who has no order; the bubble then shows a gift.
        var wishes = (CustomerData as CustomerDataDefault)?.Customer.Wishes.Select(wish => NeededData.Of(wish).NeededSprite).ToList();
        // One picture gets a side of 120, two or more the small icon size. A null count is not
        // above 1, so the gift is large too.
        var side = wishes?.Count > 1 ? (float)IconSize.Small : 120;
        var pictures = wishes ?? [CustomerArt.Gift];
        _bubble.With([.. pictures.Select(picture => new Image(picture).Sized(side))]);
        _bubble.With(_readyMark.Hidden()).IgnoreLayout().At(new Vector2(0.92f, 0.64f), Anchor.Left).HitTarget = true;
        _animation.Add(new Clip(FadeInClip, FadeSeconds, t => Alpha = t));
        _animation.Add(new Clip(FadeOutClip, FadeSeconds, t => Alpha = 1 - t));
        // Nobody is seen or clicked before passing the fade marker.
        Alpha = 0;
        BlocksHits = false;

        if (CustomerData.CustomerType is CustomerType.Premium or CustomerType.PremiumOffer)
        {
            _glow.Add(new Sunbeams(Gap.Large));
            Add(_glow.Fill()).Play();
        }

        _hearts.IgnoreLayout().Sized(FigureWidth / 2).At(Anchor.Top);
        this.Sized(FigureWidth, FigureHeight).With(_character.Fill(), _bubble, _hearts, _animation);
    }

    /// <summary>
    /// Grows with a slight overshoot and shrinks without one.
    /// </summary>
    private void ShowBubble(bool shown) => _bubble.ScaleTo(shown ? BubbleScale : 0, 0.25f, shown ? Ease.OutBack : null);

    protected override void OnStateChanged() => this.ScaleTo(State == ControlState.Hovered ? 1.05f : 1, 0.1f);
}
