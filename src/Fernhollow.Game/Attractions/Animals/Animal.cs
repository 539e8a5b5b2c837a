/*
 * Runs an animal's life on screen from its Record. The constructor builds the figure, bubble and
 * progress bar and picks a spot, then OnStart launches the Roam routine, which loops between
 * walking and idling. CheckForFood brings the bubble and bar up to date with the Record. A click
 * runs Feed, which hands the request to the animals module, and AnimalFeeded or AnimalFeededFailed
 * must follow to allow the next one. Animals in a herd avoid each other by reading one another's
 * _target.
 */
using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.Animals;

/// <summary>One animal: it wanders while it digests, settles on a free spot once it is hungry, and is fed with a click.</summary>
public sealed class Animal : Button
{
    public const string Idle = "idle", Walk = "walk", Eat = "eat";

    private const float ShortestWalk = 2 * Viewport.WorldUnit, Pace = 110;
    private const int TextSize = 80, SpotsTried = 40;

    /// <summary>What a bubble takes up above an animal.</summary>
    private static readonly Vector2 s_bubbleRoom = new(300, 150);

    private readonly DataAnimals _kind;
    private readonly List<Animal> _herd;
    private readonly PerformanceSkeletonGraphic _figure;
    private readonly SpeechBubble _bubble = new() { HitTarget = true, Padding = new Insets(Gap.Medium, Gap.Small) };
    private readonly IconAmount _food = new(style: TextStyle.Strong);
    private readonly Icon _dropIcon = new(IconSize.Tiny);
    private readonly ProgressBar _progress = new(30);
    private readonly Vector2 _elbowroom;
    /// <summary>
    /// Where it stands or is heading. It is set before a walk begins, so others already avoid the
    /// destination.
    /// </summary>
    private Vector2 _target;
    private Routine? _roaming;
    /// <summary>
    /// Up from the request until its answer, so that further clicks do not feed twice.
    /// </summary>
    private bool _feeding;

    /// <param name="herd">The animals whose spots it keeps clear of.</param>
    public Animal(DataAnimals kind, AnimalData record, List<Animal> herd)
    {
        (_kind, Record, _herd) = (kind, record, herd);
        _figure = new PerformanceSkeletonGraphic($"Animals_{kind.Assetname}", loop: Idle) { Mirrored = Chance.Value < 0.5f };
        var size = _figure.Rig?.Bounds.Size ?? Vector2.One;
        this.Sized(size.X, size.Y).At(Anchor.Center, Anchor.Bottom).With(
            _figure.IgnoreLayout().Fill(),
            _progress.Wide(160).IgnoreLayout().At(Anchor.Top, Anchor.Bottom),
            _bubble.With(new Row { _dropIcon, _food }).IgnoreLayout().At(Anchor.Top, Anchor.Bottom, y: Gap.Medium));
        _bubble.Scale = new Vector2(GameSettings.Current.Landscape ? 1 : 1.4f);
        // The bubble is above the figure, so heights add up while the wider width counts: a figure
        // of 200 by 180 needs 300 by 330.
        _elbowroom = new Vector2(Math.Max(size.X, s_bubbleRoom.X), size.Y + s_bubbleRoom.Y);
        // Needs _herd and _elbowroom, which RoomAt reads. With no least way, only the room
        // decides.
        Position = _target = FreeSpot(leastWay: 0);
        Clicked.Add(Feed);
    }

    public AnimalData Record { get; set; }

    public bool NeedsFood => Record.NeededProductAmount > 0 && Record.NextTime < FernDateTime.UtcNow;

    /// <summary>Whether the player has what it asks for.</summary>
    public bool IsFoodHeld => Record.NeededDropType is { } type
        ? FieldManager.CheckDropStorage(Record.NeededProductId, Record.NeededProductAmount, type)
        : FieldManager.CheckStorage(Record.NeededProductId, Record.NeededProductAmount);

    private static FernConfigData Config => ConfigManager.Config;

    public void CheckForFood()
    {
        (_bubble.Active, _progress.Active) = (NeedsFood, !NeedsFood);
        // The share of the cooldown that has passed: 15 minutes left of 60 gives 0.75.
        _progress.Value = 1 - (float)((Record.NextTime - FernDateTime.UtcNow).TotalMinutes / _kind.CooldownMinutes);
        _dropIcon.Sprite = Record.NeededDropType is { } type ? Config.DropTypes[type].IconSprite : null;
        _dropIcon.Active = _dropIcon.Sprite is not null;
        _food.Show(Record.NeededProductId, CurrencyHelper.GetAmountFormated(Record.NeededProductAmount));
        _food.Label.MarkLacking(!IsFoodHeld);
    }

    public void AnimalFeeded()
    {
        _feeding = false;
        SpawnFlyingIconsService.Instance.SpawnAnimalDrop(
            1, _kind.Id, WorldCenter, MainUI.Instance.StorageButton.WorldCenter, MainUI.Instance.OnStorageButtonReached);
        // Both the routine and the running walk must stop, or the animal would slide on while it
        // eats.
        _roaming?.Stop();
        this.StopTweens();
        _roaming = StartRoutine(Roam(first: _figure.Play(Eat, loop: false)));
    }

    public void AnimalFeededFailed() => _feeding = false;

    /// <summary>
    /// The random delay keeps a herd from setting off in step.
    /// </summary>
    protected override void OnStart() => _roaming = StartRoutine(Roam(first: Wait.Seconds(Chance.Range(0f, 2f))));

    /// <summary>How far a spot is from where the others are heading, up to 1, where it would cover none of them.</summary>
    private float RoomAt(Vector2 spot) =>
        _herd.Where(other => other != this).Select(other => ((other._target - spot) / _elbowroom).Length()).Append(1).Min();

    /// <summary>
    /// The tuple compares the distance test first, so a spot far enough away beats any nearer one,
    /// however roomy. If none is far enough, the roomiest of those tried is taken.
    /// </summary>
    private Vector2 FreeSpot(float leastWay) => Enumerable.Range(0, SpotsTried)
        .Select(_ => AnimalsUi.GetRandomPositionInGarden())
        .MaxBy(spot => (Vector2.Distance(Position, spot) >= leastWay, RoomAt(spot)));

    private IEnumerator<Wait> Roam(Wait first)
    {
        yield return first;
        while (true)
        {
            // A hungry animal stays put to be fed, unless another's target is too close to its
            // own; one that is not hungry walks on every round.
            if (!NeedsFood || RoomAt(_target) < 1)
            {
                _target = FreeSpot(ShortestWalk);
                _figure.Mirrored = _target.X < Position.X;
                _figure.Play(Walk);
                // Dividing by Pace keeps the speed equal for short and long walks: a distance of
                // 550 gives a duration of 5.
                yield return this.MoveTo(_target, Vector2.Distance(Position, _target) / Pace, Ease.Linear).Done;
            }

            // Skipped when already idling, so the loop is not restarted on every round.
            if (_figure.Animation?.Name != Idle)
            {
                _figure.Play(Idle);
            }

            // Every round ends in this wait, which is all that a settled, hungry animal does.
            yield return Wait.Seconds(Chance.Range(1f, 4f));
        }
    }

    private void Feed()
    {
        var module = SubModule_Animals.Instance;
        if (!NeedsFood || _feeding)
        {
            return;
        }

        if (!IsFoodHeld)
        {
            Say(CurrencyHelper.GetAmountFormated(Record.NeededProductAmount));
            if (Record.NeededDropType is { } type)
            {
                DropSources.Explain(Record.NeededProductId, type);
            }
        }
        else if (module.Inventory[_kind.Id].IsFull(Config))
        {
            // Feeding yields a drop, so it is refused while the storage for this kind is full.
            Say("Animaldrops_Storagefull".Translate());
        }
        else if (Record.NeededDropType is not null || FieldManager.CheckSeedsRemain([(Record.NeededProductId, Record.NeededProductAmount)]))
        {
            // Raised before FeedAnimal, so an answer that comes during the call can still clear
            // it. Needs with a drop type get here without the seed check.
            _feeding = true;
            SoundManager.Instance.PlayNormalSound(SoundBank.Current.Takes($"AnimalFeed_{_kind.Name}") is [var call, ..] ? call : null);
            Say($"-{CurrencyHelper.GetAmountFormated(Record.NeededProductAmount)}");
            module.FeedAnimal(_kind.Id, Record);
        }
    }

    private void Say(string text) => FlyingTextService.Instance.SpawnAnimalText(text, this, TextSize, _food.Icon.Sprite);
}
