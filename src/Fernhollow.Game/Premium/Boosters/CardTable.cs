namespace Fernhollow.Game.Premium.Boosters;

/// <summary>Where a booster's cards appear, large and in the middle, and then settle in rows of three.</summary>
internal sealed class CardTable : ScrollArea
{
    private const int Columns = 3;
    private const float ShowScale = 2, MoveSeconds = 0.5f, Pitch = BoosterCard.CardHeight + Gap.Large;

    private readonly List<BoosterCard> _cards = [];
    private float _margin;

    public CardTable() : base(content: new Node("Cards"))
    {
    }

    public IReadOnlyList<BoosterCard> Cards => _cards;

    /// <summary>Replaces the cards with hidden ones.</summary>
    public void SpawnCards(IEnumerable<CardInfo> cards)
    {
        Content.DestroyChildren();
        _cards.Clear();
        _cards.AddRange(cards.Select(card => Content.Add(new BoosterCard(card).Hidden().At(Anchor.Top, Anchor.Center))));
        var rowsHeight = (_cards.Count + Columns - 1) / Columns * Pitch;
        (_margin, Content.Height) = (Math.Max(0, Height - rowsHeight) / 2, Math.Max(Height, rowsHeight));
        RebuildLayout();
        ScrollToStart();
    }

    public Wait Present(BoosterCard card, float speed)
    {
        ScrollTo((Pitch / 2) - CellOf(card).Y - Height);
        (card.Position, card.Scale) = (new Vector2(0, -Offset - (Height / 2)), new Vector2(ShowScale));
        card.SetAnimationSpeed(speed);
        return card.StartAnimation();
    }

    public Wait MoveToTarget(BoosterCard card)
    {
        card.ScaleTo(1, MoveSeconds);
        return card.MoveTo(CellOf(card), MoveSeconds).Done;
    }

    public void PlaceAtOnce(BoosterCard card, float speed)
    {
        card.StopTweens();
        (card.Position, card.Scale) = (CellOf(card), Vector2.One);
        card.SetAnimationSpeed(speed);
        card.StartAnimation();
    }

    private Vector2 CellOf(BoosterCard card)
    {
        var (row, column) = Math.DivRem(_cards.IndexOf(card), Columns);
        return new Vector2((column - 1) * (BoosterCard.CardWidth + Gap.Medium), -_margin - ((row + 0.5f) * Pitch));
    }
}
