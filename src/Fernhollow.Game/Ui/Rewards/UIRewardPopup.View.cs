namespace Fernhollow.Game.Ui.Rewards;

public sealed partial class UIRewardPopup
{
    private readonly Dialog _dialog = new Dialog().WithRibbon(Palette.Gold);
    private readonly Label _description = new(TextStyle.Body);
    private readonly RewardRow _rewards = new();
    private readonly TextButton _okayButton = new();

    protected override Node Build() => _dialog.With(_description, new Panel(Plate.Well) { _rewards }, new ButtonRow { _okayButton });
}
