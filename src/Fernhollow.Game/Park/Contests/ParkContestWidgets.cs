using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The time left in a park contest, on the park's display.</summary>
public sealed class ContestCountdown : Pill
{
    private readonly Icon _icon = new(IconSize.Tiny);
    private readonly Label _time = new Label(TextStyle.Small).OneLine();
    private DataParkContest? _contest;

    public ContestCountdown() => this.With(_icon, _time, new SecondTicker(Tick));

    /// <summary>A park has been loaded.</summary>
    public void RefreshTimer()
    {
        _contest = ContestManager.HasContestLevel ? ContestManager.GetActiveContest(ParkContestType.park) : null;
        Active = _contest is not null;
        _icon.Sprite = _contest?.IconSprite;
        Tick();
    }

    private void Tick() => _time.Text = _contest?.Countdown ?? "";
}

/// <summary>What a contest decoration earns and how often, shown until its contest has ended.</summary>
public sealed class PinFacts : Pill
{
    private readonly Icon _icon = new(IconSize.Tiny);
    private readonly Label _text = new Label(TextStyle.Small).OneLine();

    public PinFacts() => this.With(_icon, _text);

    public void Show(ParkPiece piece)
    {
        var contest = ConfigManager.Config.ParkContest.GetValueOrDefault(piece.Data.ContestId);
        Active = contest?.End >= FernDateTime.UtcNow;
        _icon.Sprite = contest?.IconSprite;
        _text.Text = $"{piece.Data.PointsAmount} / {TimeHelper.GetTimeString(TimeType.DHMS, piece.Data.Cooldown).TrimEnd()}";
    }
}
