/*
 * Creates the parts of the production garden's view and places them for landscape or portrait.
 * Build reads the orientation once, so the positions do not follow a later change by themselves.
 * The fields and wagons made here are filled by the other half of the class.
 */
using Fernhollow.Game.Core;
using Fernhollow.Model.Attractions.Production;

namespace Fernhollow.Game.Attractions.Production;

// Two wagons on either side drive the machine: it stands between them in landscape, and above them in portrait.
public sealed partial class UISnailProduction
{
    private readonly ProductionMachine _machine = new();
    private readonly IconAmount _drops = new(style: TextStyle.Strong, size: IconSize.Tiny);
    private readonly Label _highscore = new Label(TextStyle.Hint).OneLine();
    private readonly IconAmount _feed = new(style: TextStyle.Strong, size: IconSize.Tiny);
    private readonly ProgressBar _progress = new(70);
    private readonly IconButton _informationButton = new(KitArt.Info, side: 100);

    /// <summary>
    /// Slot ids start at 1 and the array at 0, so slot 3 is Wagons[2]. Code that looks up a wagon
    /// by slot id must subtract 1.
    /// </summary>
    public SnailProductionWagon[] Wagons { get; } =
        [.. Enumerable.Range(1, SnailProductionData.SlotCount).Select(slotId => new SnailProductionWagon(slotId))];

    public TextButton StartButton { get; } = new TextButton("start").Compact();

    private void Build()
    {
        var wide = GameSettings.Current.Landscape;
        var board = new Panel(Plate.Paper) { Spacing = Gap.Tiny, Children = [_drops, _highscore, _feed, _progress, StartButton] }.Wide(540);
        board.Add(_informationButton.IgnoreLayout().At(Anchor.TopRight, Anchor.Center, -Gap.Medium, -Gap.Small));
        var floor = new Image(Art.Get("SnailProduction/Floor")) { Mode = ImageMode.Stretch };
        this.Fill().With(wide ? floor.Sized(1900, 1260).At(Anchor.Bottom, y: 50) : floor.Sized(1180, 940).At(Anchor.Bottom, y: 330));
        foreach (var (index, wagon) in Wagons.Index())
        {
            // Even indexes go left and odd ones right, two to a row from the top. Index 2 is on
            // the left in row 1: at x -595 and y 180 in landscape, or x -268 and y 450 in
            // portrait.
            var side = index % 2 == 0 ? -1 : 1;
            var row = index / 2;
            Add(wide ? wagon.At(Anchor.Bottom, side * 595, 740 - (row * 560)) : wagon.At(Anchor.Bottom, side * 268, 820 - (row * 370)));
            wagon.Shrink(wide ? 0.9f : 0.76f);
        }

        _machine.Scale = new Vector2(wide ? 1.25f : 0.58f);
        this.With(
            wide ? _machine.At(Anchor.Bottom, y: 560) : _machine.At(Anchor.Bottom, -290, 1170),
            wide ? board.At(Anchor.Bottom, y: 110) : board.At(Anchor.Bottom, 220, 1190));
    }
}
