using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Guild.Board;

/// <summary>What a field needs, what it holds, and who is told the amount that the player gives.</summary>
public sealed record GuildDonationPopupData(NeededData NeededData, int Progress, Action<int> Callback) : IPopupData;

/// <summary>Chooses how much to give to a field. The amount is handed over once, as the screen closes.</summary>
public sealed class UIDonate : Screen<GuildDonationPopupData>, IMemberScreen
{
    private readonly DonationForm _form = new();
    private bool _donationMade;

    protected override Node Build() => new Dialog("Guild_QuestDonation", DialogSize.Small) { _form };

    protected override void Initialize() => _form.DonateButton.Clicked.Add(Donate);

    protected override void OnOpened()
    {
        _donationMade = false;
        _form.Show(Data.NeededData, Data.Progress);
        if (Data.Progress >= Data.NeededData.NeededAmount)
        {
            OnClickClose();
        }
    }

    protected override void OnClosing()
    {
        if (_donationMade && GuildViews.Guilds.Guild is not null)
        {
            Data.Callback(_form.Amount);
        }
    }

    private void Donate()
    {
        _donationMade = true;
        StartRoutine(_form.Animate(Data.Progress + _form.Amount, OnClickClose));
    }
}
