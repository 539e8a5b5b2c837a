using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Attractions.Mines;

/// <summary>Opens <see cref="UIMineFinish"/>.</summary>
public sealed record MineFinishPopUpData : IPopupData
{
    public List<RewardData> Rewards { get; init; } = [];
}

/// <summary>A summary of what a mine has given. Nothing opens it at present: each layer shows its finds in the reward pop-up.</summary>
public sealed class UIMineFinish : Screen<MineFinishPopUpData>
{
    private readonly RewardRow _rewards = new(tileSide: 250);
    private readonly TextButton _okayButton = new("okay");

    protected override Node Build() => new Dialog("Mine_Finish_Header")
    {
        new Icon(IconSize.Large, Art.Get("MineAtlas/Treasure_Gold")),
        new Label(TextStyle.Body, "Mine_Finish_Description"),
        new Panel(Plate.Well) { _rewards },
        new ButtonRow { _okayButton },
    }.WithRibbon(Palette.Gold);

    protected override void Initialize() => _okayButton.Clicked.Add(OnClickClose);

    protected override void OnOpened() => _rewards.Show(Data.Rewards, useAnimation: true, playSound: true);
}
