/*
 * Sizes, places and moves the cards of an opened booster. SpawnCards must come first, since it
 * sets the scale and margin from which Pitch and CellOf work out each place. After that a card is
 * either shown large with Present and sent off with MoveToTarget, or put straight into its cell
 * with PlaceAtOnce.
 */
namespace Fernhollow.Game.Premium.Boosters;

/// <summary>Where a booster's cards appear, large and in the middle, and then settle in rows of three.</summary>
internal sealed class CardTable : ScrollArea
{
    private const int Columns = 3;
    private const float LeastShowScale = 2, ShowGrowth = 1.5f, MoveSeconds = 0.5f;

    // More rows than these scroll, rather than shrink the cards.
    private const int RowsInView = 3;

    private readonly List<BoosterCard> _cards = [];
    private float _margin, _scale = 1;

    public CardTable() : base(content: new Node("Cards"))
    {
    }

    public IReadOnlyList<BoosterCard> Cards => _cards;

    private float Pitch => (_scale * BoosterCard.CardHeight) + Gap.Large;

    /// <summary>Replaces the cards with hidden ones.</summary>
    public void SpawnCards(IEnumerable<CardInfo> cards)
    {
        Content.DestroyChildren();
        _cards.Clear();
        _cards.AddRange(cards.Select(card => Content.Add(new BoosterCard(card).Hidden().At(Anchor.Top, Anchor.Center))));
        var rows = (_cards.Count + Columns - 1) / Columns;
        // Takes the smaller of the scales that fit the width and the height. Seven cards make
        // three rows, which fit the view; ten make four, are sized as for three, and scroll. The
        // lower limit of 1 avoids dividing by zero when there are no cards.
        _scale = Math.Min(
            (((Width - Gap.Large) / Columns) - Gap.Medium) / BoosterCard.CardWidth,
            ((Height / Math.Clamp(rows, 1, RowsInView)) - Gap.Large) / BoosterCard.CardHeight);
        var rowsHeight = rows * Pitch;
        _margin = Math.Max(0, Height - rowsHeight) / 2;
        Content.Height = Math.Max(Height, rowsHeight);
        RebuildLayout();
        ScrollToStart();
    }

    public Wait Present(BoosterCard card, float speed)
    {
        // Brings the lower edge of the card's row to the bottom of the view. With a height of 900,
        // a pitch of 300 and no margin, the fourth row has Y -1050, which gives 150 + 1050 - 900 =
        // 300.
        ScrollTo((Pitch / 2) - CellOf(card).Y - Height);
        card.Position = new Vector2(0, -Offset - (Height / 2));
        card.Scale = new Vector2(Math.Max(LeastShowScale, ShowGrowth * _scale));
        card.SetAnimationSpeed(speed);
        return card.StartAnimation();
    }

    public Wait MoveToTarget(BoosterCard card)
    {
        card.ScaleTo(_scale, MoveSeconds);
        return card.MoveTo(CellOf(card), MoveSeconds).Done;
    }

    public void PlaceAtOnce(BoosterCard card, float speed)
    {
        // A move still running would otherwise go on pulling the card away from its cell.
        card.StopTweens();
        (card.Position, card.Scale) = (CellOf(card), new Vector2(_scale));
        card.SetAnimationSpeed(speed);
        card.StartAnimation();
    }

    private Vector2 CellOf(BoosterCard card)
    {
        // Centres a row that is not full: of five cards the second row holds two, so middle is 0.5
        // and they stand half a step left and right. The card must be one of this table's.
        var (row, column) = Math.DivRem(_cards.IndexOf(card), Columns);
        var middle = (Math.Min(Columns, _cards.Count - (row * Columns)) - 1) / 2f;
        return new Vector2((column - middle) * ((_scale * BoosterCard.CardWidth) + Gap.Medium), -_margin - ((row + 0.5f) * Pitch));
    }
}
