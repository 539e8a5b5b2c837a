using Fernhollow.Game.Quests.Pages;

namespace Fernhollow.Game.Quests.Widgets;

/// <summary>Five numbered bubbles, joined by bars, that place a quest within its line.</summary>
public sealed class ChapterStrip : Row
{
    private const int PageSize = 5;
    private const float FaintAlpha = 0.5f, RingWidth = 12;

    private readonly List<(PlainButton Button, Image Ring, Image Disc, Label Number, ProgressBar? Bar)> _slots = [];
    private int _first;

    /// <param name="side">The diameter of a bubble.</param>
    /// <param name="chosen">Gets the position of a clicked bubble; without it, the strip takes no clicks.</param>
    public ChapterStrip(float side, Action<int>? chosen = null)
    {
        StretchesAcross = true;
        BlocksHits = chosen is not null;
        for (var i = 0; i < PageSize; i++)
        {
            var slot = i;
            var ring = new Image(Plate.Chip(Palette.Gold)).Fill(-RingWidth).Hidden();
            var disc = new Image().Sized(side);
            var number = new Label(TextStyle.Caption).OneLine();
            var bar = i > 0 ? Add(new ProgressBar(Gap.Medium) { StretchesAcross = false }.AtLeast(Gap.Small).Grow()) : null;
            var button = Add(new PlainButton { ring, disc, number });
            button.Clicked.Add(() => chosen?.Invoke(_first + slot));
            _slots.Add((button, ring, disc, number, bar));
        }
    }

    /// <summary>Shows the page of five that holds a quest, with that quest's bubble in gold, or in a golden ring once it is done.</summary>
    public void Show(QuestPage quest)
    {
        var shown = quest.Position;
        var done = quest.ChaptersDone;
        var length = quest.Chapters.Count;
        _first = shown / PageSize * PageSize;
        foreach (var (i, (button, ring, disc, number, bar)) in _slots.Index())
        {
            var position = _first + i;
            number.Text = $"{position + 1}";
            ring.Active = position == shown && position < done;
            disc.Sprite = Plate.Chip(position < done ? Palette.Green : position == shown ? Palette.Gold : Palette.Grey);
            button.Alpha = position < length ? 1 : FaintAlpha;
            bar?.Alpha = button.Alpha;
            bar?.Value = position >= length || position > done ? 0 : position < done ? 1 : quest.At(done)?.Progress ?? 0;
        }
    }
}
