/*
 * Lays out the healer, his desk, his level bar and the feed button, and animates his rounds.
 * SetHealer copies level, experience and hunger from the module's HospitalData to the bar and
 * button when it is called. WalkCycle runs apart from it, from OnEnable until OnDisable, and reads
 * the module's data for itself. It plays one animation at a time through Act and WalkTo, which
 * return the wait that goes with each.
 */
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;

namespace Fernhollow.Game.Dwarves.Healer.Hospital;

/// <summary>The animations of the healer's figure.</summary>
public static class DwarfHealerAnimationName
{
    public const string Idle = "idle", Freuen = "freuen", Laufen = "laufen", Schreiben = "schreiben";
    public const string BlumenSchnuppern = "Blumen schnuppern";
}

/// <summary>The healer, who does his rounds of the beds. His level and what he is hungry for stay at his desk.</summary>
public sealed class DwarfHealer : Node
{
    private const float MoveTime = 3, FirstPause = 2, RestSeconds = 10, WritingSeconds = 30, CheerSeconds = 3, LeastFill = 0.05f;

    private readonly Figure _figure = new("Healer", loop: DwarfHealerAnimationName.Idle) { Mirrored = true };
    private readonly NeedBubble _wish = new();
    private readonly Particles _sparkles = new(Sparkles.Burst);
    /// <summary>
    /// Null until SetHealer has run once, so the first display plays no sparkles.
    /// </summary>
    private (int Level, int Experience)? _shownProgress;

    public DwarfHealer()
    {
        var size = Patient.Stature * Layout.Scale;
        var home = Layout.HealerHome;
        FeedButton = new PlainButton { _wish }.Named("Feed");
        var desk = new Image(Art.Get("DwarfHealer/Desk")).Sized(420 * Layout.Scale, 340 * Layout.Scale);
        this.Fill().With(
            _figure.Sized(size.X, size.Y).At(Anchor.Bottom, home.X, home.Y),
            desk.At(Anchor.Bottom, home.X + size.X, home.Y),
            Bar.Wide(520).With(_sparkles).At(Anchor.Bottom, Anchor.Top, home.X + (size.X / 2), home.Y),
            FeedButton.At(Anchor.Bottom, home.X + size.X + (Landscape ? 0 : desk.Width), home.Y + (Landscape ? desk.Height : Gap.Huge)));
    }

    public ProgressBar Bar { get; } = new(64) { Shade = Palette.Violet };
    public PlainButton FeedButton { get; }

    private static bool Landscape => GameSettings.Current.Landscape;
    private static WardLayout Layout => WardLayout.Current;
    private static TreatmentResponseData Hospital => Submodule_DwarfHealer.Instance.HospitalData;

    public void SetHealer()
    {
        var levels = ConfigManager.Config.HealerLevels;
        var level = Hospital.HealerLevel;
        var experience = Hospital.HealerExperience;
        // The last level is the one without a following row in the config; its bar is shown full
        // whatever the experience.
        var isLast = !levels.ContainsKey(level + 1);
        Bar.Label.Text = isLast ? "max_level_reached".Translate() : $"{"level".Translate()} {level}";
        // Any experience above 0 shows at least LeastFill: 2 of 100 would be 0.02 and is shown as
        // 0.05, while 0 leaves the bar empty.
        Bar.Value = isLast ? 1 : experience > 0 ? Math.Max((float)experience / levels[level].LevelUpXP, LeastFill) : 0;
        if (_shownProgress is { } shown && shown != (level, experience) && !isLast)
        {
            PlayParticleSystem();
        }

        _shownProgress = (level, experience);
        FeedButton.Active = Hospital.Feeding is not null;
        if (Hospital.Feeding is var (productId, amount, _))
        {
            // Holding exactly the amount is enough: with 3 wanted, 3 held enable the button and 2
            // do not.
            FeedButton.Interactable = GameManager.User.Held(new(NeededType.Product, productId, amount)) >= amount;
            _wish.Show(ConfigManager.Config.Products[productId].ProductIcon, amount, FeedButton.Interactable);
        }
    }

    public void PlayParticleSystem() => _sparkles.Play();

    protected override void OnEnable()
    {
        // OnDisable stops the routine but not a walk in progress. The tween is ended and the
        // figure put back home here, because the new cycle starts from there.
        _figure.StopTweens();
        _figure.Position = Layout.HealerHome;
        StartRoutine(WalkCycle());
    }

    protected override void OnDisable() => StopAllRoutines();

    private IEnumerator<Wait> WalkCycle()
    {
        yield return Act(DwarfHealerAnimationName.Idle, FirstPause);
        while (true)
        {
            // The pattern matches only a list with at least one bed; with none occupied he skips
            // the walk and goes on to his hunger or his rest.
            if (Submodule_DwarfHealer.Instance.GetOccupiedBedIds() is [_, ..] beds)
            {
                yield return WalkTo(Layout.Beside(beds[Chance.Range(0, beds.Count)]));
                // WalkTo turns the figure to suit its direction of travel, so the facing is set
                // again after each arrival.
                _figure.Mirrored = false;
                yield return Act(DwarfHealerAnimationName.Schreiben, WritingSeconds);
                yield return WalkTo(Layout.HealerHome);
                _figure.Mirrored = true;
            }

            if (Hospital.Feeding is not null)
            {
                _figure.Play(DwarfHealerAnimationName.BlumenSchnuppern);
                // The round stands still here until the wish is gone from the data, however long
                // that takes, and only then does he cheer.
                yield return Wait.Until(() => Hospital.Feeding is null);
                yield return Act(DwarfHealerAnimationName.Freuen, CheerSeconds);
            }

            yield return Act(DwarfHealerAnimationName.Idle, RestSeconds);
        }
    }

    private Wait Act(string animation, float seconds)
    {
        _figure.Play(animation);
        return Wait.Seconds(seconds);
    }

    private Wait WalkTo(Vector2 place)
    {
        // Compared with the place he sets out from, so it comes before the move: from x 100 to x
        // 300 he is mirrored, on the way back he is not.
        _figure.Mirrored = place.X > _figure.Position.X;
        _figure.MoveTo(place, MoveTime, Ease.Linear);
        // The tween runs by itself; waiting the same MoveTime keeps the cycle from going on before
        // he arrives.
        return Act(DwarfHealerAnimationName.Laufen, MoveTime);
    }
}
