/*
 * Tells the player the result of a finished run in a small dialog. The texts and the drop icon are
 * filled in OnOpened from the popup's data and the config, so each opening shows its own run.
 * Closing has no effect on the reward.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>What a run has made.</summary>
public sealed record SnailProductionFinishPopUpData(int DropReward, bool IsNewHighscore) : IPopupData;

/// <summary>Shows the drops of a finished run, which are booked already.</summary>
public sealed class UISnailProductionFinish : Screen<SnailProductionFinishPopUpData>
{
    private readonly Icon _drop = new(IconSize.Large);
    private readonly Label _description = new(TextStyle.Heading), _amount = new(TextStyle.Amount);
    private readonly TextButton _okayButton = new("Okay");

    protected override Node Build() => new Dialog("Header_SnailProductionFinish", DialogSize.Small)
    {
        new Split
        {
            new Spotlight(440) { new Sunbeams(), _drop },
            new Section { _description, new Label(TextStyle.Hint, "Snailrace_ReceiveDescription"), _amount },
        },
        new ButtonRow { _okayButton },
    }.WithRibbon(Palette.Gold);

    /// <summary>
    /// The button only closes the dialog; no call is sent and nothing is claimed here.
    /// </summary>
    protected override void Initialize() => _okayButton.Clicked.Add(OnClickClose);

    protected override void OnOpened()
    {
        _drop.Sprite = ConfigManager.Config.DropTypes[ConfigManager.Config.SnailProductionDropType].IconSprite;
        // Only the record text is a key that gets translated here; the compliment is shown just as
        // the service returns it.
        _description.Text = Data.IsNewHighscore ? "SnailProduction_New_Record".Translate() : FlyingTextService.Compliment;
        _amount.Text = "SnailProduction_Drops".TranslateFormatted($"{Data.DropReward}");
    }
}
