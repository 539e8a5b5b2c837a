/*
 * Gives each rating from 1 to 5 its own clip and number of sparkle bursts, and resets the star
 * before playing them.
 */
namespace Fernhollow.Game.Ui.Widgets;

/// <summary>One star of a rating. The higher the rating, the more it jumps and sparkles.</summary>
public sealed class RatingStar : PlainButton
{
    private const int Ratings = 5;

    private readonly Icon _star = new(IconSize.Medium);
    private readonly Particles[] _sparkles =
        [.. Enumerable.Range(0, Ratings).Select(_ => new Particles(Sparkles.Burst with { Burst = 2 }))];
    private readonly ClipPlayer _clips;

    public RatingStar()
    {
        // The rating multiplies both motions: the factors are 0.08 and 5 for rating 1, 0.4 and 25
        // for rating 5.
        _clips = new ClipPlayer(Enumerable.Range(1, Ratings).Select(rating => new Clip($"StarAnimation_{rating}", 0.5f, t =>
            (_star.Scale, _star.Rotation) = (new Vector2(1 + 0.08f * rating * Ease.Hump(t)), 5 * rating * Ease.Wobble(t)))));
        this.With([_star, .. _sparkles, _clips]);
        DisableStar();
    }

    /// <param name="amount">The chosen rating, counted from 0.</param>
    public void EnableStar(int amount)
    {
        DisableStar();
        _star.Sprite = Art.Get("MainElementsAtlas/rarity_gold");
        // Amount 2 plays StarAnimation_3 and three bursts; above 4 the slice below would throw.
        _clips.Play($"StarAnimation_{amount + 1}");
        Array.ForEach(_sparkles[..(amount + 1)], sparkles => sparkles.Play());
    }

    public void DisableStar()
    {
        _star.Sprite = Art.Get("MainElementsAtlas/rarity_gold_hg");
        // Without this, an earlier jump could leave the star scaled or turned.
        _clips.Sample("StarAnimation_1", 0);
        Array.ForEach(_sparkles, sparkles => sparkles.Stop());
    }

    public void SetButton(Action action) => Clicked.Add(action);
}
