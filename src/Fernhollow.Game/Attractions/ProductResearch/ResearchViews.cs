/*
 * Draws the four states of the research page: nothing chosen, chosen but not started, running, and
 * finished. The last three derive from ResearchView and fill themselves from a ResearchSubject in
 * SetView, which calls the base first; the empty one takes just the research that has ended, or
 * null. The views send no requests themselves: they expose their buttons for the screen to wire,
 * and the running view is handed its skip action. Prices and button states of the inactive view
 * are those of the last SetView, while the running view also refreshes by a ticker.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>Nothing is chosen: the professor asks for a plant.</summary>
public sealed class ResearchEmptyView : Section
{
    private readonly Label _speech = new(TextStyle.Speech);

    public ResearchEmptyView() => this.With(
        new Split
        {
            new Spotlight(680) { new Figure("Quill", loop: "idle").Sized(400, 620) },
            new Section { _speech },
        },
        new ButtonRow { SelectionButton });

    public BaseButton SelectionButton { get; } = new("research_choose_button", ButtonStyle.Green);

    /// <param name="finished">The research that has just ended, if one has.</param>
    public void SetView(ResearchSubject? finished) => _speech.Text = finished is null
        ? "research_empty_description".Translate()
        : "research_empty_finished".TranslateFormatted(
            finished.Product.TranslatedName, TimeHelper.GetTimeString(TimeType.DHMSMSfloat, finished.Info.Duration).Trim());
}

/// <summary>A product is chosen: its two prices, or the way to the seeds that it lacks.</summary>
public sealed class ResearchInactiveView : ResearchView
{
    private readonly SeedBar _seeds = new();
    private readonly Label _description = new(TextStyle.Hint, "research_inactive_description");
    private readonly Label _duration = new Label(TextStyle.Strong).OneLine();
    private readonly Column _timed, _instant;

    public ResearchInactiveView()
    {
        Details.With(_seeds, _description);
        _timed = new Column { new Row { new Icon(IconSize.Tiny, KitArt.Clock), _duration }, CoinButton.AtLeast(340, 156) };
        _instant = new Column { new Label(TextStyle.Strong, "research_skip_button"), PremiumButton.AtLeast(340, 156) };
        Buttons.With(BackButton, _timed, _instant, BoosterButton).Alignment = Anchor.Bottom;
    }

    public TextButton CoinButton { get; } = new(null, ButtonStyle.Blue, SpriteService.IconOf(CurrencyIds.Money));
    public TextButton PremiumButton { get; } = new(null, ButtonStyle.Gold, SpriteService.IconOf(CurrencyIds.Premium));
    public BaseButton BoosterButton { get; } = new("research_no_seeds_button", ButtonStyle.Green);
    public IconButton BackButton { get; } = new(KitArt.Left, ButtonStyle.Normal, 156);

    public override void SetView(ResearchSubject subject)
    {
        base.SetView(subject);
        var info = subject.Info;
        var user = GameManager.User;
        Header.Text = "research_inactive_header".Translate();
        _seeds.Show(subject, " / ");
        _duration.Text = TimeHelper.GetTimeString(TimeType.DHMS, info.UpgradeDuration);
        CoinButton.Text = CurrencyHelper.GetAmountFormated(info.Price);
        PremiumButton.Text = CurrencyHelper.GetAmountFormated(info.InstantPrice);
        CoinButton.Interactable = user.HasCurrency(CurrencyIds.Money, info.Price);
        // The premium button stays off during the research lesson even when the player can pay,
        // because an instant purchase would bypass the timed research that the lesson teaches.
        PremiumButton.Interactable =
            user.HasCurrency(CurrencyIds.Premium, info.InstantPrice) && !TutorialManager.IsUnderWay(TutorialStep.Research);
        // The two pairs are opposites: with enough seeds both ways to pay are shown, and without
        // them the hint and the way to the boosters take their place.
        _timed.Active = _instant.Active = subject.HasSeeds;
        _description.Active = BoosterButton.Active = !subject.HasSeeds;
    }
}

/// <summary>The research runs: its countdown, and the falling price of skipping it.</summary>
public sealed class ResearchActiveView : ResearchView
{
    private readonly ProgressBar _countdown = new(84) { Shade = Palette.Blue };
    private readonly Action _skip;

    /// <summary>
    /// The skip action is kept because SetButton takes it again at each refresh, together with the
    /// new price.
    /// </summary>
    public ResearchActiveView(Action skip)
    {
        _skip = skip;
        Details.Add(_countdown);
        Buttons.Add(new Column { new Label(TextStyle.Strong, "research_skip_button"), SkipButton });
        Add(new SecondTicker(RefreshTimer));
    }

    public CurrencyButton SkipButton { get; } = new();

    public override void SetView(ResearchSubject subject)
    {
        base.SetView(subject);
        Header.Text = "research_active_header".Translate();
        // Fills the countdown at once, so that the view does not show old values until the ticker
        // first runs.
        RefreshTimer();
    }

    private void RefreshTimer()
    {
        // Reads the research from the manager, not from the subject given to SetView. With no
        // research, or none of its time left, the pattern fails and the last values stay on
        // screen.
        if (ResearchManager.Instance.ActualResearch is { SecondsLeft: > 0 and var seconds } subject)
        {
            // This price is for display: when the skip succeeds, the amount taken from the player
            // is the one in the backend's answer.
            var price = PaymentManager.GetTimeBasedPrice(FeatureType.Research, seconds);
            _countdown.Label.Text = TimeHelper.GetTimeString(TimeType.DHMS, seconds);
            // The bar fills as time passes: with 900 of 3600 seconds left it stands at 1 - 0.25 =
            // 0.75. The cast makes the division a fractional one.
            _countdown.Value = 1 - (float)seconds / subject.Info.UpgradeDuration;
            SkipButton.SetButton(_skip, CurrencyIds.Premium, price, ButtonStyle.Gold);
        }
    }
}

/// <summary>The time is up, and the new level waits to be taken.</summary>
public sealed class ResearchCompleteView : ResearchView
{
    public ResearchCompleteView() => Buttons.Add(CompleteButton);

    public BaseButton CompleteButton { get; } = new("research_complete_button", ButtonStyle.Green);

    public override void SetView(ResearchSubject subject)
    {
        base.SetView(subject);
        ShowFinished(true);
    }
}
