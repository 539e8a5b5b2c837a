/*
 * Draws one booster card and plays its clips for appearing, for being turned by the player, and
 * for fading out. The owner starts it with StartAnimation and sets AnimationReady; from then on a
 * click, or a sweep through CheckForTurn, can turn it a single time. Both go through TryTurn,
 * which guards that rule. The clips move the card by way of Pose, which decides which side shows,
 * and the grade picks face, glow and sparkle.
 */
using Fernhollow.Game.Park;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>A card that comes out of the chest face down and turns over. The rare ones sparkle.</summary>
public sealed class BoosterCard : Button
{
    public const float CardWidth = 300, CardHeight = 350;

    private const string AppearClip = "Booster_FadeIn_new", ClickClip = "Booster_Click", FadeOutClip = "Booster_FadeOut";
    private const float LegendaryScale = 0.85f, GlowAlpha = 0.55f;

    /// <summary>Room for two small lines, which the name of a decoration may need.</summary>
    private const float HeaderHeight = 88;

    private readonly Node _body = new Node("Body").Fill();
    private readonly Image _back = new Image(CardLook.Back).Fill();
    private readonly Image _front = new Image().Fill();
    private readonly Sunbeams _beams = new Sunbeams(Gap.Huge).Hidden();
    private readonly Particles _sparkles = new Particles(Sparkles.Glitter).Fill();
    private readonly ClipPlayer _clips;
    private readonly UpgradeCardType _grade;

    public BoosterCard(CardInfo card)
    {
        Card = card;
        // A rarity that is no known grade counts as Common, since CardLook.Face throws for
        // undefined grades.
        _grade = Enum.IsDefined((UpgradeCardType)card.CardRarity) ? (UpgradeCardType)card.CardRarity : UpgradeCardType.Common;
        // The appear clip grows the card back side up and then flips it to its front between 0.4
        // and 0.8 of its run. The click clip spins it by two half turns, from front to front.
        _clips = new ClipPlayer(
            new Clip(AppearClip, 1.4f, t => Pose(Ease.OutBack(Ease.Between(t, 0, 0.35f)), 1 - Ease.Between(t, 0.4f, 0.8f))),
            new Clip(ClickClip, 0.6f, t => Pose(1, 2 * t)),
            new Clip(FadeOutClip, 0.3f, t => Alpha = 1 - t));
        // The glow shares _body with both sides, so that Pose narrows them together. Beams and
        // sparkles stay outside and keep their width.
        var glow = new Image(Plate.Of(new PlateLook(CardLook.Glow(_grade), 44) { EdgeWidth = 0 })) { Alpha = GlowAlpha }.Fill(-Gap.Tiny);
        this.Sized(CardWidth, CardHeight).With(_beams, _body.With(glow, _back, _front), _sparkles, _clips);
        Dress(card);
    }

    /// <summary>Tells whether the click turned the card.</summary>
    public event Action<bool>? EventCardClicked;

    public CardInfo Card { get; }
    /// <summary>
    /// Until the owner sets this, TryTurn refuses, and a click reports false.
    /// </summary>
    public bool AnimationReady { get; set; }
    /// <summary>
    /// Once true it stays true, so a card is turned no more than once.
    /// </summary>
    public bool IsTurned { get; private set; }

    private static FernConfigData Config => ConfigManager.Config;

    public void SetAnimationSpeed(float speed) => _clips.Speed = speed;

    public Wait StartAnimation()
    {
        Active = true;
        Sparkle();
        return _clips.Play(AppearClip);
    }

    /// <summary>Turns the card once a sweep from the left has reached it.</summary>
    public bool CheckForTurn(float xPosition)
    {
        // The order matters, as TryTurn changes the card and may run only once the sweep has
        // arrived. For a card at 400, a sweep at 399 does nothing and one at 400 turns it. A card
        // turned earlier gives false, so a caller counting the turns counts it once.
        if (xPosition < WorldPosition.X || !TryTurn())
        {
            return false;
        }

        Sparkle();
        if (_grade is UpgradeCardType.Gold)
        {
            // The click clip takes 0.6 at the speed that TryTurn sets, so the text follows after
            // the turn.
            After(1, () => FlyingTextService.Instance.SpawnFlyingTextCongratulations("LEGENDARY", LegendaryScale));
        }

        return true;
    }

    public void EndAnimation()
    {
        _clips.Play(FadeOutClip);
        // Sparkles and beams go at once, while the card itself fades through its Alpha.
        _sparkles.Stop(clear: true);
        _beams.Active = false;
    }

    protected override void OnClicked()
    {
        // The event is raised for each click, even one that turns nothing, so listeners must look
        // at its value. A card that is already turned sparkles again.
        var turnedNow = TryTurn();
        EventCardClicked?.Invoke(turnedNow);
        if (IsTurned)
        {
            Sparkle();
        }
    }

    /// <summary>
    /// The "is var" in the decoration case always matches; it is there to give the looked-up
    /// decoration a name for the result. Singing dwarfs have no case of their own and take the last
    /// one, as would any new category.
    /// </summary>
    private static (string HeaderKey, RewardType Kind, Sprite? Picture) Describe(CardInfo card) => card.CardCategory switch
    {
        BoosterCardCategory.Research => ("upgradecard_cards", RewardType.Product, Config.Products[card.ProductId].ProductIcon),
        BoosterCardCategory.Decoration when Config.OrderedDecorations[ParkDecorationType.decoration][card.ProductId] is var decoration =>
            ($"Decoration_{decoration.Name}", RewardType.DecorationPart, decoration.DecorationIcon),
        BoosterCardCategory.Currency => ($"currencyname_{card.ProductId}", RewardType.Currency, SpriteService.IconOf(card.ProductId)),
        BoosterCardCategory.Avatar => ($"avatarname_{card.ProductId}", RewardType.Avatar, null),
        BoosterCardCategory.Bee => ("BoosterCard_Bee", RewardType.Bee, null),
        BoosterCardCategory.Snail => ("BoosterCard_Snail", RewardType.Snail, null),
        _ => ("BoosterCard_SingingDwarf", RewardType.Dwarf, null),
    };

    /// <summary>
    /// Needs _grade to be set already, as it chooses the face from it.
    /// </summary>
    private void Dress(CardInfo card)
    {
        var (headerKey, kind, sprite) = Describe(card);
        var picture = new RewardPicture().Sized(170).At(Anchor.Center, y: 2);
        picture.Show(kind, card.ProductId, sprite);
        _front.Sprite = CardLook.Face(_grade);
        _front.With(
            picture,
            new Label(TextStyle.Caption, headerKey).Sized(CardWidth - Gap.Medium, HeaderHeight).At(Anchor.Top),
            new Label(TextStyle.Number) { Text = CurrencyHelper.GetAmountFormated(card.Amount) }.OneLine().At(Anchor.Bottom, y: Gap.Tiny));

        if (card.CardCategory is BoosterCardCategory.Research or BoosterCardCategory.Decoration)
        {
            var mark = card.CardCategory is BoosterCardCategory.Research ? KitArt.Sprout : ParkArt.Store;
            _front.Add(new Icon(IconSize.Tiny, mark).At(Anchor.BottomLeft, Gap.Medium, Gap.Small));
        }
    }

    private bool TryTurn()
    {
        if (IsTurned || !AnimationReady)
        {
            return false;
        }

        IsTurned = true;
        // The table may have sped up the appearing; the turn goes at normal speed regardless.
        _clips.Speed = 1;
        _clips.Play(ClickClip);
        return true;
    }

    private void Sparkle()
    {
        _beams.Active = _grade is UpgradeCardType.Gold;
        // Relies on the grades being numbered in rising order. Silver and above get sparkles, and
        // Gold alone gets the beams.
        if (_grade >= UpgradeCardType.Silver)
        {
            _sparkles.Play();
        }
    }

    /// <summary>
    /// Imitates a turn in depth by squeezing the width. At 0 half turns the cosine is 1 and the
    /// front is at full width; at 0.5 the width is about 0, which hides the swap of sides; at 1 the
    /// cosine is -1 and the back is at full width.
    /// </summary>
    private void Pose(float scale, float halfTurns)
    {
        var facing = MathF.Cos(halfTurns * MathF.PI);
        _body.Scale = scale * new Vector2(MathF.Abs(facing), 1);
        _front.Active = facing > 0;
        _back.Active = facing <= 0;
    }
}
