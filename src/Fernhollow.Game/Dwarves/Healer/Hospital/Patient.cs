using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Healer.Hospital;

/// <summary>A sick dwarf who walks in and waits in line, showing the medicine that he needs.</summary>
public sealed class Patient : Button
{
    /// <summary>The size of a dwarf in landscape.</summary>
    public static readonly Vector2 Stature = new(300, 455);

    private const float CustomerSpeed = 300, FadeSeconds = 0.25f;

    private readonly DwarfFigure _figure = new() { Mirrored = true };
    private readonly Image _ring = new Image(Art.Get("DwarfHealer/Chosen")).Hidden();
    private Routine? _walk;

    public Patient(DataSickness sickness, int skinId, Vector2 start)
    {
        Sickness = sickness;
        SkinId = skinId;
        Alpha = 0;
        BlocksHits = false;
        var size = Stature * WardLayout.Current.Scale;
        this.Sized(size.X, size.Y).At(Anchor.Bottom, start.X, start.Y).With(
            _ring.IgnoreLayout().Sized(size.X, size.X / 3).At(Anchor.Bottom, Anchor.Center, y: Gap.Small),
            Dress(_figure, skinId, sickness).IgnoreLayout().Fill(),
            Bubble.IgnoreLayout().At(Anchor.Top, Anchor.Bottom, y: -Gap.Medium).Hidden());
    }

    public DataSickness Sickness { get; }
    public int SkinId { get; }
    public NeedBubble Bubble { get; } = new() { HitTarget = true };

    /// <summary>Whether he waits to be shown to a bed; he alone of the line can then be clicked.</summary>
    public bool IsPlacing { get => IgnoreParentGroups; set => IgnoreParentGroups = _ring.Active = value; }

    /// <summary>Gives a figure a dwarf's looks and the signs of his sickness, if he has one.</summary>
    public static DwarfFigure Dress(DwarfFigure figure, int skinId, DataSickness? sickness)
    {
        figure.ChangeSkin(skinId).ShowInSlot("instrument", key: null);
        if (sickness is not null && Art.Get($"Symptoms/{sickness.Name}") is { } signs)
        {
            figure.AttachToSlot("mood", signs);
        }

        return figure;
    }

    public void SetMedicine() => Bubble.Show(Sickness);

    /// <param name="delay">The seconds that he lets those before him get ahead.</param>
    public void WalkTo(Vector2 place, float delay = 0)
    {
        _walk?.Stop();
        _walk = StartRoutine(Walk(place, delay));
    }

    /// <summary>He has been given a bed.</summary>
    public void Leave()
    {
        BlocksHits = false;
        Interactable = false;
        Bubble.Active = false;
        _walk?.Stop();
        this.FadeTo(0, FadeSeconds).Then(Destroy);
    }

    private IEnumerator<Wait> Walk(Vector2 place, float delay)
    {
        yield return Wait.Seconds(delay);
        BlocksHits = true;
        this.FadeTo(1, FadeSeconds);
        _figure.ChangeAnimation(SingingDwarfAnimationName.Walk_Sick);
        var from = Position;
        var layout = WardLayout.Current;
        var seconds = Vector2.Distance(from, place) / (CustomerSpeed * layout.Scale);
        var passed = 0f;
        while (passed < seconds)
        {
            yield return Wait.Frame;
            passed += Time.Delta;
            Position = Vector2.Lerp(from, place, Math.Min(passed / seconds, 1));
        }

        _figure.ChangeAnimation(Chance.Range(0, 2) == 0 ? SingingDwarfAnimationName.Idle_Krank : SingingDwarfAnimationName.Idle_Krank2);
        SetMedicine();
        Bubble.Active = true;
    }
}
