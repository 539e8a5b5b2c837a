/*
 * Draws one bee and moves her between her hovering place, the hive door and a point beyond the
 * screen's edge. Her movements are routines handed to Fly, which stops the one before and runs the
 * new one through ThenSettle, where she either works on under the beekeeper or hovers with her
 * bubble. A click only asks SubModule_Bees to start or collect; she flies when the answer makes
 * BeeManager call FlyAway or FlyInHive. Her state is looked up in the shown garden each time,
 * because answers replace its record.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Bees;

/// <summary>A bee in her garden. A click sends her out and the next collects her; under the beekeeper she flies by herself.</summary>
public sealed class Bee : Node, IClickHandler
{
    private const float Side = 180, BeeSpeed = 240, BeyondTheEdge = 300;
    private const float HopSeconds = 1.5f, AwaySeconds = 10, InHiveSeconds = 3, LoopSeconds = 0.9f;

    /// <summary>
    /// The constructor also places her here, so that OnStart lets her glide out of the hive to her
    /// target.
    /// </summary>
    private static readonly Vector2 s_hiveDoor = new(0, 60);

    private readonly Figure _figure = new PerformanceSkeletonGraphic().Fill();
    private readonly SpeechBubble _bubble = new() { Padding = new Insets(Gap.Medium, Gap.Tiny), HitTarget = true, Active = false };
    private readonly Label _text = new Label(TextStyle.Heading).OneLine();
    private readonly Icon _honey = new(IconSize.Small);
    private readonly Icon _cross = new Icon(IconSize.Tiny, Art.Get("Garden_Monster/cross")).At(Anchor.BottomRight);
    private readonly Vector2 _target;
    private readonly BeeHive _hive;
    private Routine? _flight;
    /// <summary>
    /// True only between the end of one flight and the next click or flight; the bubble depends on
    /// it, and a click depends on the bubble.
    /// </summary>
    private bool _isHovering;

    /// <param name="target">Where she hovers, from the foot of the hive.</param>
    public Bee(int beeId, Vector2 target, BeeHive hive)
    {
        BeeId = beeId;
        _target = target;
        _hive = hive;
        HitTarget = true;
        _figure.Outfit = Wardrobe.OfBee(beeId);
        _figure.Play("fly");
        // A random point in the animation keeps bees that appear together from beating their wings
        // in step.
        _figure.TrackTime = Chance.Range(0, _figure.DurationOf("fly"));
        this.Sized(Side).At(Anchor.Center, Anchor.Bottom, s_hiveDoor.X, s_hiveDoor.Y)
            .With(_figure, _bubble.With(_text, _honey.With(_cross)).At(Anchor.Top, Anchor.Bottom, y: Gap.Small));
    }

    public int BeeId { get; }

    /// <summary>Whether a click would send her out or collect her.</summary>
    public bool WantsClick => _bubble.Active && !(FernDateTime.UtcNow < Record?.Cooldown);

    /// <summary>
    /// Null while no bee garden is shown; Record is then null too, and ShowIcons keeps the bubble
    /// hidden.
    /// </summary>
    private static BeeGardenData? Garden => (ChoirManager.Shown as BeeManager)?.Garden as BeeGardenData;

    private static bool IsWorking => ChoirManager.Shown is BeeManager { State: GrowthState.Growing };

    private BeeInGardenData? Record => Garden?.Bees.Find(bee => bee.BeeId == BeeId);

    public void FlyAway() => Fly(Forage());

    public void FlyInHive() => Fly(Unload());

    /// <summary>The honey is harvested: she loops the loop and is gone into the hive.</summary>
    public void HoneyFinished() => Fly(Retire());

    public void ShowIcons()
    {
        _bubble.Active = _isHovering && IsWorking && Garden is { HasBeekeeper: false };
        if (_bubble.Active && Record is { } bee && Garden?.Honey is { } honey)
        {
            // Happy and Sad both mean that she carries honey, and Sad adds the cross; in other
            // states the text takes the icon's place.
            var isLaden = bee.State is BeeState.Happy or BeeState.Sad;
            _honey.Active = isLaden;
            _cross.Active = bee.State == BeeState.Sad;
            _text.Active = !isLaden;
            _honey.Sprite = ConfigManager.Config.GetHoneyIconById(honey.ProductId);
            // The text is worked out once per call, so a countdown moves on only when ShowIcons
            // runs again, as it does from BeeHive.Refresh.
            _text.Text = bee.Cooldown is { } end && FernDateTime.UtcNow < end
                ? TimeHelper.GetTimeString(TimeType.OnlyTwo, end)
                : "start".Translate();
        }
    }

    void IClickHandler.OnClick(PointerEvent pointer)
    {
        // WantsClick treats a missing cooldown as over, since comparing a time with null gives
        // false.
        if (!WantsClick || !IsWorking || Garden is not { GardenId: var gardenId })
        {
            return;
        }

        // She takes no further click until her flight is over.
        _isHovering = _bubble.Active = false;
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);
        if (Record is { State: BeeState.Happy or BeeState.Sad })
        {
            SubModule_Bees.Instance.CollectBee(gardenId, BeeId);
        }
        else
        {
            SubModule_Bees.Instance.StartBee(gardenId, BeeId);
        }
    }

    protected override void OnStart() => Fly(Arrive());

    private void Fly(IEnumerator<Wait> steps)
    {
        // Stopping the routine alone would leave its last tween moving her, so both are stopped
        // before the new steps begin.
        _flight?.Stop();
        this.StopTweens();
        _isHovering = _bubble.Active = false;
        _flight = StartRoutine(ThenSettle(steps));
    }

    private IEnumerator<Wait> ThenSettle(IEnumerator<Wait> steps)
    {
        yield return Wait.For(steps);
        // Tested between round trips only, so when the honey ripens or the keeper is gone she
        // finishes the trip under way and then settles.
        while (IsWorking && Garden is { HasBeekeeper: true })
        {
            yield return Wait.For(Forage());
            yield return Wait.For(Unload());
        }

        _isHovering = true;
        ShowIcons();
    }

    private IEnumerator<Wait> Arrive()
    {
        yield return GlideTo(_target, HopSeconds);
    }

    private IEnumerator<Wait> Forage()
    {
        // Dividing by the scale turns half the screen's width into the clearing's units: a width
        // of 2000 at scale 0.8 gives 1250, and 1550 with the margin. From a target at X 110 that
        // is 1440 units, or 6 seconds each way at her speed.
        var edge = (Viewport.Current.Bounds.Width / 2 / ClearingLayout.Current.Scale) + BeyondTheEdge;
        // She leaves on the side where she hovers; a target at X 0 counts as left.
        var outside = _target with { X = _target.X > 0 ? edge : -edge };
        var seconds = Vector2.Distance(_target, outside) / BeeSpeed;
        yield return GlideTo(outside, seconds);
        yield return Wait.Seconds(AwaySeconds);
        yield return GlideTo(_target, seconds);
    }

    private IEnumerator<Wait> Unload()
    {
        yield return GlideTo(s_hiveDoor, HopSeconds);
        _hive.OnParticlesReached();
        // Only the figure is hidden; the node stays active and goes on running this routine.
        _figure.Active = false;
        yield return Wait.Seconds(InHiveSeconds);
        _figure.Active = true;
        yield return GlideTo(_target, HopSeconds);
    }

    private IEnumerator<Wait> Retire()
    {
        // The sign follows the mirrored picture, so the loop turns the other way when she faces
        // the other way.
        yield return _figure.RotateTo(_figure.Mirrored ? -360 : 360, LoopSeconds, Ease.InOutSine).Done;
        yield return GlideTo(s_hiveDoor, HopSeconds);
        Destroy();
    }

    private Wait GlideTo(Vector2 place, float seconds)
    {
        // Compares with where she is now, so it has to be set before the move begins.
        _figure.Mirrored = place.X < Position.X;
        return this.MoveTo(place, seconds, Ease.InOutSine).Done;
    }
}
