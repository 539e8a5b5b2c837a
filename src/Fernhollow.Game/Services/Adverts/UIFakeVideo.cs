using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Services.Adverts;

/// <summary>What <see cref="UIFakeVideo"/> is opened with.</summary>
/// <param name="VideoAction">Called once, when the server has credited the video.</param>
/// <param name="CustomData">Tells the server what to credit.</param>
public sealed record FakeVideoPopupData(Action? VideoAction, string CustomData) : IPopupData;

/// <summary>Stands in for a rewarded video: after a countdown, which may be skipped, it asks the server for the reward.</summary>
public sealed partial class UIFakeVideo : Screen<FakeVideoPopupData>
{
    private static readonly TimeSpan s_length = TimeSpan.FromSeconds(30);

    private DateTime _endTime;
    private FakeVideoPopupData? _requested;

    // Closing now would lose a reward that the server is about to credit.
    protected override bool CanClose => _requested is null;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _skipButton.Clicked.Add(RequestCredit);
        GameManager.SaveModule.OnAdMobCheat += () => Finish(credited: true);
        GameManager.SaveModule.OnAdMobCheatFail += _ => Finish(credited: false);
    }

    protected override void OnOpened()
    {
        _endTime = FernDateTime.UtcNow + s_length;
        ShowButtons();
        StopCountdown();
        GameManager.SaveModule.AddTimeCheck(UpdateCountdown, 1, repeat: true);
        UpdateCountdown();
        Play(s_length);
    }

    protected override void OnClosing() => StopCountdown();

    protected override void OnHidden() => StopCountdown();

    private void StopCountdown() => GameManager.SaveModule.RemoveAllTimeChecksFromObject(this);

    private void UpdateCountdown()
    {
        var left = Math.Max(0, (int)Math.Round((_endTime - FernDateTime.UtcNow).TotalSeconds));
        _timerText.Text = TimeHelper.GetTimeString(TimeType.OnlyOne, left);
        if (left == 0)
        {
            RequestCredit();
        }
    }

    private void RequestCredit()
    {
        if (_requested is null)
        {
            _requested = Data;
            StopCountdown();
            ShowButtons();
            GameManager.SaveModule.AdmobCheat(Data.CustomData);
        }
    }

    private void Finish(bool credited)
    {
        if (Interlocked.Exchange(ref _requested, null) is not { } video)
        {
            return;
        }

        ShowButtons();
        OnClickClose();
        if (credited)
        {
            video.VideoAction?.Invoke();
        }
    }

    private void ShowButtons() => _dialog.CloseButton.Active = _skipButton.Interactable = _requested is null;
}
