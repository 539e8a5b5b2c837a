/*
 * Puts a pin over one contest decoration that switches between a countdown and a collect button.
 * SetupPin gives it the decoration's id and next time, and a ticker then runs CheckForCollect each
 * second, which compares that time with the clock and tells Offer whether to show the button. A
 * click or a drag ends in Collect, which sends the request. The answer comes back through the park
 * module's events, which reach each living pin, so HandleCollect compares ids first.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>Counts down over a contest decoration, then offers its points. A drag from one sweeps up every pin it touches.</summary>
public sealed class EventPin : Node, IDragHandler
{
    private const float ClipSeconds = 0.5f, ButtonSide = 170;
    private const int FlyingIcons = 3;

    /// <summary>The server's clock may be a little behind.</summary>
    private static readonly TimeSpan s_margin = TimeSpan.FromSeconds(2);

    private readonly DataParkDecoration _kind;
    private readonly Icon _icon = new(IconSize.Small);
    private readonly Label _countdown = new(TextStyle.Caption);
    private string _decoId = "";
    private DateTime? _nextPin;
    /// <summary>
    /// What the button was last told to show; Offer acts on a change of this alone, so the ticks in
    /// between leave the button as it is.
    /// </summary>
    private bool _isOffering;

    public EventPin(DataParkDecoration kind)
    {
        _kind = kind;
        SortingOrder = ParkStage.MarkerOrder;
        CollectButton.With(new SpeechBubble { _icon }.AtLeast(ButtonSide)).At(Anchor.Center, Anchor.Bottom).Hidden();
        CollectButton.Clicked.Add(Collect);
        this.At(Anchor.Center, Anchor.Center, y: kind.DecorationIcon?.Size.Y ?? 0)
            .With(_countdown.Sized(320, 120).At(Anchor.Center, Anchor.Bottom).Hidden(), CollectButton, new SecondTicker(CheckForCollect));

        var park = SubModule_Park.Instance;
        park.EventCollectEventPin += HandleCollect;
        park.EventCollectEventPinFail += HandleCollectFail;
        // The park module holds these handlers, so a destroyed pin would go on being called if
        // they stayed subscribed.
        WhenDestroyed(() =>
        {
            park.EventCollectEventPin -= HandleCollect;
            park.EventCollectEventPinFail -= HandleCollectFail;
        });
    }

    public PlainButton CollectButton { get; } = new() { Name = "Contest pin" };

    /// <summary>The running park contest, while the player is in their own park and has points left to win.</summary>
    private static DataParkContest? Contest => ContestManager.GetActiveContest(ParkContestType.park) is { } contest
        && ParkManager.Instance is { ParkActive: true, FriendParkActive: false }
        && ContestManager.ProgressIn(contest).Points < ConfigManager.Config.GetMaxContestPoints(contest.Id) ? contest : null;

    public void SetupPin(ParkDecoration placed)
    {
        _decoId = placed.Id;
        _nextPin = placed.NextPin + s_margin;
        After(Wait.EndOfFrame, CheckForCollect);
    }

    void IDragHandler.OnBeginDrag(PointerEvent pointer) => Collect();

    /// <summary>
    /// The drag stays with the pin where it began, so the pin under the pointer is looked up as the
    /// parent of the node that was hit.
    /// </summary>
    void IDragHandler.OnDrag(PointerEvent pointer) => (Scene.HitFirst(pointer.Position)?.Parent as EventPin)?.Collect();

    private void CheckForCollect()
    {
        var contest = Contest;
        // Null without a contest, without a time, or when the time is not after the contest's
        // start, since comparing with null gives false. Both tests below then fail, and neither
        // countdown nor button is shown.
        var left = _nextPin > contest?.Start ? _nextPin - FernDateTime.UtcNow : null;
        _countdown.Active = left >= TimeSpan.Zero;
        // Without a contest the last sprite stays, so the bubble keeps its picture while it
        // shrinks.
        _icon.Sprite = contest?.IconSprite ?? _icon.Sprite;
        if (left is { Ticks: >= 0 } wait)
        {
            _countdown.Text = $"{"Contest_Next_Pin".Translate()}<br>{TimeHelper.GetTimeString(TimeType.DHMS, wait)}";
        }

        Offer(left < TimeSpan.Zero);
    }

    private void Offer(bool isOffering)
    {
        if (isOffering != _isOffering)
        {
            _isOffering = isOffering;
            // The button is visible but disabled while it scales. The closing step reads the field
            // rather than the parameter, so it follows the latest offer.
            CollectButton.Enabled = false;
            CollectButton.Active = true;
            CollectButton.Scale = isOffering ? Vector2.Zero : Vector2.One;
            CollectButton.ScaleTo(isOffering ? 1 : 0, ClipSeconds, isOffering ? Ease.OutBack : Ease.OutQuart)
                .Then(() => CollectButton.Enabled = CollectButton.Active = _isOffering);
        }
    }

    private void Collect()
    {
        if (CollectButton.IsUsable && Contest is { } contest)
        {
            // Disabled before sending, so a drag that crosses the pin again sends no second
            // request; the ticks do not enable it again, as the offer has not changed.
            CollectButton.Enabled = false;
            SubModule_Park.Instance.CollectEventPin(_decoId, contest.Id);
        }
    }

    private void HandleCollect(ParkCollectEventPinResponseData answer)
    {
        if (answer.DecoId == _decoId)
        {
            _nextPin = answer.NextPin;
            var city = ParkStage.Instance.MainUi.UserUi.CityButton;
            SpawnFlyingIconsService.Instance.SpawnProducts(FlyingIcons, _icon.Sprite, CollectButton.WorldCenter, city.WorldCenter);
            FlyingTextService.Instance.SpawnFlyingText($"+ {_kind.PointsAmount}", CollectButton);
            SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
            Offer(false);
        }
    }

    /// <summary>
    /// The failure names no decoration, so each pin restores its button to whatever it is offering.
    /// </summary>
    private void HandleCollectFail(string error) => CollectButton.Enabled = _isOffering;
}
