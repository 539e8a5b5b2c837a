namespace Fernhollow.Game.Park.Contests;

/// <summary>An upright bar that fills towards its top prize, with the lesser ones at their heights on alternate sides.</summary>
public sealed class PrizeLadder : Node
{
    private const float Breadth = 900, TrackWidth = 72, Rim = 8, Foot = 50, Head = 250, Reach = 70, LeastShown = 0.05f;

    private readonly Image _fill = new(Plate.Chip(Palette.Gold, edgeWidth: 0));
    private readonly Node _rungs = new();
    private readonly Image _track = new(Plate.Track);
    private float _trackHeight;

    public PrizeLadder(float height) => this.Sized(Breadth, height).With(
        new Image(Plate.Well).Fill(),
        _track.At(Anchor.Bottom, y: Foot),
        _fill.At(Anchor.Bottom, y: Foot + Rim),
        _rungs.Fill());

    /// <summary>Takes the rungs away and fills the bar to a share of its height.</summary>
    /// <param name="share">How much is filled.</param>
    /// <param name="hasTopPrize">Whether a prize will stand on the bar's upper end.</param>
    public void Reset(float share, bool hasTopPrize)
    {
        _trackHeight = Height - Foot - (hasTopPrize ? Head : Foot);
        _track.Sized(TrackWidth, _trackHeight);
        _rungs.DestroyChildren();
        _fill.Active = share > 0;
        _fill.Sized(TrackWidth - (2 * Rim), Math.Clamp(share, LeastShown, 1) * (_trackHeight - (2 * Rim)));
    }

    /// <summary>Puts a mark on the bar, its prize on one side and what it takes on the other.</summary>
    public void AddRung(float share, Node mark, Node prize, Node need)
    {
        var y = Foot + (share * _trackHeight);
        var isTop = share >= 1;
        var isRight = _rungs.Children.Count % 2 == 0;
        _rungs.Add(new Node
        {
            mark.At(Anchor.Bottom, Anchor.Center, y: y),
            isTop ? prize.At(Anchor.Bottom, y: y + Reach - Gap.Small) : Beside(prize, isRight),
            Beside(need, !isRight),
        }.Fill());

        Node Beside(Node node, bool right) => node.At(Anchor.Bottom, right ? Anchor.Left : Anchor.Right, right ? Reach : -Reach, y);
    }
}
