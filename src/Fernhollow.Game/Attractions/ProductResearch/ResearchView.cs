/*
 * Builds the common frame for the views of a chosen product and leaves header, details and buttons
 * to the deriving classes. SetView fills in the product and puts the view into its unfinished
 * state. CompleteAnimation switches it to the finished state, and ShowFinished swaps the parts
 * that differ between the two.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>What the views of a chosen product share: its picture, its growing time before and after, and the finish.</summary>
public abstract class ResearchView : Section
{
    private const float CompletionSeconds = 2;

    private readonly ResearchPicture _picture = new(Landscape ? 380 : 260);
    private readonly Sunbeams _glow = new(Gap.Huge);
    private readonly Particles _sparkles = new(Sparkles.Burst with { Burst = 30 });
    private readonly Label _name = new Label(TextStyle.Strong).OneLine(), _now = new Label(TextStyle.Heading).OneLine();
    private readonly Row _before;

    protected ResearchView()
    {
        // The present time and the arrow share a row so that both disappear together at the
        // finish, leaving only the new time.
        _before = new Row { TimeCard("research_time_now", _now, Plate.Card), new Icon(IconSize.Small, KitArt.Right) };
        var spotlight = new Spotlight(Landscape ? 680 : 420) { _glow, _picture, _sparkles.IgnoreLayout().Fill() };
        var times = new Row { _before, TimeCard("research_time_next", NextTime, Plate.CardSelected) };
        this.With(new Split { spotlight, new Section { Header, _name, times, Details, FinishedText } }, Buttons);
    }

    protected static bool Landscape => GameSettings.Current.Landscape;

    protected Label Header { get; } = new(TextStyle.Heading);
    protected Label NextTime { get; } = new Label(TextStyle.Heading).OneLine();
    protected Label FinishedText { get; } = new(TextStyle.Body, "research_complete_finished");
    protected Section Details { get; } = new();
    protected ButtonRow Buttons { get; } = new();

    public virtual void SetView(ResearchSubject subject)
    {
        _picture.Show(subject.Product);
        // Names the level being researched, not the one reached: at level 3 it says 4.
        _name.Text = $"{subject.Product.TranslatedName}, {"Level".Translate()} {subject.Record.Level + 1}";
        _now.Text = TimeHelper.GetTimeString(TimeType.DHMSMSfloat, subject.Info.Duration);
        // At the highest level there is no next step, so the present time is repeated.
        NextTime.Text = TimeHelper.GetTimeString(TimeType.DHMSMSfloat, (subject.NextInfo ?? subject.Info).Duration);
        // The view can be shown again after a finish, so what CompleteAnimation changed is undone
        // here.
        Buttons.Interactable = true;
        Buttons.Alpha = 1;
        _glow.Active = false;
        ShowFinished(false);
    }

    /// <summary>Celebrates the new level. It runs to its end even if the screen goes.</summary>
    public Tween CompleteAnimation()
    {
        // The name and times are not refilled: they already show the new level. Calling SetView
        // after the level has risen would name the one after it.
        ShowFinished(true);
        Buttons.Interactable = false;
        Buttons.Alpha = 0;
        _glow.Active = true;
        SoundManager.Instance.PlayNormalSound(SoundName.ReceiveItem);
        _sparkles.Play();
        // The picture wobbles by up to about 0.3 of its size for two seconds; the tween is
        // returned so that the caller can follow its end.
        return _picture.Tween(CompletionSeconds, t => _picture.Scale = new Vector2(1 + 0.3f * Ease.Wobble(t)), Ease.Linear);
    }

    protected void ShowFinished(bool finished)
    {
        Details.Active = !finished;
        _before.Active = !finished;
        FinishedText.Active = finished;
        // Only the finished header is set here. Going back does not restore the earlier text, so a
        // deriving view must set its own.
        if (finished)
        {
            Header.Text = "research_complete_header".Translate();
        }
    }

    private static Panel TimeCard(string key, Label time, Plate plate) =>
        new Panel(plate) { new Label(TextStyle.Hint, key), time.Stretch() }.Wide(400);
}
