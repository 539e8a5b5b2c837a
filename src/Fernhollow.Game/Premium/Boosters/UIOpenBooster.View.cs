/*
 * Holds the controls of the booster screen and their layout: a dimmer, the chest on its stand, the
 * card table and the row of buttons. The other part of the class switches these nodes on and off
 * as a booster is opened, and calls MoveChestAside before the cards appear.
 */
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Premium.Boosters;

public sealed partial class UIOpenBooster
{
    private const float ChestSide = 800, TableHeight = 1620;

    private readonly Figure _chest = new Figure("BoosterChest").Fill();
    private readonly PlainButton _chestButton = new() { Name = "Chest" };
    /// <summary>
    /// Carries chest, sunbeams and hint, so that moving, scaling or hiding this node treats them as
    /// one.
    /// </summary>
    private readonly Node _stand = new Node("Stand").Sized(ChestSide).At(Anchor.Center);
    private readonly Label _hint = new Label(TextStyle.Title, "OpenBooster_Hint").OneLine().At(Anchor.Bottom, Anchor.Top);
    private readonly CardTable _table = new();
    private readonly TextButton _closeButton = new("OpenBooster_Close"), _skipButton = new("skip", ButtonStyle.Normal);
    private readonly TextButton _nextButton = new("OpenBooster_NextBooster", ButtonStyle.Blue);

    // A second dimmer, since the cards have no dialog between them and the shop.
    protected override Node Build() => new Node
    {
        PopupLook.Dimmer().Fill(-ChestSide),
        _stand.With(new Sunbeams(ChestSide / 4), _chestButton.With(new Node { _chest }.Sized(ChestSide)).Fill(), _hint),
        _table.Sized(Landscape ? 1720 : 1060, TableHeight).At(Anchor.Top, Gap.Tiny, -Gap.Large),
        new ButtonRow { _skipButton, _nextButton, _closeButton }.At(Anchor.Bottom, y: Gap.Large),
    }.Fill();

    /// <summary>Makes room for the cards.</summary>
    private void MoveChestAside()
    {
        // SpawnChest sets shift and scale back for the next booster. At 0.8 the stand of 800 looks
        // 640 wide, at 0.36 it looks 288.
        _stand.ShiftTo(Landscape ? new Vector2(-1180, 0) : new Vector2(-370, -800), BeatSeconds);
        _stand.ScaleTo(Landscape ? 0.8f : 0.36f, BeatSeconds);
    }
}
