/*
 * Stands the well in the park and runs the cycle of collecting from it. OpenToOwner ties in the
 * buttons and the backend's events and starts a check that repeats every five seconds; without
 * that call the well is only scenery. A check that finds enough coins calls Offer, which shows the
 * button. A click goes through Collect to the backend, whose answer reaches HandleCollect or
 * HandleCollectFail and hides the button or offers it again. _isOffering keeps the checks from
 * starting an offer that is already running.
 */
using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.World;

/// <summary>The well, which looks grander with each level. It offers its owner the coins once it is a quarter full.</summary>
public sealed class WishingWell : ParkThing
{
    private const string ShowClip = "CollectButtonShow", HideClip = "CollectButtonHide";
    private const float ClipSeconds = 0.5f, CheckSeconds = 5;
    private const float ButtonSide = 190, ButtonHeight = 560, RangerHeight = 220;
    private const int ShareWorthCollecting = 4;

    private static readonly Vector2 s_rangerPlace = new(-118, 96);

    private readonly Figure _figure = Rooted(new Figure("WishingWell", loop: "idle"));
    private readonly Figure _ranger = new("ParkRanger", "ranger", "Idle_2");
    private readonly ProgressBar _gauge = new(36) { Shade = Palette.Gold };
    private readonly ClipPlayer _clips;
    /// <summary>
    /// The picture of the current level, which IsDrawnAt probes while _figure does the drawing;
    /// SetSkin changes both together, or clicks would be tested against another level's outline.
    /// </summary>
    private Sprite? _skin;
    private Routine? _turning;
    private bool _isOffering;

    public WishingWell(int level)
    {
        var config = ConfigManager.Config;
        Footprint = new(new(config.WishingWellX, config.WishingWellY), new(config.WishingWellWidth, config.WishingWellHeight));
        Position = ParkWorld.Grid.FootOf(Footprint.Origin);
        _clips = new ClipPlayer(
            new Clip(ShowClip, ClipSeconds, t => CollectButton.Scale = new Vector2(Ease.OutBack(t))),
            new Clip(HideClip, ClipSeconds, t => CollectButton.Scale = new Vector2(1 - Ease.OutQuart(t))));
        var bubble = new SpeechBubble { new ProductIcon(IconSize.Small, CurrencyIds.Money), _gauge };
        CollectButton.With(bubble.AtLeast(ButtonSide)).At(Anchor.Center, Anchor.Center, y: ButtonHeight).Hidden();
        RangerButton.With(_ranger.Sized(0.7f * RangerHeight, RangerHeight))
            .At(Anchor.Center, Anchor.Bottom, s_rangerPlace.X, s_rangerPlace.Y);
        this.With(_figure, RangerButton.Hidden(), CollectButton, _clips);
        SetSkin(level);
    }

    public override GridRect Footprint { get; }

    /// <summary>The point of the park to look at, to have the well in view.</summary>
    public Vector2 Middle => ParkWorld.Grid.ToPoint(Footprint.Center);

    public PlainButton CollectButton { get; } = new() { Name = "Collect well", SortingOrder = ParkStage.MarkerOrder };

    /// <summary>The ranger, who collects too while there is something to collect.</summary>
    public Button RangerButton { get; } = new() { Name = "Park ranger", Enabled = false };

    /// <summary>False while the park's lesson is on its way to the well.</summary>
    public bool CanCollect { get; set; }

    private static SubModule_Park Backend => SubModule_Park.Instance;

    public override bool IsDrawnAt(Vector2 point) => Covers(_skin, point);

    /// <summary>
    /// Call it once for each well: a second call would add the handlers again and start a second
    /// checking loop.
    /// </summary>
    public void OpenToOwner()
    {
        CanCollect = !TutorialManager.IsUnderWay(TutorialStep.Park);
        CollectButton.Clicked.Add(Collect);
        RangerButton.Clicked.Add(Collect);
        Backend.EventCollect += HandleCollect;
        Backend.EventCollectFail += HandleCollectFail;
        Backend.EventUpgrade += HandleUpgrade;
        // Held in a local so that the handlers come off this same instance, whatever Instance
        // returns by the time the well is destroyed.
        var backend = Backend;
        WhenDestroyed(() =>
        {
            backend.EventCollect -= HandleCollect;
            backend.EventCollectFail -= HandleCollectFail;
            backend.EventUpgrade -= HandleUpgrade;
        });
        StartRoutine(KeepChecking());
    }

    /// <summary>
    /// Refreshes the gauge and the ranger even during an offer; it can start an offer but does not
    /// withdraw one. With a storage of 200 it offers from 50 coins on, or at any amount if
    /// forceShow is set.
    /// </summary>
    public void CheckForCollectAmount(bool forceShow)
    {
        if (Backend.WishingWell is not { } well)
        {
            return;
        }

        var value = well.GetCurrentValue();
        RangerButton.Active = well.ParkRangerLevel > 0;
        _gauge.Value = (float)value / well.Storage;
        if (!_isOffering && (forceShow || value >= well.Storage / ShareWorthCollecting))
        {
            Offer(true);
        }
    }

    private IEnumerator<Wait> KeepChecking()
    {
        while (true)
        {
            CheckForCollectAmount(forceShow: false);
            yield return Wait.Seconds(CheckSeconds);
        }
    }

    private void Offer(bool isOffering)
    {
        _isOffering = isOffering;
        // Needed for hiding as well, since the button has to be on while HideClip shrinks it.
        CollectButton.Active = true;
        SetUsable(false);
        _ranger.Play(isOffering ? "collect" : "Idle_2");
        // Drops the ending of a clip still under way; otherwise a late hide would switch off the
        // button that a new offer has just shown.
        _turning?.Stop();
        // The inner assignment passes its value on: after a show the button is on and usable,
        // after a hide it is neither.
        _turning = After(_clips.Play(isOffering ? ShowClip : HideClip), () => SetUsable(CollectButton.Active = isOffering));
    }

    private void SetUsable(bool isUsable) => CollectButton.Enabled = RangerButton.Enabled = isUsable;

    private void Collect()
    {
        if (CanCollect)
        {
            // Locks both buttons until the backend answers, so that a second click cannot ask
            // again; a failure unlocks them through Offer(true).
            SetUsable(false);
            Backend.Collect();
        }
    }

    private void HandleCollect(int amount)
    {
        FlyingTextService.Instance.SpawnFlyingText(
            $"+ {CurrencyHelper.GetAmountFormated(amount)}", CollectButton, sprite: SpriteService.IconOf(CurrencyIds.Money));
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        Offer(false);
        TutorialPartPark.Report(ParkLessonCue.WellCollected);
    }

    private void HandleCollectFail(string error) => Offer(true);

    private void HandleUpgrade()
    {
        SetSkin(Backend.WishingWell?.Level ?? 1);
        _figure.Punch();
    }

    private void SetSkin(int level)
    {
        var row = ConfigManager.Config.ParkWishingWellStorage[level];
        _skin = row.Picture;
        _figure.SetSkin(row.SkinName);
    }
}
