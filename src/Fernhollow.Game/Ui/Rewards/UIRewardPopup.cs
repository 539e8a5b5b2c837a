using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>Opens <see cref="UIRewardPopup"/>; the texts are shown as they are.</summary>
public sealed record RewardPopupData : IPopupData
{
    public string HeaderText { get; init; } = "";
    public string DescriptionText { get; init; } = "";
    public string ButtonText { get; init; } = "";
    public List<RewardData> RewardData { get; init; } = [];

    /// <summary>Runs once, whichever button closes the screen.</summary>
    public Action? ButtonMethod { get; init; }
}

/// <summary>Shows what the player has been given.</summary>
public sealed partial class UIRewardPopup : Screen<RewardPopupData>
{
    protected override void Initialize() => _okayButton.Clicked.Add(OnClickClose);

    protected override void OnOpened()
    {
        (_dialog.Title.Text, _description.Text, _okayButton.Text) = (Data.HeaderText, Data.DescriptionText, Data.ButtonText);
        _rewards.Show(Data.RewardData, useAnimation: true, playSound: true);
        FitList();
    }

    protected override void OnClosing() => Data.ButtonMethod?.Invoke();
}
