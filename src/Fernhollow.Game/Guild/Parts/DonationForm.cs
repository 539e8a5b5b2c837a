/*
 * Lets the player choose a donation by slider or by typing, and previews it on a progress bar.
 * Show has to come first, since it sets the limits that the rest works with. Both inputs end in
 * SetAmount, which clamps the value and brings slider, text, preview and button into line. The
 * form sends nothing itself: its owner handles DonateButton, reads Amount and can run Animate.
 */
using System.Globalization;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>Chooses how much to give towards a need, between nothing and what is both lacking and owned.</summary>
public sealed class DonationForm : Section
{
    /// <summary>
    /// The bar is drawn at least 7 percent full, even with no progress.
    /// </summary>
    private const float LeastShown = 0.07f, BeatSeconds = 1;

    private readonly NeedPicture _picture = new(300);
    private readonly ProgressBar _bar = new(84);
    private readonly Particles _sparkles = new Particles(Sparkles.Burst with { Burst = 16 }).Fill();
    private readonly Particles _glints = new(Sparkles.Burst with { Burst = 2 });
    private readonly Label _owned = new Label(TextStyle.Amount).OneLine();
    private readonly WantedHint _questHint = new();
    private readonly KnobSlider _slider = new() { WholeNumbers = true };
    private readonly TextField _input = new TextField().ForAmounts(10).Wide(320);
    private int _progress, _needed, _maximum;
    private long _held;

    public DonationForm()
    {
        AmountArea.With(
            new ListRow { new Label(TextStyle.Strong, "Donation_Storage").Left().Grow(), _owned },
            _questHint,
            new FormField("Donation_Amount".Translate(), new Row { Spacing = Gap.Medium, Children = [_slider.Grow(), _input] }),
            new ButtonRow { DonateButton });
        this.With(new Row { _picture.With(_sparkles) }, _bar, AmountArea);
        _slider.Handle?.Add(_glints);
        _slider.ValueChanged.Add(HandleSlider);
        // Text that is no whole number, an empty field included, counts as 0.
        _input.ValueChanged.Add(text => SetAmount(long.TryParse(text, CultureInfo.InvariantCulture, out var typed) ? typed : 0));
    }

    public Section AmountArea { get; } = new();
    public TextButton DonateButton { get; } = new("Donation_DonateButton");
    public int Amount { get; private set; }

    public void Show(NeededData need, int progress)
    {
        _progress = progress;
        _needed = need.NeededAmount;
        // The smaller of what is lacking and what is held. With 100 needed and 70 given, 50 held
        // allows 30 and 20 held allows 20. A need that is already exceeded gives 0.
        _maximum = (int)Math.Clamp(need.NeededAmount - progress, 0, need.Held);
        _held = need.Held;
        _picture.Show(need);
        _owned.Text = CurrencyHelper.GetAmountFormated(_held);
        _questHint.Show(need.NeededType is NeededType.Product or NeededType.Drops ? OpenQuests.AmountWanted(need.NeededId, need.DropType) : 0);
        // The range stays at least 1 wide even when nothing can be given. The slider is then
        // locked, and SetAmount still clamps to 0.
        _slider.SetRange(0, Math.Max(_maximum, 1));
        (AmountArea.Active, AmountArea.Interactable) = (true, _maximum > 0);
        _slider.Interactable = _input.Interactable = _maximum > 0;
        ShowProgress(progress);
        // Drops the choice made for an earlier need. It must follow the fields set above, which it
        // uses for clamping and preview.
        SetAmount(0);
    }

    /// <summary>Locks the form and fills the bar, as steps for the screen to run.</summary>
    public IEnumerator<Wait> Animate(int end, Action done)
    {
        AmountArea.Active = true;
        AmountArea.Interactable = DonateButton.Interactable = false;
        // Only the text is lowered here; the stored holding changes at the next Show.
        _owned.Text = CurrencyHelper.GetAmountFormated(_held - Amount);
        _bar.Preview = ShareOf(end);
        _sparkles.Play();
        yield return Wait.Seconds(BeatSeconds);
        var start = _progress;
        // The bar fills in one beat but the wait lasts two, so the full bar stands for a second.
        // In all, done is called after about 3 seconds.
        _bar.Tween(BeatSeconds, t => ShowProgress((int)float.Lerp(start, end, t)), Ease.Linear);
        yield return Wait.Seconds(2 * BeatSeconds);
        done();
    }

    /// <summary>
    /// Keeps the bar from being filled further once the form is hidden.
    /// </summary>
    protected override void OnDisable() => _bar.StopTweens();

    /// <summary>
    /// 5 of 200 would be 0.025 and is drawn as 0.07.
    /// </summary>
    private float ShareOf(int amount) => Math.Max((float)amount / _needed, LeastShown);

    private void ShowProgress(int progress) => (_bar.Value, _bar.Label.Text) = (ShareOf(progress), CurrencyHelper.OutOf(progress, _needed));

    private void HandleSlider(float value)
    {
        SetAmount((long)value);
        // Checked after clamping, so dragging to zero gives no glints.
        if (Amount > 0)
        {
            _glints.Play();
        }
    }

    /// <summary>
    /// Slider and field are set without notice, as their events would call this method again. With
    /// a maximum of 30, typing 45 puts 30 into both.
    /// </summary>
    private void SetAmount(long amount)
    {
        Amount = (int)Math.Clamp(amount, 0, _maximum);
        _slider.SetValueWithoutNotify(Amount);
        _input.SetTextWithoutNotify(Amount.ToString(CultureInfo.InvariantCulture));
        _bar.Preview = ShareOf(_progress + Amount);
        DonateButton.Interactable = Amount > 0;
    }
}
