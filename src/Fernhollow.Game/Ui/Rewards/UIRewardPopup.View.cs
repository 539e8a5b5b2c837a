/*
 * Arranges the reward pop-up as a description, a scrolling list of tiles and a button, and fits
 * the list's height to its tiles.
 */
namespace Fernhollow.Game.Ui.Rewards;

public sealed partial class UIRewardPopup
{
    private const float HighestList = 940;

    private readonly Dialog _dialog = new Dialog().WithRibbon(Palette.Gold);
    private readonly Label _description = new(TextStyle.Body);
    private readonly ScrollArea _list = new();
    private readonly RewardRow _rewards = new(tileSide: 250);
    private readonly TextButton _okayButton = new();

    protected override Node Build() =>
        _dialog.With(_description, new Panel(Plate.Well) { _list.With(_rewards) }, new ButtonRow { _okayButton });

    // A few rewards get a small dialog; many scroll.
    private void FitList()
    {
        // The height of the tiles is read from a fresh layout, so this must follow filling them:
        // 300 stays 300, while 1200 is cut to 940 and scrolls.
        _dialog.RebuildLayout();
        _list.High(Math.Min(_rewards.Height, HighestList));
    }
}
